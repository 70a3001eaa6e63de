/*
 * Plays fingers and typing against the controls and checks what they report. A test adds a control
 * to the Desk, sends pointer events in pixels or typed text, drives frames where time matters, and
 * compares the control's state with what its handlers heard. Several tests are about changes that
 * must stay silent or be told just once.
 */
#include "engine/device/Input.h"
#include "engine/objects/ValueType.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Stick.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UnhurriedButton.h"
#include "tests/engine/ui/Desk.h"

namespace {

// Collects what an event tells, in order. The handler writes through this, so a copy would still
// fill the original's values.
template <class T>
struct Heard {
    std::vector<T> values;
    Handler<T> handler{nullptr, [this](T value) { values.push_back(value); }};
};

// The first two taps are heard, the second because it turns on again what SetQuietly had turned
// off unheard. Setting true over true says nothing, nor does a tap while the toggle isn't
// interactable.
TEST_F(Desk, ToggleTellsOnlyOfChanges) {
    auto& toggle = Add("Toggle", {{0, 0}, {100, 100}}).object().Add<Toggle>();
    Heard<bool> heard;
    toggle.changed.Add(heard.handler);
    Tap({50, 50});
    toggle.value(true);
    toggle.SetQuietly(false);
    Tap({50, 50});
    toggle.interactable(false);
    Tap({50, 50});
    EXPECT_EQ(heard.values, (std::vector<bool>{true, true}));
}

TEST_F(Desk, HeldButtonIsLetGoOnceWhateverHappens) {
    Button& button = AddButton("A", {{0, 0}, {100, 100}});
    std::string held;
    button.down.Add(Handler<>(&button, [&] { held += "down "; }));
    button.up.Add(Handler<>(&button, [&] { held += "up "; }));
    Tap({50, 50});
    Pointers::Down(0, {50, 50});
    // Switching the object off lets the button go at once, so the finger's own Up below adds no
    // second one.
    button.object().active(false);
    Pointers::Up(0, {50, 50});
    button.object().active(true);
    button.interactable(false);
    Tap({50, 50});
    EXPECT_EQ(held, "down up down up ");
}

TEST_F(Desk, AnUnhurriedButtonAnswersOnceItCouldBeTouchedForAMoment) {
    Object& cover = Add("Cover", {{0, 0}, {1280, 720}}).object();
    Button& button = AddButton("A", {{1200, 0}, {1500, 100}});  // its middle lies outside the picture
    button.object().Add<UnhurriedButton>();
    // Gives the seconds until a tap got through. The frames of the round that hit are counted as
    // well, so the soonest answer is 6 / 60 = 0.1. After 90 frames without a click it gives up at
    // 1.5, which fails each expectation below.
    auto tapEveryFewFrames = [this] {
        clicks.clear();
        int frames = 0;
        for (; clicks.empty() && frames < 90; frames += 6) {
            Frame::RunDriven(6);
            Tap({1240, 50});
        }
        return static_cast<float>(frames) / 60;
    };
    EXPECT_NEAR(tapEveryFewFrames(), 0.7f, 0.11f) << "as it comes up";
    EXPECT_NEAR(tapEveryFewFrames(), 0.1f, 0.01f) << "while it stays";
    // Puts the cover above the button, which lay over it until now.
    cover.siblingIndex(1);
    Frame::RunDriven(60);
    cover.active(false);
    EXPECT_NEAR(tapEveryFewFrames(), 0.7f, 0.11f) << "after something has covered it";
}

TEST_F(Desk, AnUnhurriedButtonMayOutlastAFingerThatTapsOnAndOn) {
    Add("Below", {{500, 300}, {800, 400}}).object().Add<Slider>();
    static constexpr Vector2 place{640, 360};
    const struct {
        const char* finger;
        void (*act)();
        int waits;  // frames before two of them tap ten times each at the button
        size_t served;
    } ways[] = {
        {"tapped there before", [] { Tap({600, 340}); }, 60, 0},
        {"tapped elsewhere", [] { Tap({100, 100}); }, 60, 20},
        {"comes too early", [] {}, 0, 0},
        {"dragged something there",
         [] {
             Pointers::Down(0, place);
             Pointers::Move(0, place + Vector2{50, 0});
             Pointers::Up(0, place + Vector2{50, 0});
         },
         60, 20},
    };
    for (auto& [finger, act, waits, served] : ways) {
        // The finger acts before the button exists, so its touches meet the slider that lies in
        // the same place.
        act();
        Button& button = AddButton("A", {{500, 300}, {800, 400}});
        auto& unhurried = button.object().Add<UnhurriedButton>();
        Reader(Reader::Manner::Strict, "test")
            .ReadFields(&unhurried, unhurried.ownClass().description, Json{{"m_outlastsTaps", true}});
        Frame::RunDriven(waits);
        clicks.clear();
        // Ten rounds of two taps, 15 frames apart, make 20 clicks or none.
        for (int tap = 0; tap < 10; ++tap) {
            Frame::RunDriven(15);
            Tap(place);
            Frame::RunDriven(15);
            Tap({790, 390});  // with the other thumb
        }
        EXPECT_EQ(clicks.size(), served) << finger;
        EXPECT_EQ(button.looksOff(), served == 0) << finger;
        Pointers::CancelAll();  // the window is left for a moment
        Tap(place);
        // The comparison adds 1 where the button answers, 21 in all; elsewhere the count stays 0.
        EXPECT_EQ(clicks.size(), served + (served > 0)) << finger;
        clicks.clear();
        // This works even for a button that has stayed off: a finger held for 125 frames, a little
        // over two seconds, lights it up, and letting go then clicks once.
        Pointers::Down(0, place);
        Frame::RunDriven(125);
        EXPECT_FALSE(button.looksOff()) << finger;
        Pointers::Up(0, place);
        EXPECT_EQ(clicks, "A") << finger << ", and waits until it lights up";
        Destroy(&button.object());
        // A quiet stretch, so that the taps of this round don't come right before the next button.
        Frame::RunDriven(125);
    }
}

TEST_F(Desk, StickMovesItsAxes) {
    auto& stick = Add("Stick", {{0, 0}, {200, 200}}).object().Add<Stick>();
    stick.SetAxes("Aim_x", "Aim_y");
    Screen::size({2400, 1080});  // 1.5 pixels to a unit
    Pointers::Down(0, {100, 100});
    // 45 pixels are 30 units from where the finger came down and give a half; the 400 pixels
    // upwards that follow are capped at 1.
    Pointers::Move(0, {145, 100});
    EXPECT_NEAR(Input::Axis("Aim_x"), 0.5f, 1e-4f);
    Pointers::Move(0, {100, 500});
    EXPECT_EQ(Input::Axis("Aim_y"), 1);
    Pointers::Up(0, {100, 500});
    EXPECT_EQ(Input::Axis("Aim_y"), 0);
}

TEST_F(Desk, SliderFollowsTheFinger) {
    auto& slider = Add("Slider", {{100, 0}, {300, 50}}).object().Add<Slider>();
    slider.SetRange(0, 10);
    slider.isWhole(true);
    Heard<float> heard;
    slider.changed.Add(heard.handler);
    // The slider is 200 wide for 0 to 10, thus 20 to a step: 161 lies at 3.05 and 162 at 3.1, both
    // 3, so there is one message. 201 gives 5 although the finger has left the slider's height,
    // and 900 is held at 10.
    Pointers::Down(0, {161, 25});
    Pointers::Move(0, {162, 25});
    Pointers::Move(0, {201, 60});
    Pointers::Move(0, {900, 60});
    Pointers::Up(0, {900, 60});
    EXPECT_EQ(heard.values, (std::vector<float>{3, 5, 10}));
}

TEST_F(Desk, TypedTextMayBeRewrittenByWhoeverHearsOfIt) {
    auto& label = Add<Label>("Text", {{100, 0}, {500, 50}});
    auto& field = label.object().Add<InputField>();
    field.limit(6);
    int told = 0;
    // Setting the text in here tells the handler again, but just when the text differs; otherwise
    // this would call itself without end.
    field.changed.Add(Handler<const std::string&>(&field, [&](const std::string& text) {
        ++told;
        std::string clean = text;
        std::erase(clean, '!');
        field.text(clean);
    }));
    auto type = [](const char* text) {
        Input::Type(text);
        Frame::RunDriven();
    };
    type("lost");
    EXPECT_EQ(field.text(), "") << "nobody has asked for it yet";

    Tap({200, 25});
    ASSERT_TRUE(field.isFocused());
    type("Bé");
    type("!");
    EXPECT_EQ(field.text(), "Bé");
    // The caret counts letters: é is two bytes in UTF-8 and one step here.
    EXPECT_EQ(field.caret(), 2);
    EXPECT_EQ(told, 4) << "B, é, ! and its removal";
    field.caret(1);
    type("xy\b");
    EXPECT_EQ(field.text(), "Bxé");
    EXPECT_EQ(field.caret(), 2);
    // Three letters are there and the limit is 6, so 1, 2 and 3 go in at the caret and the rest is
    // dropped.
    type("123456");
    EXPECT_EQ(field.text(), "Bx123é") << "no more than six letters";
    Tap({900, 600});
    Pointers::Down(0, {900, 600});
    Frame::RunDriven();
    Pointers::Up(0, {900, 600});
    EXPECT_FALSE(field.isFocused());
}

// A view 200 high over content 1000 high, with their upper edges together. That leaves a travel of
// 800: the content's y is -800 at position 1 and 0 at position 0, so 0.25 stands for -200.
class ListTest : public Desk {
protected:
    ListTest() {
        list.content(&content);
        list.horizontal(false);
    }
    ScrollView& list = Add("List", {{0, 0}, {400, 200}}).object().Add<ScrollView>();
    // Has to be declared after list, whose object is its parent.
    Object& content = Add("Content", {{0, -800}, {400, 200}}, &list.object()).object();
};

TEST_F(ListTest, PositionGoesFromTheLowerEndToTheUpper) {
    Heard<Vector2> heard;
    list.changed.Add(heard.handler);
    EXPECT_EQ(list.position().y, 1);
    list.position({0, 0.25f});
    EXPECT_NEAR(content.position().y, -200, 0.01f);
    Frame::RunDriven(3);
    ASSERT_EQ(heard.values.size(), 1) << "once for the change";
    EXPECT_NEAR(heard.values[0].y, 0.25f, 1e-4f);
}

TEST_F(ListTest, ThrownListRunsOutAndStretchedOneComesBack) {
    list.position({0, 0.5f});
    // Spreads the way over six frames, so that time passes between the moves and the list can have
    // a speed. The finger stays down; the caller lifts it.
    auto drag = [](float from, float to) {
        Pointers::Down(0, {200, from});
        for (int i = 1; i <= 6; ++i) {
            Pointers::Move(0, {200, Lerp(from, to, static_cast<float>(i) / 6)});
            Frame::RunDriven();
        }
    };
    drag(50, 110);
    Pointers::Up(0, {200, 110});
    float thrown = content.position().y, speed = list.velocity().y;
    EXPECT_GT(speed, 300);
    Frame::RunDriven(60);
    EXPECT_GT(content.position().y, thrown + 100);
    EXPECT_NEAR(list.velocity().y / speed, 0.135f, 0.02f);

    list.position({0, 1});
    drag(150, 50);
    EXPECT_GT(list.position().y, 1) << "it stretches";
    // The finger pulls by 100, which would be 1 + 100 / 800; the list has to follow by less than
    // 90.
    EXPECT_LT(list.position().y, 1 + 90.0f / 800) << "less than the finger asks for";
    Pointers::Up(0, {200, 50});
    Frame::RunDriven(20);
    EXPECT_NEAR(list.position().y, 1, 1e-3f);
}

}  // namespace
