/*
 * Offers the reopen and OK buttons and turns the player's choice into one awaited result. `Launch`
 * keeps the box, shows the free or the paid button and leaves `m_task` open until a tap ends in
 * `RunTask`. The attempt counters set the gem price and are read back by the caller afterwards.
 */
#include "game/economy/screens/opening/GachaButtons.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/screens/opening/OpenAgainButton.h"
#include "game/ui/widgets/ShowHideController.h"

static const Known<GachaButtons> known("GachaButtons");

GachaButtons::Result GachaButtons::Result::openNextGacha() {
    Result result;
    result.m_status = Status::OpenNextGacha;
    return result;
}

GachaButtons::Result GachaButtons::Result::OpenGacha(Gacha::Box gacha, Rewards::Reward reward) {
    Result result;
    result.m_status = Status::OpenStoredGacha;
    result.m_storedGachaBox = std::move(gacha);
    result.m_storedReward = std::move(reward);
    return result;
}

// A box needs a sequence of reopen prices, and must come from the main menu or be a store box that
// opens without a waiting time.
bool GachaButtons::NeedToShow(const Gacha::GachaBox& gachaBox) {
    if (gachaBox.reopenPriceSequence().empty()) return false;
    return gachaBox.place() == GachaPlace::MainMenu ||
           (gachaBox.place() == GachaPlace::Store && gachaBox.timeToOpenInSeconds() <= 0);
}

Task<GachaButtons::Result> GachaButtons::Launch(Gacha::Box gachaBox) {
    if (!NeedToShow(*gachaBox)) return Task<Result>::Done(Result::finish());
    m_gachaBox = std::move(gachaBox);
    InitVisual();
    m_showHideController->Show();
    return m_task.emplace().task();
}

void GachaButtons::InitVisual() {
    const int affordable = m_gachaBox->progress().availableBoxesCount;
    // From the main menu with 2 more boxes affordable, the free button shows and gets 2. With 0,
    // or from the store, the paid one shows and gets -1, which a button not marked as free does
    // not read.
    m_allowingFreeBox = m_gachaBox->place() == GachaPlace::MainMenu && affordable > 0;
    m_freeReopenElement->object().active(m_allowingFreeBox);
    m_paidReopenElement->object().active(!m_allowingFreeBox);
    (m_allowingFreeBox ? m_freeReopenElement : m_paidReopenElement)
        ->Init(*m_gachaBox, m_allowingFreeBox ? affordable : -1, m_gemsReopenAttempt);
}

void GachaButtons::OnOpenAgainButton() {
    if (isWaiting()) Reopen().Forget();
}

Task<> GachaButtons::Reopen() {
    // Tells after the await whether this component still exists.
    const Ref<GachaButtons> self = this;
    const SinglePrice price =
        m_allowingFreeBox ? m_gachaBox->price() : m_gachaBox->GetReopenPrice(m_gemsReopenAttempt);
    // From here on taps on either button are ignored, so a box is not paid for twice and OK cannot
    // end the task under a running purchase.
    m_isReopening = true;
    std::optional<Rewards::Reward> reward;
    try {
        reward = co_await GachaManager::TryOpenAndApply(m_gachaBox, false, price, true);
    } catch (const std::exception& problem) {
        Log::Error("a box can't be opened again: {0}", problem.what());
    }
    if (!self) co_return;
    m_isReopening = false;
    // The task stays open when nothing was opened, so the player can try again or press OK.
    if (!reward) co_return;
    // Each kind of reopening ends the streak of the other: after two for gems the counts are 2 and
    // 0, and a free one makes them 0 gems and 1 key.
    m_keysReopenAttempt = m_allowingFreeBox ? m_keysReopenAttempt + 1 : 0;
    m_gemsReopenAttempt = m_allowingFreeBox ? 0 : m_gemsReopenAttempt + 1;
    RunTask(Result::OpenGacha(m_gachaBox, *reward));
}

void GachaButtons::OnOkButton() {
    if (!isWaiting()) return;
    // OK ends both streaks, so the next box starts again at the first reopen price.
    m_gemsReopenAttempt = m_keysReopenAttempt = 0;
    CheckForUnlockedGachasOrFinish();
}

void GachaButtons::CheckForUnlockedGachasOrFinish() {
    const bool hasNext = m_openAllAvailableGachas && GachaManager::HasStoredGachas();
    RunTask(hasNext ? Result::openNextGacha() : Result::finish());
}

void GachaButtons::RunTask(Result result) {
    // Needs an open task, which the callers ensure through `isWaiting`. The field is emptied
    // first, so `isWaiting` is already false for whatever `Complete` sets going.
    std::exchange(m_task, std::nullopt)->Complete(std::move(result));
}
