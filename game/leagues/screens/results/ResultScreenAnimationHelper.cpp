/*
 * Leads the result screens through their states by setting flags and triggers on an animator,
 * whose steps in turn depend on the methods here. Show enters a state through ShowState, where
 * Begin resets what the last state left, and then the title or plate, the win flag and the
 * background follow. The badges are worked off one at a time, between fights by taking them off
 * the list and otherwise by moving an index. Dismissing leads to the stored boxes if there are
 * some, then to None and on to PowerResultScreen::Continue. SetBadges has to follow Show, since
 * Begin clears the flag for badges and reads the key balance that the box starts from.
 */
#include "game/leagues/screens/results/ResultScreenAnimationHelper.h"

#include "engine/animation/Animator.h"
#include "engine/objects/EnumNames.h"
#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/configuration/Config.h"
#include "game/core/ObjectUtilities.h"
#include "game/core/audio/AudioController.h"
#include "game/core/localization/Localization.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/screens/boxes/GachaMenuVisual.h"
#include "game/economy/screens/tiles/RewardsContainer.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/leagues/LeagueEvents.h"
#include "game/leagues/screens/results/BadgeWithDescription.h"
#include "game/leagues/screens/results/BadgesList.h"
#include "game/leagues/screens/results/CampaignCBadge.h"
#include "game/leagues/screens/results/PowerResultScreen.h"
#include "game/services/ads/AdsManager.h"
#include "game/services/ads/InterstitialAdsLogic.h"
#include "game/ui/effects/Afterimage.h"
#include "game/ui/widgets/ResultBackgrounds.h"

static const Known<ResultScreenAnimationHelper> known("ResultScreenAnimationHelper");

using enum ResultScreenAnimationHelper::ResultState;

namespace {

/// The parameters of the machine.
constexpr struct AnimatorVariables {
    // The names down to HaveRewards are flags for SetBool and keep their value, so Begin sets them
    // back. HaveRewards is the exception: it stays as SetRewards last wrote it.
    const char* isHidden = "IsHidden";
    const char* isWinScreen = "IsWinScreen";
    const char* isBadgeStageShown = "IsBadgeStageShown";
    const char* haveBadges = "HaveBadges";
    const char* haveGacha = "HaveGacha";
    const char* haveRewards = "HaveRewards";
    // Triggers
    const char* isClicked = "IsClicked";
    const char* showGachaContainer = "ShowGachaContainer";
    const char* hideGachaContainer = "HideGachaContainer";
    const char* showBadges = "ShowBadges";
    const char* isTitleShown = "IsTitleShown";
    const char* showTitle = "ShowTitle";
    const char* showConfetti = "ShowConfetti";

    struct {
        const char* isCompetitiveLeagues = "IsCompetitiveLeagues";
        const char* isTransitionScreen = "IsCompetitiveTransitionScreen";
        // Triggers
        const char* startTansition = "CompetitiveStartTransition";
        const char* endCompetitiveIntermediate = "EndCompetitiveIntermediate";
    } competitiveLeagues;
} variables;

// Takes null, so that containers which are not set up can be passed without a check.
void Empty(const Object* container) {
    if (container) TransformExtentions::RemoveAllChildren(*container);
}

}  // namespace

void ResultScreenAnimationHelper::OnCreate() {
    m_animator = Get<Animator>();
    m_interstitialsLogic = std::make_shared<InterstitialAdsLogic>();
}

RewardsContainer& ResultScreenAnimationHelper::rewardsContainer() const {
    return *m_rewardsContainer;
}

// States

void ResultScreenAnimationHelper::Show(ResultState state, const GameModeManager::State& gameState) {
    m_gameState = gameState;
    ShowState(state);
}

Routine ResultScreenAnimationHelper::ShowState(ResultState state) {
    // Begin comes first, even before a possible ad, so m_state already names the new state while
    // the routine waits. Show and Leave do not wait for the routine.
    Begin(state);
    bool isWon = false;
    switch (state) {
        case None:
            // Has to come after Begin, which clears this flag. It lets DisableHelperAnimator
            // switch the animator off later; until then the background stays, as this case returns
            // before ChooseBackground.
            m_shouldDisableAnimator = true;
            m_leaderboard = false;
            m_animator->SetBool(variables.isHidden, true);
            co_return;
        case WinScreen:
        case DefeatScreen:
            isWon = state == WinScreen;
            ShowTitle(isWon);
            break;
        case ShowGacha:
            // Boxes use the look of a win, even after a defeat.
            isWon = true;
            m_animator->SetBool(variables.haveGacha, GachaManager::HasStoredGachas());
            break;
        case CompetitiveTransitionScreen:
            isWon = m_gameState.fightResult == GameResult::Won;
            ShowRoundPlate(isWon);
            break;
        case CompetitiveResultScreen:
            // The ad comes before ShowTitle because that starts the jingle, which would otherwise
            // play under the ad.
            if (m_interstitialsLogic->NeedToShowInterstitial())
                co_await m_interstitialsLogic->ShowInterstitials();
            isWon = m_gameState.result == GameResult::Won;
            ShowTitle(isWon);
            break;
    }
    // Set after the wait for the ad, so whoever needs the right look has to await ShowState, as
    // OnCompetitiveIntermediateShown does.
    m_animator->SetBool(variables.isWinScreen, isWon);
    ChooseBackground(isWon);
}

void ResultScreenAnimationHelper::Begin(ResultState state) {
    // Leftovers are cleared only when the screen starts from rest. A change between states, such
    // as from the transition to the result, keeps the badges and their index.
    if (!isActive) ClearDynamicElements();
    isActive = true;
    m_state = state;
    m_dontShowGachaContainer = m_shouldDisableAnimator = m_badgesSkipped = false;
    m_backgrounds->object().active(true);
    m_animator->enabled(true);
    for (const char* flag :
         {variables.isHidden, variables.isWinScreen, variables.isBadgeStageShown, variables.haveBadges,
          variables.haveGacha, variables.competitiveLeagues.isCompetitiveLeagues,
          variables.competitiveLeagues.isTransitionScreen})
        m_animator->SetBool(flag, false);
    // A trigger left over from an earlier run would otherwise move the machine on as soon as it is
    // enabled.
    for (const char* trigger : {variables.showConfetti, variables.competitiveLeagues.startTansition,
                                variables.competitiveLeagues.endCompetitiveIntermediate})
        m_animator->ResetTrigger(trigger);
    // The balance at this moment is what the box in SetBadges starts from; keys that arrive later
    // do not change it.
    m_cachedRegularKeys = CurrencyManager::GetCurrency(Currency::GachaRegularKey);
    m_cachedSpecialKeys = CurrencyManager::GetCurrency(Currency::GachaSpecialKey);
    m_rewardsContainer->RewardScale(m_normalRewardsContainerScale);
}

void ResultScreenAnimationHelper::ShowTitle(bool isWon) {
    m_titleText->text(Localization::GetText(isWon ? LocalizationAlias::RESULT_SCREEN_VICTORY_MESSAGE
                                                  : LocalizationAlias::RESULT_SCREEN_DEFEAT_MESSAGE));
    bool isFlawless = m_gameState.mode == GameMode::Campaign && m_gameState.isFlawlessVictory;
    // A defeat is tested first, and the flawless jingle is kept for the campaign; a flawless win
    // in another mode gets the usual one.
    PlayOverMusic(!isWon       ? AudioIds::DefeatJingle
                  : isFlawless ? AudioIds::FlawlessVictoryJingle
                               : AudioIds::VictoryJingle);
}

/// Both have keys of their own: the fight's music steps back, and the jingle ends where other music begins.
void ResultScreenAnimationHelper::PlayOverMusic(AudioIds jingle) {
    constexpr auto music = AudioSources::GameScene;
    constexpr float quiet = 0.2f, leaving = 0.3f, jingleSeconds = 3.3f, returning = 1;
    AudioController::Play(jingle, AudioController::UNDEFINED, -1, -1, AudioController::PlayType::NORMAL,
                          &object());
    // Three fades in a chain, each started by the end of the one before: down to 0.2 in 0.3
    // seconds, from there to the same 0.2 over 3.3 seconds, which serves as a wait, and back to 1
    // in one second. The music is at full volume again after about 4.6 seconds.
    AudioController::VolumeFade(music, quiet, leaving, false, {}, [] {
        AudioController::VolumeFade(music, quiet, jingleSeconds, false, {},
                                    [] { AudioController::VolumeFade(music, 1, returning); });
    });
}

void ResultScreenAnimationHelper::ShowRoundPlate(bool isWon) {
    // With rooms hidden the plates use the POSTFIGHT texts, otherwise the same words as for a
    // single fight of a series.
    bool isSingle = Config::Settings()->hideRooms;
    if (m_winBadgeText)
        m_winBadgeText->text(
            Localization::GetText(isSingle ? LocalizationAlias::POSTFIGHT_WON : LocalizationAlias::YOU_WIN));
    if (m_loseBadgeText)
        m_loseBadgeText->text(Localization::GetText(isSingle ? LocalizationAlias::POSTFIGHT_LOST
                                                             : LocalizationAlias::YOU_LOSE));
    // Done only for the fight that decides the series. The count goes down before the question is
    // asked, so an ad that is due can load while the plate is shown and be ready when
    // CompetitiveResultScreen asks again.
    if (m_gameState.result != GameResult::InProgress) {
        m_interstitialsLogic->DecreaseFightsCount();
        if (m_interstitialsLogic->NeedToShowInterstitial()) AdsManager::LoadInterstital();
    }
    m_competitiveWinPlate->active(isWon);
    m_competitiveLosePlate->active(!isWon);
    m_animator->SetBool(variables.competitiveLeagues.isCompetitiveLeagues, true);
    m_animator->SetBool(variables.competitiveLeagues.isTransitionScreen, true);
}

void ResultScreenAnimationHelper::ChooseBackground(bool isWon) {
    using Type = ResultBackgrounds::Type;
    using Status = ResultBackgrounds::Status;
    // Boxes open over the background that is there: the arena behind it has had its day.
    if (m_state == ShowGacha && m_backgrounds->type() != Type::None) return;
    // Between competitive fights the type is None and the arena stays in view. The competitive
    // result and the other modes get Leagues or Skulls, depending on m_leaderboard.
    bool showsArena = m_gameState.mode == GameMode::CompetitiveLeague && m_state != CompetitiveResultScreen;
    m_backgrounds->SetBackground(showsArena      ? Type::None
                                 : m_leaderboard ? Type::Leagues
                                                 : Type::Skulls,
                                 isWon ? Status::Won : Status::Defeat);
}

void ResultScreenAnimationHelper::SetRewards(std::optional<Rewards::Reward> reward) {
    // A reward that is present but splits into nothing counts as none.
    bool hasRewards = reward && reward->countAfterSplit() > 0;
    m_animator->SetBool(variables.haveRewards, hasRewards);
    if (m_rewardsBlock) m_rewardsBlock->active(hasRewards);
    // The missed badges take the place of the rewards, and only in the competitive league: there
    // one of the two is shown, elsewhere an empty result shows neither.
    if (m_missedBadges)
        m_missedBadges->active(!hasRewards && m_gameState.mode == GameMode::CompetitiveLeague);
    if (m_missedFastWin)
        m_missedFastWin->text(m_badgesList->GetBadgeInfo(BadgeType::FastBadge).description());
    // The container is updated even without a reward, with an empty one, so that tiles from an
    // earlier result do not stay.
    if (!reward) reward.emplace();
    m_rewardsContainer->UpdateRewards(*reward, RewardsContainer::Applied::Yes);
}

void ResultScreenAnimationHelper::OnTitleShow() {
    m_animator->SetTrigger(variables.showTitle);
}

void ResultScreenAnimationHelper::OnTitleShown() {
    m_animator->SetTrigger(variables.isTitleShown);
}

// Between the fights of a series

void ResultScreenAnimationHelper::ShowCompetitiveBadges() {
    // Makes one blank stamp per badge, in the same order. StampNextBadge fills them and takes from
    // both lists together, so they must start with equal lengths.
    if (m_state != CompetitiveTransitionScreen) return;
    Empty(m_competitiveBadgesPlate);
    m_competitiveBadges.clear();
    for (const Badge& badge : m_badges) {
        CampaignCBadge& stamp = Copy(*m_competitiveBadgeTemplate, m_competitiveBadgesPlate);
        stamp.object().name(EnumName(badge.type));
        m_competitiveBadges.emplace_back(&stamp);
    }
}

// Fills the first blank stamp and drops it with its badge. With two badges the first call leaves
// one and the flag stays false; the second leaves none and sets it. Without badges the first call
// sets it at once, so the machine does not wait for a stamp.
void ResultScreenAnimationHelper::StampNextBadge() {
    if (!m_competitiveBadges.empty() && !m_badges.empty()) {
        BadgesList::BadgeInfo info = m_badgesList->GetBadgeInfo(m_badges.front().type);
        m_competitiveBadges.front()->Init(info.sprite, info.description());
        m_competitiveBadges.front()->Show();
        m_badges.erase(m_badges.begin());
        m_competitiveBadges.pop_front();
    }
    m_animator->SetBool(variables.isBadgeStageShown, m_competitiveBadges.empty() || m_badges.empty());
}

Routine ResultScreenAnimationHelper::OnCompetitiveIntermediateShown() {
    // An undecided series goes straight on to the next fight; a decided one moves to the result
    // screen.
    if (m_gameState.result == GameResult::InProgress) {
        m_animator->SetTrigger(variables.competitiveLeagues.startTansition);
        co_return;
    }
    // The machine chooses its look on the trigger, and the look is known only after the ad.
    co_await ShowState(CompetitiveResultScreen);
    m_animator->SetTrigger(variables.competitiveLeagues.endCompetitiveIntermediate);
}

void ResultScreenAnimationHelper::CampaignCTransitionOverlaidScreen() {
    m_animator->SetTrigger(variables.competitiveLeagues.endCompetitiveIntermediate);
    // This way out does not pass through None: m_state stays as it is and m_shouldDisableAnimator
    // stays false, so DisableHelperAnimator will leave the animator on.
    m_powerResultScreen->Continue();
    m_animator->SetBool(variables.isHidden, true);
}

void ResultScreenAnimationHelper::CampaignCTransitionScreenFinishing() {
    // Cleared before the event is raised, so its listeners find no badges of the finished fight.
    ClearDynamicElements();
    EventManager::Raise(ResultTransitionFinished());
}

// The way out

void ResultScreenAnimationHelper::OnDismissed() {
    // Set in every state, also in those that return below. A tap during ShowGacha therefore leaves
    // the trigger set, and OpenGacha has to take it back.
    m_animator->SetTrigger(variables.isClicked);
    // The boxes lead on by themselves: a tap now would close the scene under their opening.
    if (m_state == None || m_state == CompetitiveTransitionScreen || m_state == ShowGacha) return;
    if (GachaManager::HasStoredGachas())
        ShowState(ShowGacha);
    else
        Leave();
}

Routine ResultScreenAnimationHelper::OpenGacha() {
    // Taps made so far must not move the machine on while the boxes open. The trigger is set again
    // once they are done.
    m_animator->ResetTrigger(variables.isClicked);
    co_await GachaManager::TryOpenAllStoredGachas(true);
    m_animator->SetTrigger(variables.isClicked);
    Leave();
}

void ResultScreenAnimationHelper::Leave() {
    // Held until the end of the method, so it spans both the change to None and Continue.
    const auto afterimage = Afterimage::Hold();
    // None comes before Continue: in the other order it would hide whatever Continue might show on
    // this screen.
    ShowState(None);
    m_powerResultScreen->Continue();
}

// Works in two steps. The children except the backgrounds are switched off and the badges cleared
// in any case, but the animator stops only if None was the last state. If another state has begun
// meanwhile, Begin has cleared m_shouldDisableAnimator and the machine keeps running. A second
// call after a full stop does nothing, as isActive is false.
void ResultScreenAnimationHelper::DisableHelperAnimator() {
    if (!isActive) return;
    for (Object* child : object().children())
        if (child != &m_backgrounds->object()) child->active(false);
    ClearDynamicElements();
    if (!m_shouldDisableAnimator) return;
    isActive = false;
    m_backgrounds->SetBackground(ResultBackgrounds::Type::None);
    // Set while the animator is still enabled. Begin enables it again and clears the flag.
    m_animator->SetBool(variables.isHidden, true);
    m_animator->enabled(false);
}

void ResultScreenAnimationHelper::ClearDynamicElements() {
    for (const Object* container :
         {m_badgeContainer, m_badgeAnimationContainer, m_badgePathContainer, m_competitiveBadgesPlate})
        Empty(container);
    // The index counts into m_badges and has to go back to 0 together with the list.
    m_currentBadgeIndex = 0;
    m_badges.clear();
    m_competitiveBadges.clear();
}

// Badges with keys

void ResultScreenAnimationHelper::SetBadges(std::vector<Badge> badges) {
    m_badges = std::move(badges);
    m_animator->SetBool(variables.haveBadges, !m_badges.empty());
    // The old box goes first, so that none is left when the new badges bring no keys.
    Empty(m_gachaContainer);
    if (m_badges.empty() || !m_gachaContainer || !m_gachaTemplate) return;
    // The first badge alone decides which box is shown, and regular keys go before special ones.
    // If it has neither, no box is made, whatever the later badges hold.
    bool isRegular = m_badges.front().regularKeys > 0;
    if (!isRegular && m_badges.front().specialKeys <= 0) return;
    auto box = GachaManager::GetGachaBoxForCurrency(isRegular ? Currency::GachaRegularKey
                                                              : Currency::GachaSpecialKey);
    if (!box) return;
    m_gachaBox = &Copy(*m_gachaTemplate, m_gachaContainer);
    m_gachaBox->showJumpingAnimation = false;
    // The box starts at the balance that Begin has read, and ShowUpgradeAnimation's amounts come
    // on top badge by badge.
    m_gachaBox->InitFake(box, isRegular ? m_cachedRegularKeys : m_cachedSpecialKeys);
    m_gachaBox->interactable(false);
}

void ResultScreenAnimationHelper::ShowBadges() {
    m_animator->SetTrigger(variables.showBadges);
}

void ResultScreenAnimationHelper::ShowGachaContainer() {
    // The container is shown once per state: the flag is set by the first call and cleared in
    // Begin.
    if (!std::exchange(m_dontShowGachaContainer, true)) m_animator->SetTrigger(variables.showGachaContainer);
}

void ResultScreenAnimationHelper::HideGachaContainer() {
    // Fires only while the last badge is the current one, with three badges at index 2. An empty
    // list never matches, since 0 + 1 is not 0.
    if (m_currentBadgeIndex + 1 == m_badges.size()) m_animator->SetTrigger(variables.hideGachaContainer);
}

void ResultScreenAnimationHelper::ShowNextBadge() {
    if (m_state == CompetitiveTransitionScreen) return StampNextBadge();
    // Without badges nothing would ever reach the end of the list, so the stage is closed here.
    if (m_badges.empty()) m_animator->SetBool(variables.isBadgeStageShown, true);
    // The pictures of the previous badge go before the check, so after the last badge both
    // containers are left empty.
    Empty(m_badgeAnimationContainer);
    Empty(m_badgePathContainer);
    if (!hasCurrentBadge()) return;
    if (m_badgeWithDescriptionTemplate && m_badgeAnimationContainer)
        Copy(*m_badgeWithDescriptionTemplate, m_badgeAnimationContainer)
            .UpdateDescription(m_badges[m_currentBadgeIndex]);
    AddBadgeImage(m_badgePathContainer);
}

void ResultScreenAnimationHelper::AddBadgeImage(Object* parent) {
    // Reads the current badge without a check of its own, so callers must have made sure that
    // there is one.
    if (parent && m_badgeImageTemplate)
        Copy(*m_badgeImageTemplate, parent)
            .sprite(m_badgesList->GetBadgeInfo(m_badges[m_currentBadgeIndex].type).sprite);
}

void ResultScreenAnimationHelper::ShowGachaUpgradeAnimation() {
    if (!hasCurrentBadge() || !m_gachaBox) return;
    const Badge& badge = m_badges[m_currentBadgeIndex];
    // Uses the keys of the current badge, so it has to run before AddCurrentBadgeToContainer moves
    // the index on.
    m_gachaBox->ShowUpgrade(badge.regularKeys > 0 ? badge.regularKeys : badge.specialKeys);
}

void ResultScreenAnimationHelper::AddCurrentBadgeToContainer() {
    if (hasCurrentBadge()) {
        AddBadgeImage(m_badgeContainer);
        // Moves to the next badge only after the picture was added. With two badges the index goes
        // from 0 to 1 and the stage stays open; the next call makes it 2 and closes it.
        ++m_currentBadgeIndex;
    }
    if (!hasCurrentBadge()) m_animator->SetBool(variables.isBadgeStageShown, true);
}

void ResultScreenAnimationHelper::OnBadgesSkip() {
    // Further taps change nothing until Begin clears the flag. The remaining badges then go to the
    // container without animation, and the last of them closes the stage.
    if (std::exchange(m_badgesSkipped, true)) return;
    Empty(m_badgeAnimationContainer);
    Empty(m_badgePathContainer);
    while (hasCurrentBadge()) AddCurrentBadgeToContainer();
    // Set directly, because the index is now past the last badge and the test in
    // HideGachaContainer would fail: with three badges it compares 4 with 3.
    m_animator->SetTrigger(variables.hideGachaContainer);
}
