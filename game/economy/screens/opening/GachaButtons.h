#pragma once

#include "engine/objects/Component.h"
#include "engine/time/Task.h"
#include "game/economy/rewards/Reward.h"

class OpenAgainButton;
class ShowHideController;

/// Offers to open the same box again, for its keys or else for gems, beside an OK.
class GachaButtons : public Component {
public:
    struct Result {
        enum class Status { OpenStoredGacha = 0, OpenNextGacha = 1, Finish = 2 };

        Status status = Status::Finish;
        // What was opened again; it is paid for and applied.
        Gacha::Box storedGachaBox;
        Rewards::Reward storedReward;
    };

    // Reopenings in a row, set before `Launch` and read after it
    int gemsReopenAttempt = 0;
    int keysReopenAttempt = 0;
    bool openAllAvailableGachas = false;

    static bool NeedToShow(const Gacha::GachaBox& gachaBox);
    /// Ends with the player's choice.
    Task<Result> Launch(Gacha::Box gachaBox);
    // While a reopening runs, and after the choice, these do nothing.
    void OnOpenAgainButton();
    void OnOkButton();

    static void Describe(auto& buttons) {
        buttons.Needed("m_freeReopenElement", &GachaButtons::m_freeReopenElement);
        buttons.Needed("m_paidReopenElement", &GachaButtons::m_paidReopenElement);
        buttons.Needed("m_showHideController", &GachaButtons::m_showHideController);
        buttons("OnOpenAgainButton", &GachaButtons::OnOpenAgainButton);
        buttons("OnOkButton", &GachaButtons::OnOkButton);
    }

private:
    void InitVisual();
    bool isWaiting() const { return m_task && !m_isReopening; }
    Task<> Reopen();
    void RunTask(Result result);

    Ref<OpenAgainButton> m_freeReopenElement;  // for keys
    Ref<OpenAgainButton> m_paidReopenElement;
    Ref<ShowHideController> m_showHideController;
    bool m_allowingFreeBox = false;
    Gacha::Box m_gachaBox;
    std::optional<TaskSource<Result>> m_task;
    bool m_isReopening = false;
};
