/*
 * Tests three widgets on copies of loaded objects, without a scene of the game around them: the
 * settings that compete over multitouch, the background of a result, and the button with two
 * sides. It also covers the colour shift that ButtonStylizer offers. Whatever depends on objects
 * being destroyed is read after a driven frame.
 */
#include "engine/ui/Pointers.h"
#include "engine/ui/Rectangle.h"
#include "game/ui/widgets/MultitouchSettings.h"
#include "game/ui/widgets/ResultBackgrounds.h"
#include "game/ui/widgets/TwoSidedCustomButton.h"
#include "tests/WorldTest.h"

class WidgetsTest : public WorldTest {};

TEST_F(WidgetsTest, TheLowestPriorityDecidesHowManyFingersCount) {
    Object& loud = Copy(*Load<Object>("widgets/many-fingers"));
    Object& first = Copy(*Load<Object>("widgets/one-finger"));
    EXPECT_FALSE(Pointers::multiTouch());
    auto lines = MultitouchSettings::settingsInfo();
    ASSERT_EQ(lines.size(), 5u);
    // The arrow marks the setting in force. Priority 2 stands before 5 and beats it, so its False
    // holds.
    EXPECT_TRUE(lines[3].starts_with("=> False, priority: 2, ")) << lines[3];
    EXPECT_TRUE(lines[4].starts_with("   True, priority: 5, ")) << lines[4];
    first.active(false);
    EXPECT_TRUE(Pointers::multiTouch());
    first.active(true);
    loud.active(false);
    EXPECT_FALSE(Pointers::multiTouch());
    // The other setting is inactive by now, so once this one is gone none is left to forbid
    // several fingers.
    Destroy(&first);
    Frame::RunDriven();
    EXPECT_TRUE(Pointers::multiTouch());
}

TEST_F(WidgetsTest, OneBackgroundAtATime) {
    using Type = ResultBackgrounds::Type;
    using Status = ResultBackgrounds::Status;
    auto& backgrounds = *Copy(*Load<Object>("widgets/result")).Get<ResultBackgrounds>();
    auto shown = [&] {
        // The frame lets a replaced background go before the children are counted; without it the
        // old and the new could be found together.
        Frame::RunDriven();
        auto children = backgrounds.object().children();
        return children.empty() ? "" : children.size() > 1 ? "several" : children[0]->name();
    };
    EXPECT_EQ(shown(), "");
    backgrounds.SetBackground(Type::Skulls);
    EXPECT_EQ(shown(), "Won(Clone)");
    // The reference tells a kept child from an equal new one: asking for the same background again
    // must not rebuild it.
    Ref<Object> first = backgrounds.object().children()[0];
    backgrounds.SetBackground(Type::Skulls);
    EXPECT_EQ(shown(), "Won(Clone)");
    EXPECT_TRUE(first);
    backgrounds.SetBackground(Type::Skulls, Status::Defeat);
    EXPECT_EQ(shown(), "Defeat(Clone)");
    backgrounds.SetBackground(Type::None);
    EXPECT_EQ(shown(), "");
}

TEST_F(WidgetsTest, AColourIsShiftedInHueSaturationAndValue) {
    // Hue counts in full turns, so 0.5 leads from magenta at 300 degrees to green at 120.
    // Saturation 1 less 0.8 leaves 0.2, which lifts red and blue of the green to 0xcc. Value stops
    // at full however large the shift, and alpha stays as it was.
    const struct {
        const char* from;
        float h, s, v;
        const char* to;
    } shifts[] = {{"#2ec4e680", 0, 0, 0, "#2ec4e680"},
                  {"#ff00ff", 0.5f, 0, 0, "#00ff00"},
                  {"#00ff00", 0, -0.8f, 0, "#ccffcc"},
                  {"#800000", 0, 0, 2, "#ff0000"}};
    for (auto [from, h, s, v, to] : shifts)
        EXPECT_EQ(ButtonStylizer::ApplyHsv(*Color::Parse(from), h, s, v).Text(), Color::Parse(to)->Text());
}

TEST_F(WidgetsTest, ATwoSidedButtonMakesItsShadesFromTwoColours) {
    Object& object = Copy(*Load<Object>("widgets/two-sided"));
    auto color = [&](const char* part) { return object.Child(part)->Get<Image>()->color().Text(); };
    EXPECT_EQ(color("Side"), Color::Parse("#174873")->Text());
    EXPECT_EQ(object.Child("Plate")->Get<Gradient>()->second(), (Color{92 / 255.0f, 1, 1, 1}));
    EXPECT_EQ(color("Left"), color("Skew"));
    EXPECT_EQ(color("LeftLower"), Color::Parse("#402010")->Text());

    auto& button = *object.Get<TwoSidedCustomButton>();
    // The width is held between 0 and a largest value, which is 274 at the button's present size.
    for (auto [asked, given] : {std::pair{90.0f, 90.0f}, {500.0f, 274.0f}, {-5.0f, 0.0f}}) {
        button.secondaryWidth(asked);
        EXPECT_EQ(object.Child("Left")->rect()->size().x, given);
    }
    button.secondaryWidth(90);
    // At 60 the button is narrower than the 90 asked for. The wish itself has to be kept, or the
    // side would stay narrow when the button grows to 300.
    for (float width : {60.0f, 300.0f}) object.rect()->width(width);
    EXPECT_EQ(object.Child("Left")->rect()->size().x, 90) << "after it was narrow for a moment";
    // What is on it is drawn smaller and covers it all the same.
    Rectangle& content = *object.Child("Content")->rect();
    EXPECT_NEAR(content.size().x * object.Child("Content")->localScale().x, 300, 0.1f);
}
