// The screen and the popup of docs/screens.md.

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/popups/PopupsManager.h"
#include "tests/game/ScreenTest.h"

namespace {

/// Raises a machine's level, up to the third.
class Workshop : public Component {
public:
    // Level and button are set before any press, and again at each enabling.
    void OnEnable() override { Show(); }
    void OnUpgradePressed() {
        ++m_level;
        m_plate->SetTrigger("Raised");
        Show();
    }
    // Nobody waits for the popup's answer, so the handler returns at once.
    void OnHelpPressed() { PopupsManager::Show(*m_help).Forget(); }

    // Ties names to fields and handlers; a name changed here must also change wherever the screen
    // refers to it.
    static void Describe(auto& screen) {
        screen.Needed("m_levelText", &Workshop::m_levelText);
        screen.Needed("m_plate", &Workshop::m_plate);
        screen.Needed("m_upgrade", &Workshop::m_upgrade);
        screen.Needed("m_help", &Workshop::m_help);
        screen("OnUpgradePressed", &Workshop::OnUpgradePressed);
        screen("OnHelpPressed", &Workshop::OnHelpPressed);
    }

private:
    void Show() {
        m_levelText->text(std::to_string(m_level));
        // The limit lies here, not in OnUpgradePressed: at level 2 a press is still possible and
        // leads to 3, where the button locks.
        m_upgrade->interactable(m_level < 3);
    }

    Ref<Label> m_levelText;
    Ref<Animator> m_plate;
    Ref<Button> m_upgrade;
    Ref<UnmanagedPopup<>> m_help;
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

    Tap("HelpButton");
    // The popup takes some frames to open, and a tap before that would miss its button.
    ASSERT_TRUE(Until([] { return CanTap("WorkshopHelp/Panel/Ok"); }));
    Tap("WorkshopHelp/Panel/Ok");
    ASSERT_TRUE(Until([] { return CanTap("HelpButton"); }));

    // Help is already closed, so this step back closes the workshop itself.
    Back();
    EXPECT_TRUE(Until([] { return CanTap("PlayButton"); }));
    EXPECT_FALSE(IsThere("Workshop"));
}

}  // namespace
