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
    first.active(false);
    EXPECT_TRUE(Pointers::multiTouch());
    first.active(true);
    loud.active(false);
    EXPECT_FALSE(Pointers::multiTouch());
    Destroy(&first);
    Frame::RunDriven();
    EXPECT_TRUE(Pointers::multiTouch());
}

TEST_F(WidgetsTest, OneBackgroundAtATime) {
    using Type = ResultBackgrounds::Type;
    using Status = ResultBackgrounds::Status;
    auto& backgrounds = *Copy(*Load<Object>("widgets/result")).Get<ResultBackgrounds>();
    auto shown = [&] {
        Frame::RunDriven();
        auto children = backgrounds.object().children();
        return children.empty() ? "" : children.size() > 1 ? "several" : children[0]->name();
    };
    EXPECT_EQ(shown(), "");
    backgrounds.SetBackground(Type::Skulls);
    EXPECT_EQ(shown(), "Won(Clone)");
    Ref<Object> first = backgrounds.object().children()[0];
    backgrounds.SetBackground(Type::Skulls);
    EXPECT_EQ(shown(), "Won(Clone)");
    EXPECT_TRUE(first);
    backgrounds.SetBackground(Type::Skulls, Status::Defeat);
    EXPECT_EQ(shown(), "Defeat(Clone)");
    backgrounds.SetBackground(Type::None);
    EXPECT_EQ(shown(), "");
}
