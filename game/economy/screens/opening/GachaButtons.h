#pragma once

#include "engine/objects/Component.h"
#include "engine/time/Task.h"
#include "game/economy/rewards/Reward.h"

class OpenAgainButton;
class ShowHideController;

/// Offers to open the same box again, for its keys or else for gems, beside an OK.
class GachaButtons : public Component {
public:
    /// What the player chose.
    class Result {
    public:
        enum class Status { OpenStoredGacha = 0, OpenNextGacha = 1, Finish = 2 };

        static Result finish() { return {}; }
        static Result openNextGacha();
        /// The box was opened again; the reward is paid for and applied.
        static Result OpenGacha(Gacha::Box gacha, Rewards::Reward reward);
        void Assign(const Result& other) { *this = other; }

        Status status() const { return m_status; }
        const Gacha::Box& storedGachaBox() const { return m_storedGachaBox; }
        const Rewards::Reward& storedReward() const { return m_storedReward; }

    private:
        Status m_status = Status::Finish;
        Gacha::Box m_storedGachaBox;
        Rewards::Reward m_storedReward;
    };

    // Reopenings in a row, set before `Launch` and read after it
    int gemsReopenAttempt() const { return m_gemsReopenAttempt; }
    void gemsReopenAttempt(int count) { m_gemsReopenAttempt = count; }
    int keysReopenAttempt() const { return m_keysReopenAttempt; }
    void keysReopenAttempt(int count) { m_keysReopenAttempt = count; }
    /// Whether OK leads on to the boxes that wait.
    bool openAllAvailableGachas() const { return m_openAllAvailableGachas; }
    void openAllAvailableGachas(bool value) { m_openAllAvailableGachas = value; }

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
    void CheckForUnlockedGachasOrFinish();
    void RunTask(Result result);

    Ref<OpenAgainButton> m_freeReopenElement;  // for keys
    Ref<OpenAgainButton> m_paidReopenElement;
    Ref<ShowHideController> m_showHideController;
    int m_gemsReopenAttempt = 0;
    int m_keysReopenAttempt = 0;
    bool m_allowingFreeBox = false;
    bool m_openAllAvailableGachas = false;
    Gacha::Box m_gachaBox;
    std::optional<TaskSource<Result>> m_task;
    bool m_isReopening = false;
};
