/*
 * Plays the part of an ad service with pages of the game's own. Calls are noted in the journal,
 * and the listeners hear of results through Tell, on another thread. A show runs as one routine:
 * open the page, wait for its end, report the result, then report what is available and let the
 * page leave. The switches decide which of these steps fail or are skipped.
 */
#include "standins/ads/TestAds.h"

#include "engine/objects/Known.h"
#include "standins/ads/LocalAdvertisingId.h"
#include "standins/ads/TestAdPage.h"

static const Known<TestAds> known("TestAds");

TestAds::Switches TestAds::switches;

namespace {

constexpr float videoSeconds = 5;
constexpr float interstitialSeconds = 2;

std::optional<AdPlacement> Placement() {
    return AdPlacement{"Test reward", 1, "Test placement"};
}

}  // namespace

template <class Listener, class... Parameters, class... Arguments>
Routine TestAds::Tell(void (Listener::*method)(Parameters...), Arguments... arguments) {
    return OnOtherThread(0, [=, this] {
        // The pointer is picked by its type and read only when the answer is due, so a listener
        // set in the meantime is the one called.
        if (auto* listener = std::get<Listener*>(std::tuple(m_interstitialListener, m_videoListener)))
            (listener->*method)(arguments...);
    });
}

// Setting up

void TestAds::SetInterstitialListener(InterstitialListener* listener) {
    // Waits for a call in progress, so the old listener isn't in use once this returns.
    AwaitOtherThread();
    m_interstitialListener = listener;
}

void TestAds::SetRewardedVideoListener(RewardedVideoListener* listener) {
    AwaitOtherThread();
    m_videoListener = listener;
}

void TestAds::SetMetadata(const std::string& key, const std::string& value) {
    Note("SetMetadata", {{"key", key}, {"value", value}});
}

void TestAds::Initialize(const std::string& applicationKey, const std::vector<std::string>& adUnits) {
    std::string units;
    // Units "a" and "b" become "a,b".
    for (auto& unit : adUnits) units += (units.empty() ? "" : ",") + unit;
    Note("Initialize", {{"hasApplicationKey", !applicationKey.empty()}, {"adUnits", units}});
    // Set before the report, since hasAds depends on it.
    m_isStarted = true;
    ReportAvailability();
}

std::string TestAds::GetAdvertiserId() {
    Note("GetAdvertiserId");
    return LocalAdvertisingId::id();
}

// What is there

bool TestAds::IsInterstitialReady() {
    Note("IsInterstitialReady");
    // A running video makes this false, a running interstitial doesn't; for videos it is the other
    // way round.
    return hasAds() && m_isLoaded && m_showing != Kind::Video;
}

bool TestAds::IsRewardedVideoAvailable() {
    Note("IsRewardedVideoAvailable");
    return hasAds() && m_showing != Kind::Interstitial;
}

void TestAds::ReportAvailability() {
    Tell(&RewardedVideoListener::RewardedVideoAvailabilityChangedEvent, hasAds());
    // An interstitial that is still loaded is announced again, for instance after a video.
    if (m_isLoaded) Tell(&InterstitialListener::InterstitialAdReadyEvent);
}

void TestAds::LoadInterstitial() {
    Note("LoadInterstitial");
    if (!hasAds() || switches.loadFails) {
        Tell(&InterstitialListener::InterstitialAdLoadFailedEvent, "There is no test ad to load");
        return;
    }
    // Becomes ready in a later frame, not within this call.
    After(0, [this] { m_isLoaded = true; });
    Tell(&InterstitialListener::InterstitialAdReadyEvent);
}

// Showing

void TestAds::ShowInterstitial() {
    Note("ShowInterstitial");
    ShowRoutine(Kind::Interstitial);
}

void TestAds::ShowRewardedVideo() {
    Note("ShowRewardedVideo");
    ShowRoutine(Kind::Video);
}

Routine TestAds::ShowRoutine(Kind kind) {
    // Failure is settled at the start; the reward switch is read only when the video ends.
    bool isVideo = kind == Kind::Video, fails = switches.showFails;
    Ref<TestAdPage> page;
    m_showing = kind;
    if (!fails && !switches.endsAtOnce) {
        page = &TestAdPage::Open(m_shownCount++, isVideo ? videoSeconds : interstitialSeconds, isVideo);
        page->clicked.Add(this, &TestAds::ReportClick);
        // Also ends if the page has been destroyed, which then counts as watched.
        co_await Until([&page] { return !page || page->isOver(); });
    }
    // Any interstitial show uses up the load, even one that fails.
    if (!isVideo) m_isLoaded = false;

    constexpr const char* error = "The test ad was told to fail";
    if (fails && isVideo)
        co_await Tell(&RewardedVideoListener::RewardedVideoAdShowFailedEvent, error);
    else if (fails)
        co_await Tell(&InterstitialListener::InterstitialAdShowFailedEvent, error);
    else if (isVideo)
        co_await ReportVideo(!page || page->isWatched());
    else
        co_await Tell(&InterstitialListener::InterstitialAdClosedEvent);

    // A show of the other kind may have begun during the waits; its mark must stay.
    if (m_showing == kind) m_showing = Kind::None;
    ReportAvailability();
    // Comes last, so the page covers the game until the listener has been told.
    if (page) page->Leave();
}

Routine TestAds::ReportVideo(bool isWatched) {
    // A video closed early earns nothing, whatever the switch says.
    Reward reward = isWatched ? switches.reward : Reward::Never;
    if (reward == Reward::BeforeClosing)
        co_await Tell(&RewardedVideoListener::RewardedVideoAdRewardedEvent, Placement());
    // Each call is awaited, which keeps reward and closing in the chosen order.
    co_await Tell(&RewardedVideoListener::RewardedVideoAdClosedEvent);
    if (reward == Reward::AfterClosing)
        co_await Tell(&RewardedVideoListener::RewardedVideoAdRewardedEvent, Placement());
}

void TestAds::ReportClick() {
    if (m_showing == Kind::Video)
        Tell(&RewardedVideoListener::RewardedVideoAdClickedEvent, Placement());
    else
        Tell(&InterstitialListener::InterstitialAdClickedEvent);
}
