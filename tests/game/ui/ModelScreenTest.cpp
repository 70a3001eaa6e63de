// The screen of docs/screens.md.

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "tests/game/ScreenTest.h"

namespace {

/// Raises a machine's level, up to the third.
class Workshop : public Component {
public:
    void OnEnable() override { Show(); }
    void OnUpgradePressed() {
        ++m_level;
        m_plate->SetTrigger("Raised");
        Show();
    }

    static void Describe(auto& screen) {
        screen.Needed("m_levelText", &Workshop::m_levelText);
        screen.Needed("m_plate", &Workshop::m_plate);
        screen.Needed("m_upgrade", &Workshop::m_upgrade);
        screen("OnUpgradePressed", &Workshop::OnUpgradePressed);
    }

private:
    void Show() {
        m_levelText->text(std::to_string(m_level));
        m_upgrade->interactable(m_level < 3);
    }

    Ref<Label> m_levelText;
    Ref<Animator> m_plate;
    Ref<Button> m_upgrade;
    int m_level = 1;
};
const Known<Workshop> known("Workshop");

class ModelScreenTest : public ScreenTest {};

TEST_F(ModelScreenTest, ActsAndClosesAgain) {
    Start();
    ASSERT_TRUE(Open("Workshop"));
    Tap("WorkshopButton");
    EXPECT_EQ(Text("WorkshopLevel"), "2");
    EXPECT_FALSE(CanTap("PlayButton")) << "the menu below is covered";

    Back();
    EXPECT_TRUE(UntilGone("Workshop"));
    EXPECT_TRUE(CanTap("PlayButton"));
}

}  // namespace
