/*
 * Counts what happens to ads in the saved user data and sends an analytics event for each step.
 * SetListeners ties the tracker to the events of both kinds of ad, with the kind as a template
 * argument, since the events don't carry it. AdsModule sets the placement before a show, and the
 * events that follow reuse it. The counters are shared by interstitials and videos.
 */
#include "game/services/ads/AdsModuleTracker.h"

#include "game/core/tracking/ModuleLog.h"
#include "game/services/ads/AdsModule.h"

namespace VModules::Ads {

static const KnownAsset<AdsModuleTracker> known("AdsModuleTracker");

bool AdsModuleUserData::IsValid() const {
    for (auto [name, count] : {std::pair{"started", adsStartedCount},
                               {"ended", adsEndedCount},
                               {"rewarded", adsRewardedCount},
                               {"clicked", adsClickedCount}}) {
        // Zero is valid. The first negative count is logged and ends the check, so later ones go
        // unmentioned.
        if (count >= 0) continue;
        AdsDebug::Log("ads {0} count is invalid :: {1}", name, count);
        return false;
    }
    return true;
}

void AdsModuleUserData::Populate(ValueMap& properties) const {
    properties[UserData_AdsModule::STARTED] = adsStartedCount;
    properties[UserData_AdsModule::ENDED] = adsEndedCount;
    properties[UserData_AdsModule::WATCHED] = adsRewardedCount;
    properties[UserData_AdsModule::CLICKED] = adsClickedCount;
    properties[UserData_AdsModule::MODULE_VERSION] = AdsModule::VERSION;
}

std::string AdsModuleUserData::ToString() const {
    return Format(
        "[Ads Module User Data]\nads_watched:{0}\nads_ended:{1}\nads_rewarded:{2}\nads_clicked:{3}\n{4}",
        adsStartedCount, adsEndedCount, adsRewardedCount, adsClickedCount, ToJson());
}

const ValueType& AdsModuleUserData::ownType() const {
    return TypeOf<AdsModuleUserData>();
}

void AdsModuleTracker::Forget() {
    AScriptableTracker::Forget();
    RemoveListeners();
}

// Adding and removing share one list, so a listener added here is also taken off again. A new
// event needs just one line.
void AdsModuleTracker::SetListeners(bool areOn) {
    auto set = [&](auto& event, auto method) {
        areOn ? event.Add(this, method) : event.Remove(this, method);
    };
    auto setKind = [&]<class Events, EAdType type> {
        set(Events::OnAdStartShow, &AdsModuleTracker::OnAdStarted<type>);
        set(Events::OnAdEndSuccess, &AdsModuleTracker::OnAdEnded<type>);
        set(Events::OnAdEndFail, &AdsModuleTracker::OnAdFailed<type>);
        set(Events::OnAdClicked, &AdsModuleTracker::OnAdClicked<type>);
    };
    // The template arguments can't be deduced from a call without parameters, so the lambda's
    // operator() is named in full.
    setKind.operator()<AdsModule::Interstitial, EAdType::INTERSTITIAL>();
    setKind.operator()<AdsModule::RewardedVideo, EAdType::REWARDED>();
    set(AdsModule::RewardedVideo::OnAdRewarded, &AdsModuleTracker::OnAdRewarded);
}

// No placement is kept as an empty Value, so that it replaces the one from the show before and
// isn't reported with the wrong ad.
void AdsModuleTracker::SetPlacement(const std::optional<std::string>& placement) {
    m_placement = placement ? Value(*placement) : Value();
}

template <AdsModuleTracker::EAdType type>
void AdsModuleTracker::OnAdStarted() {
    // Stays active until the ad ends or fails; both of those handlers must clear it.
    interruptionToken.isActive = true;
    Count(&AdsModuleUserData::adsStartedCount);
    TrackEvent(AnalyticsEvents_Ads::STARTED, EventData(type));
}

template <AdsModuleTracker::EAdType type>
void AdsModuleTracker::OnAdEnded() {
    interruptionToken.isActive = false;
    // The saved total for both kinds together, with this ad already in it, so it is at least 1
    // after a valid count.
    int count = Count(&AdsModuleUserData::adsEndedCount);
    TrackEvent(AnalyticsEvents_Ads::OVER, EventData(type));
    TrackEvent(AnalyticsEvents_Ads::WATCHED, {}, ETrackingEndpoint::ADJUST);

    // True for 5, 10, 15, 20, 25 and 50. The 10th ad sends "ADS_10_WATCHED" to ADJUST and
    // FIREBASE, the 20th sends its event to ADJUST alone, and the 30th sends none.
    bool isMilestone = (count % 5 == 0 && count <= 25) || count == 50;
    if (!isMilestone) return;
    std::string milestone = Format("ADS_{0}_WATCHED", count);
    TrackEvent(milestone, {}, ETrackingEndpoint::ADJUST);
    if (count <= 15) TrackEvent(milestone, {}, ETrackingEndpoint::FIREBASE);
}

template <AdsModuleTracker::EAdType type>
void AdsModuleTracker::OnAdFailed(const std::string& error) {
    // A failure ends the interruption as well, but changes no counter; the start was already
    // counted.
    interruptionToken.isActive = false;
    ValueMap data = EventData(type);
    data["reason"] = error;
    TrackEvent(AnalyticsEvents_Ads::FAILED, data);
}

template <AdsModuleTracker::EAdType type>
void AdsModuleTracker::OnAdClicked() {
    Count(&AdsModuleUserData::adsClickedCount);
    TrackEvent(AnalyticsEvents_Ads::CLICKED, EventData(type));
}

// Takes nothing from the event, so the placement sent is the one set before the show and not the
// one that came with the reward.
void AdsModuleTracker::OnAdRewarded() {
    Count(&AdsModuleUserData::adsRewardedCount);
    TrackEvent(AnalyticsEvents_Ads::REWARDED, EventData(EAdType::REWARDED));
}

// Takes a pointer to the counter, so all four share the same steps. It saves at every change and
// returns the new value, which OnAdEnded needs for its milestones.
int AdsModuleTracker::Count(int AdsModuleUserData::* counter) {
    int count = ++(GetUserData().*counter);
    GetUserData().Save();
    return count;
}

ValueMap AdsModuleTracker::EventData(EAdType type) const {
    return {{"placement", m_placement}, {"type", GetAdTypeString(type)}};
}

const char* AdsModuleTracker::GetAdTypeString(EAdType type) {
    return type == EAdType::INTERSTITIAL ? "insterstitial" : "rewarded";
}

}  // namespace VModules::Ads
