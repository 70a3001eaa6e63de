/*
 * Runs the reward screen as one coroutine. `Run` takes an entry from `m_next`, shows it as a box
 * or as a bare list, and goes on for as long as a step has put another entry there. The steps
 * share a single tap action, `m_onSkip`, which each of them sets or clears for its own part. What
 * was received gathers in `m_rewardInfluence`, whose events are raised when the screen closes.
 * Extras for videos come in by event beside this loop and change the list on screen.
 */
#include "game/economy/screens/opening/RewardsOpeningController.h"

#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/ObjectUtilities.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/boxes/BoxEvents.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/rewards/RewardEvents.h"
#include "game/economy/screens/opening/FinalRewardsList.h"
#include "game/economy/screens/opening/GachaButtons.h"
#include "game/economy/screens/opening/PreparedGachaBox.h"
#include "game/economy/screens/opening/SingleRewardTransition.h"
#include "game/economy/screens/opening/SkipButton.h"
#include "game/player/Player.h"
#include "game/ui/animation/AnimatedContainer.h"
#include "game/ui/animation/FadeOut.h"
#include "game/ui/canvases/CanvasManager.h"

using Rewards::Reward;

static const Known<RewardsOpeningController> known("RewardsOpeningController");

namespace {

// The hidden tile has this long to turn edge-on; a shorter wait would take it away while it can
// still be seen.
constexpr float halfTurnSeconds = 0.15f;
constexpr float clearingSeconds = 0.15f;

/// The colour that announces epic and legendary shards.
std::optional<Color> OmenOf(const Reward& item) {
    if (item.shards().empty()) return std::nullopt;
    const Cars::Rarity rarity = Rewards::RarityOfCar(item.shards().front().carId());
    // Relies on the order of the rarities: everything from epic upwards gets its own colour.
    return rarity >= Cars::Rarity::Epic ? std::optional(CarHelper::GetRarityColor(rarity)) : std::nullopt;
}

/// The old colour fades away over the new one.
void Repaint(Image& room, Ref<Sprite> paint) {
    // Opening the same kind of box again needs no fade.
    if (room.sprite() == paint) return;
    Image& old = CreateObject("OldPaint", &room.object()).Add<Image>();
    TransformExtentions::FillParent(old.object());
    // A child is drawn over its parent, and as the first child it stays beneath whatever else the
    // room contains.
    old.object().siblingIndex(0);
    old.sprite(room.sprite());
    room.sprite(paint);
    FadeAway(&old.object()).Forget();
}

}  // namespace

void RewardsOpeningController::OnEnable() {
    Listen(this, &RewardsOpeningController::OnAdditionalRewardClaimed);
}

void RewardsOpeningController::OnFirstRun() {
    AndroidPerformanceTunerManager::Annotate(k::Scenes::REWARD_OPENING, context::RewardOpening);
}

/// Also when another screen has closed the scene, the others learn what has come.
void RewardsOpeningController::OnDestroy() {
    m_canvasesHideToken = nullptr;
    m_rewardInfluence.RaiseEvents();
}

void RewardsOpeningController::ShowGacha(Gacha::Box gacha, Reward reward, bool preserveBackground,
                                         bool openAllAvailableGachas) {
    Run({std::move(gacha), std::move(reward)}, preserveBackground, openAllAvailableGachas);
}

void RewardsOpeningController::ShowReward(Reward reward, bool preserveBackground,
                                          bool openAllAvailableGachas) {
    // The null box tells `Run` to show the list alone.
    Run({nullptr, std::move(reward)}, preserveBackground, openAllAvailableGachas);
}

Routine RewardsOpeningController::Run(Opened first, bool preserveBackground, bool openAllAvailableGachas) {
    m_openAllAvailableGachas = openAllAvailableGachas;
    m_next = std::move(first);
    try {
        PrepareController(preserveBackground);
        // The exchange empties `m_next`, so a step that adds nothing ends the loop. One reopening
        // followed by OK, with no further box taken, makes two rounds.
        while (auto opened = std::exchange(m_next, std::nullopt)) {
            // Counted before it is shown, so the others still learn of it when the showing fails
            // or is cut short.
            m_rewardInfluence.Add(opened->reward);
            co_await (opened->box ? GachaSequence(*opened) : RewardSequence(opened->reward));
            if (m_next) co_await MakeRoom();
        }
    } catch (const std::exception& problem) {
        Log::Error("a reward can't be shown: {0}", problem.what());
    }
    // Also reached after an exception, so a failed step does not leave the player on this screen.
    Close();
}

void RewardsOpeningController::PrepareController(bool preserveBackground) {
    // The others are hidden only when the background is shown, so they are not seen to vanish.
    // Subscribing before `Show` makes sure that the signal is not missed.
    if (!preserveBackground) m_background->onShown().Add(this, &RewardsOpeningController::HideOtherCanvases);
    m_background->Show();
}

void RewardsOpeningController::HideOtherCanvases() {
    // Held for as long as the others should stay hidden; `Close` and `OnDestroy` let it go.
    m_canvasesHideToken = CanvasManager::HideAllBehind(*this);
}

Routine RewardsOpeningController::MakeRoom() {
    m_animator->SetTrigger("Clear");
    co_await Seconds(clearingSeconds);
}

void RewardsOpeningController::Close() {
    m_canvasesHideToken = nullptr;
    m_rewardInfluence.RaiseEvents();
    ScenesManager::CloseCurrent(*this);
}

// The steps

Routine RewardsOpeningController::GachaSequence(Opened opened) {
    // Kept in the field as well, because a video claimed later has to know which box it belongs
    // to.
    const Gacha::Box box = m_cachedGacha = opened.box;
    // Who has bought the ads off gets no hidden tiles.
    m_extraAdsRemaining = Player::ads().noAdsPurchased ? 0 : box->GetAdditionaRewardCount();
    EventManager::Raise(GameEvents::GachaOpened(*box, m_gemsReopenAttempt, m_keysReopenAttempt));
    std::vector<Reward> items = opened.reward.SplitAndSort();
    for (const Reward& extra : GachaManager::TakeExtras()) {
        // `Run` has counted only the box's own reward, so the extras are added here. They follow
        // the sorted items.
        m_rewardInfluence.Add(extra);
        items.push_back(extra);
    }

    ClearScreen();
    m_currencyPlate->Hide();
    if (box->visual().background) Repaint(*m_backgroundImage, box->visual().background);
    const Ref<PreparedGachaBox> picture = &Copy(*m_gachaBoxTemplate, m_gachaBoxPlace);
    // The action checks its reference because a box without a picture has already removed itself.
    AllowSkip([picture] {
        if (picture) picture->Skip();
    });
    co_await picture->Launch(*box);
    // The box may have opened by itself, and its unused skip must not linger into the next step.
    DisallowSkip();
    co_await SinglesSequence(items, picture);
    co_await ListSequence(items, box->hasCompetitiveLeagueMultiplier());
    if (GachaButtons::NeedToShow(*box)) {
        co_await ButtonsSequence(box);
        // The buttons have already settled what comes next, so the closing tap below is left out.
        co_return;
    }
    // So that the tap that hurried the list does not pass over the video's tile.
    if (box->GetAdditionaRewardCount() > 0) m_skipButton->Init(true);
    co_await WaitSkip();
    OpenNextGacha();
}

Routine RewardsOpeningController::RewardSequence(Reward reward) {
    co_await ListSequence(reward.SplitAndSort(), false);
    co_await WaitSkip();
    OpenNextGacha();
}

Routine RewardsOpeningController::SinglesSequence(std::vector<Reward> items, Ref<PreparedGachaBox> box) {
    SingleRewardTransition& presenter = Copy(*m_singleRewardTemplate, m_singleRewardPlace);
    for (const Reward& item : items) {
        // What the presenter can't show alone still appears in the final list.
        if (!presenter.CanShow(item)) continue;
        const std::optional<Color> omen = OmenOf(item);
        // The box has just burst open for the first item, so only later ones make it move.
        // Comparing addresses keeps an equal reward further on from passing for the first.
        if (box && &item != &items.front()) box->Cough(omen);
        co_await presenter.Launch(item, omen.has_value());
        co_await WaitSkip();
    }
    // This only sets a trigger, so the box leaves while the last reward is finishing.
    if (box) box->Leave();
    co_await presenter.Finish();
}

Routine RewardsOpeningController::ListSequence(std::vector<Reward> items, bool hasLeagueBonus) {
    // Assigned before the skip is allowed, since the action reads the field.
    m_finalRewardsList = &Copy(*m_rewardsListTemplate, m_rewardsListPlace);
    AllowSkip([this] { m_finalRewardsList->Skip(); });
    m_finalRewardsList->Init(items, hasLeagueBonus);
    // Added before `Launch`, so that the hidden tile comes in with the others.
    AddHiddenReward();
    co_await m_finalRewardsList->Launch();
    DisallowSkip();
    m_currencyPlate->Show();
}

Routine RewardsOpeningController::ButtonsSequence(Gacha::Box box) {
    GachaButtons& buttons = CreateGachaButtons();
    const GachaButtons::Result choice = co_await buttons.Launch(box);
    // Every round creates new buttons, so the streak is kept here in between: after two reopenings
    // for gems the next buttons start at 2.
    m_gemsReopenAttempt = buttons.gemsReopenAttempt();
    m_keysReopenAttempt = buttons.keysReopenAttempt();
    using Status = GachaButtons::Result::Status;
    // The reward has already been paid for and applied, so the next round just shows it. With
    // `Finish` nothing is set and `Run` ends.
    if (choice.status() == Status::OpenStoredGacha) m_next = {choice.storedGachaBox(), choice.storedReward()};
    if (choice.status() == Status::OpenNextGacha) OpenNextGacha();
}

GachaButtons& RewardsOpeningController::CreateGachaButtons() {
    GachaButtons& buttons = Copy(*m_gachaButtonsTemplate, m_gachaButtonsPlace);
    buttons.openAllAvailableGachas(m_openAllAvailableGachas);
    // Must be set before `Launch`, which prices the paid button by this count.
    buttons.gemsReopenAttempt(m_gemsReopenAttempt);
    buttons.keysReopenAttempt(m_keysReopenAttempt);
    return buttons;
}

void RewardsOpeningController::OpenNextGacha() {
    // Without the flag, or with no stored box left, `m_next` stays empty and the screen closes.
    Gacha::Box box = m_openAllAvailableGachas ? GachaManager::TakeStoredGacha() : nullptr;
    // What is paid for opens without a wait.
    if (box) m_next = {box, *GachaManager::TryOpenAndApply(box, true).Result()};
}

// Extras for videos

void RewardsOpeningController::AddHiddenReward() {
    // Forgets the earlier tile even when no new one follows. With 2 extras, the first call leaves
    // 1 and the second 0, each adding a tile; a third adds none.
    m_hiddenReward = nullptr;
    if (m_extraAdsRemaining <= 0) return;
    --m_extraAdsRemaining;
    m_hiddenReward = m_finalRewardsList->AddExtraReward(nullptr, true);
}

AdPrize RewardsOpeningController::LatePrize() const {
    // Captures the box and not the controller, so the extra can still be applied when this screen
    // is gone.
    return [box = m_cachedGacha] {
        if (box) GachaManager::ApplyAdditionalParts(*box);
    };
}

void RewardsOpeningController::OnAdditionalRewardClaimed(const GameEvents::AdditionalRewardClaimed&) {
    auto extra = m_cachedGacha ? GachaManager::ApplyAdditionalParts(*m_cachedGacha) : std::nullopt;
    if (!extra) return;
    // Raised at once, while the events of `m_rewardInfluence` wait for the close.
    for (const Shard& shard : extra->shards())
        EventManager::Raise(ExtraShardsReceived(shard.carId(), shard.count()));
    m_rewardInfluence.Add(*extra);
    ReceiveExtraReward(*extra);
}

Routine RewardsOpeningController::ReceiveExtraReward(Reward extra) {
    // Taken out of the field before the wait, so a second claim during the turn does not use the
    // same tile.
    const Ref<AnimatedContainer> hidden = std::exchange(m_hiddenReward, nullptr);
    if (!m_finalRewardsList || !hidden) co_return;
    // Edge-on, nobody sees that the two sides are two tiles.
    hidden->Hide();
    co_await Seconds(halfTurnSeconds);
    // The screen may have been cleared during the wait.
    if (!hidden) co_return;
    m_finalRewardsList->RemoveReward(hidden);
    if (AnimatedContainer* front = m_finalRewardsList->AddExtraReward(&extra, false))
        front->animatorController(m_turnMachine);
    // The next hidden tile is added before the launch, so it comes in together with the revealed
    // one.
    AddHiddenReward();
    m_finalRewardsList->Launch().Forget();
}

// Taps

Task<> RewardsOpeningController::WaitSkip() {
    TaskSource<> tap;
    // The action's copy completes the same task that is returned, so it may be called long after
    // this function has ended.
    AllowSkip([tap] { tap.Complete(); });
    return tap.task();
}

void RewardsOpeningController::AllowSkip(std::function<void()> action) {
    // There is one action at a time; a new one replaces the last.
    m_onSkip = std::move(action);
    m_skipButton->object().active(true);
    m_skipTitle->Show();
}

void RewardsOpeningController::DisallowSkip() {
    m_onSkip = nullptr;
    m_skipTitle->HideNow();
    m_skipButton->object().active(false);
}

void RewardsOpeningController::OnSkip() {
    // Copied out first, because `DisallowSkip` clears the field. It runs last, since it may resume
    // a step that allows the next skip, which a later clearing would undo.
    auto action = m_onSkip;
    DisallowSkip();
    if (action) action();
}

void RewardsOpeningController::ClearScreen() {
    // Empties the places of all four kinds of step but leaves the background, so the next box
    // starts on a bare stage in the same room.
    for (Object* place : {m_gachaBoxPlace, m_singleRewardPlace, m_rewardsListPlace, m_gachaButtonsPlace})
        TransformExtentions::RemoveAllChildren(*place);
}
