/*
 * Stands between the screens that ask for an ad and the module that shows it. Setup hooks the
 * handlers below to the module's events, and Show then passes a request on and remembers who
 * asked. What the module reports later goes through UpdateAdState, which tells the delegate and
 * then stops or restarts the game's clock. A video's reward goes to the delegate if it still
 * lives, otherwise to the prize that Show kept. Availability is cached from the module's events,
 * so asking for it doesn't reach the service.
 */
#include "game/services/ads/AdsManager.h"

#include "engine/base/Log.h"
#include "engine/time/Clock.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/economy/prizes/DailyRewardController.h"
#include "game/economy/rewards/RewardEvents.h"
#include "game/player/Player.h"
#include "game/services/ads/AdsModule.h"

static const Known<AdsManager> known("AdsManager");

static const Log::In ads("ads");

// Goes through m_living, because a delegate may die when there is no manager and must not create
// one. The comparison leaves a newer delegate in place when an older one is destroyed late.
IAdDelegate::~IAdDelegate() {
    AdsManager* manager = AdsManager::m_living;
    if (manager && manager->m_delegate == this) manager->m_delegate = nullptr;
}

void AdsManager::Setup() {
    AdsManager* self = &Instance();
    if (self->m_initialized) return;
    using Interstitial = AdsModule::Interstitial;
    // The handlers must be listening before AdsModule::Initialize runs: it announces the
    // availability of both kinds before it returns, and the flags here are filled from those
    // events.
    Interstitial::OnAvailabilityChanged.Add(self, &AdsManager::OnInterstitialAvailabilityChanged);
    Interstitial::OnAdStartShow.Add(self, &AdsManager::OnInterstitialAdShowStarted);
    Interstitial::OnAdEndFail.Add(self, &AdsManager::OnInterstitialAdShowFailed);
    Interstitial::OnAdEndSuccess.Add(self, &AdsManager::OnInterstitialAdShowSuccess);
    using Video = AdsModule::RewardedVideo;
    Video::OnAvailabilityChanged.Add(self, &AdsManager::OnRewardedVideoAvailabilityChanged);
    Video::OnAdStartShow.Add(self, &AdsManager::OnRewardedVideoAdShowStarted);
    Video::OnAdEndFail.Add(self, &AdsManager::OnRewardedAdEndFailed);
    Video::OnAdEndSuccess.Add(self, &AdsManager::OnRewardedAdEndSuccess);
    Video::OnAdRewarded.Add(self, &AdsManager::OnRewardedAdRewarded);
    self->m_initialized = AdsModule::Initialize();
    ads.Info("Initialized: {0}", self->m_initialized);
}

// Requests

bool AdsManager::IsAdAvailable(AdType type) {
    // Without a manager the answer is simply no. Otherwise it is the state last announced by the
    // module, and a type other than these two gives false.
    if (!m_living) return false;
    return (type == AdType::RewardedAd && m_living->m_rewardedAdAvailable) ||
           (type == AdType::Interstitial && m_living->m_interstitialAvailable);
}

bool AdsManager::ShowRewardedVideo(IAdDelegate* adDelegate, const AdAnalytics& adAnalytics,
                                   const std::optional<std::string>& placement) {
    return Instance().Show(AdType::RewardedAd, adDelegate, adAnalytics, placement);
}

bool AdsManager::ShowInterstitial(IAdDelegate* adDelegate, const AdAnalytics& adAnalytics,
                                  const std::optional<std::string>& placement) {
    return Instance().Show(AdType::Interstitial, adDelegate, adAnalytics, placement);
}

bool AdsManager::Show(AdType type, IAdDelegate* adDelegate, const AdAnalytics& adAnalytics,
                      const std::optional<std::string>& placement) {
    bool isVideo = type == AdType::RewardedAd;
    // Asked for before the show, while the delegate is certainly there; by the time the reward
    // comes it may have gone with its screen.
    AdPrize latePrize = isVideo && adDelegate ? adDelegate->LatePrize() : nullptr;
    // The new delegate must hear the start, but a video that is running keeps its own.
    IAdDelegate* before = std::exchange(m_delegate, adDelegate);
    // The module refuses when no ad of this kind is ready or one is still showing. Nothing but the
    // delegate has been touched so far, so putting the old one back undoes the whole request.
    if (!(isVideo ? AdsModule::ShowRewardedVideo(placement) : AdsModule::ShowInterstitial(placement))) {
        m_delegate = before;
        return false;
    }
    // A video without a delegate stores an empty prize, which clears that of the video before. An
    // interstitial leaves the prize alone, so a reward still to come can be paid.
    if (isVideo) m_latePrize = std::move(latePrize);
    m_adAnalytics = adAnalytics;
    if (auto* tuner = AndroidPerformanceTunerManager::Instance()) tuner->OnStartAd();
    // Counts shows that the module accepted, whether or not they are watched to the end.
    ++(isVideo ? Player::ads().ads_rewarded : Player::ads().ads_forced);
    return true;
}

// The module's answer is dropped; callers learn of a loaded ad through OnAdAvailabilityChanged.
void AdsManager::LoadInterstital() {
    AdsModule::LoadInterstitial();
}

void AdsManager::SetDelegate(IAdDelegate* adDelegate) {
    Instance().m_delegate = adDelegate;
}

// The flag is set and the save requested before the event goes out, so listeners already find
// noAdsPurchased true.
void AdsManager::OnNoAdsPurchased() {
    Player::ads().noAdsPurchased = true;
    Player::Save();
    EventManager::Raise(GameEvents::NoAdsPurchased());
}

void AdsManager::Pause() {
    Clock::timeScale(0);
}

// Pauses don't nest: one call sets the scale to 1, whatever it was before the ad.
void AdsManager::Resume() {
    Clock::timeScale(1);
}

std::string AdsManager::GetAdsCountWatchedLabel() {
    constexpr const char* words[] = {"", "FIVE_", "TEN_", "FIFTEEN_", "TWENTY_", "TWENTYFIFE_"};
    // Only the multiples of five from 5 to 25 have a word, which also keeps the index within 1 to
    // 5. A total of 10 picks words[2] and gives "ADS_TEN_WATCHED"; 0, 7 and 30 give "ADS_WATCHED".
    int total = Player::ads().ads_total();
    return Format("ADS_{0}WATCHED", total > 0 && total <= 25 && total % 5 == 0 ? words[total / 5] : "");
}

// What the module tells

bool AdsManager::HasDelegate() const {
    // A destroyed component keeps its memory until the end of the frame.
    auto* component = dynamic_cast<Living*>(m_delegate);
    // A delegate that is no Living can't be asked, so it counts as present for as long as the
    // pointer is set.
    return m_delegate && (!component || component->isAlive());
}

void AdsManager::UpdateAdState(AdState state, const AdReward& reward) {
    // Taken out even when the delegate is there to grant the reward itself, so that one video
    // can't pay twice. The other states leave it, and it can outlast the end of the ad.
    const AdPrize latePrize = state == AdState::Rewarded ? std::exchange(m_latePrize, nullptr) : nullptr;
    try {
        if (HasDelegate()) {
            m_delegate->AdStateChanged(state, reward);
        } else if (latePrize) {
            latePrize();
            EventManager::Raise(NewShardsReceived());
        }
    } catch (const std::exception& problem) {
        ads.Error("whoever asked for the ad failed, the game goes on: {0}", problem.what());
    }
    // Stands after the try block, so that a delegate that throws can't keep the clock from
    // stopping or, worse, from starting again. Rewarded doesn't touch the clock.
    if (state == AdState::Started) Pause();
    if (state == AdState::Failed || state == AdState::Succeeded) Resume();
}

// Both ends of an ad pass through here, so that the tuner's OnStartAd from Show is answered on
// failure as well as on success.
void AdsManager::Finish(AdState state) {
    UpdateAdState(state);
    if (auto* tuner = AndroidPerformanceTunerManager::Instance()) tuner->OnFinishAd();
}

void AdsManager::OnInterstitialAvailabilityChanged(bool available) {
    // Stores the new value and compares the old one in a single step, so a repeated report raises
    // no event. Listeners that call IsAdAvailable from the event get the new answer.
    if (std::exchange(m_interstitialAvailable, available) == available) return;
    ads.Info("OnInterstitialAvailabilityChanged available: {0}", available);
    EventManager::Raise(AdEvents::OnAdAvailabilityChanged(AdType::Interstitial, available));
}

void AdsManager::OnInterstitialAdShowStarted() {
    ads.Info("OnInterstitialAdShowStarted");
    UpdateAdState(AdState::Started);
}

void AdsManager::OnInterstitialAdShowFailed(const std::string& error) {
    ads.Info("OnInterstitialAdShowFailed: {0}", error);
    Finish(AdState::Failed);
}

void AdsManager::OnInterstitialAdShowSuccess() {
    ads.Info("OnInterstitialAdShowSuccess");
    Finish(AdState::Succeeded);
}

void AdsManager::OnRewardedVideoAvailabilityChanged(bool available) {
    if (std::exchange(m_rewardedAdAvailable, available) == available) return;
    ads.Info("OnRewardedVideoAvailabilityChanged available: {0}", available);
    EventManager::Raise(AdEvents::OnAdAvailabilityChanged(AdType::RewardedAd, available));
}

void AdsManager::OnRewardedVideoAdShowStarted() {
    ads.Info("OnRewardedVideoAdShowStarted");
    UpdateAdState(AdState::Started);
}

void AdsManager::OnRewardedAdEndFailed(const std::string& error) {
    ads.Info("OnRewardedAdEndFailed: {0}", error);
    Finish(AdState::Failed);
}

void AdsManager::OnRewardedAdEndSuccess() {
    ads.Info("OnRewardedAdEndSuccess");
    // The delegate hears of the end and the clock runs again before the counters change. A failed
    // video reaches neither the reset nor the daily reward.
    Finish(AdState::Succeeded);
    Player::ads().fightsToShowInterstitial = 0;
    DailyRewardController::OnWatchRewardedAd();
}

void AdsManager::OnRewardedAdRewarded(const std::optional<AdPlacement>& placement) {
    AdReward reward;
    // Without a placement the reward keeps its defaults, but the delegate still hears Rewarded and
    // a late prize is still paid.
    if (placement) reward = {placement->rewardName, placement->rewardAmount, placement->placementName};
    UpdateAdState(AdState::Rewarded, reward);
    ads.Info("OnRewardedAdRewarded: {0} :: {1}", reward.name, placement ? std::to_string(reward.amount) : "");
}
