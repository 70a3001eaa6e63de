#pragma once

#include "engine/outside/AdService.h"
#include "standins/StandIn.h"

class TestAdPage;

/// Shows adverts from the game's own world. A video is always there, an interstitial once after each load.
class TestAds : public StandIn, public AdService {
public:
    enum class Reward { BeforeClosing, AfterClosing, Never };

    struct Switches {
        bool hasNoAd = false;
        bool loadFails = false;
        bool showFails = false;
        bool endsAtOnce = false;  // without the page, as if watched to the end
        Reward reward = Reward::BeforeClosing;
    };
    /// For tests. They outlast a run.
    static Switches switches;

    TestAds() : StandIn("ads") {}

    void SetInterstitialListener(InterstitialListener* listener) override;
    void SetRewardedVideoListener(RewardedVideoListener* listener) override;
    void TrackNetworkState(bool isOn) override { Note("TrackNetworkState", {{"isOn", isOn}}); }
    void DebugAdapters() override { Note("DebugAdapters"); }
    void UseClientSideCallbacks() override { Note("UseClientSideCallbacks"); }
    void SetConsent(bool isGiven) override { Note("SetConsent", {{"isGiven", isGiven}}); }
    void SetMetadata(const std::string& key, const std::string& value) override;
    void Initialize(const std::string& applicationKey, const std::vector<std::string>& adUnits) override;
    bool IsInterstitialReady() override;
    void LoadInterstitial() override;
    void ShowInterstitial() override;
    bool IsRewardedVideoAvailable() override;
    void ShowRewardedVideo() override;
    void SetPaused(bool isPaused) override { Note("SetPaused", {{"isPaused", isPaused}}); }
    std::string GetAdvertiserId() override;
    void ValidateIntegration() override { Note("ValidateIntegration"); }

private:
    enum class Kind { None, Interstitial, Video };

    bool hasAds() const { return m_isStarted && !switches.hasNoAd; }
    Routine ShowRoutine(Kind kind);
    Routine ReportVideo(bool isWatched);
    void ReportClick();
    void ReportAvailability();
    /// Calls a listener's method on the other thread, if there is a listener by then.
    template <class Listener, class... Parameters, class... Arguments>
    Routine Tell(void (Listener::*method)(Parameters...), Arguments... arguments);

    InterstitialListener* m_interstitialListener = nullptr;
    RewardedVideoListener* m_videoListener = nullptr;
    bool m_isStarted = false;
    bool m_isLoaded = false;
    Kind m_showing = Kind::None;
    int m_shownCount = 0;
};
