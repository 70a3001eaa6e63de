#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/time/Task.h"
#include "game/core/tracking/AScriptableTracker.h"
#include "game/services/analytics/module/AmplitudeAdapter.h"
#include "game/services/analytics/module/AttributionData.h"
#include "game/services/analytics/module/FacebookAdapter.h"
#include "game/services/analytics/module/FirebaseAdapter.h"
#include "game/services/analytics/module/TrackEventCacheDataQueue.h"

namespace VModules::Analytics {

class AdjustAdapter;
class AnalyticsModuleSettings;
class AnalyticsModuleTracker;

/// Brings the trackers' events to the analytics services, each with what all trackers know of the player.
/// Until it is known where the player came from, events wait in the preferences; then one goes out in each
/// frame.
class AnalyticsModule : public Component {
public:
    static constexpr const char* VERSION = "2.6.1";

    /// Ends when the module has started, or has logged why it could not.
    static Task<> Initialize(std::optional<std::string> customUserId = {});
    static bool isInitialized() { return m_instance && m_instance->m_isInitialized; }
    static const AnalyticsModuleSettings& settings();

    /// None until one has been received, in this run or an earlier one.
    static const AttributionData* attribution();
    static inline Event<> attributionReceived;

    static ValueMap GetAllUserData();
    static Value GetUserData(std::string_view key);

    void OnLateFrame() override;
    void OnDestroy() override;

private:
    using EventCache = TrackedEvent;

    static Task<> InternalInitialize(std::optional<std::string> customUserId);
    Task<> InstanceInitialize(std::optional<std::string> customUserId);
    void Prepare();
    void GetTrackers();
    void Start(const std::string& advertisingId, const std::optional<std::string>& customUserId);
    void UpdateAttribution(const AttributionData& attribution);

    void OnEvenTracked(const TrackedEvent& event);
    void TrackEvent(TrackedEvent event);
    void InternalTrackEvent(const TrackedEvent& event, ValueMap userData);
    /// A line for each entry.
    static std::string LogDictionary(const ValueMap& map);
    void TrackRevenue(const TrackedRevenue& revenue);

    void OnApplicationPause(bool isPaused);
    void OnPaused() { OnApplicationPause(true); }
    void OnResumed() { OnApplicationPause(false); }
    void OnApplicationQuit();

    bool m_isInitialized = false;
    std::vector<Ref<AScriptableTracker<>>> m_trackers;
    Ref<AnalyticsModuleTracker> m_analyticsTracker;
    std::vector<EventCache> m_eventsBeforeSession;
    TrackEventCacheDataQueue m_eventsToTrack;
    AttributionData m_attribution;
    AmplitudeAdapter m_amplitude;
    FacebookAdapter m_facebook;
    FirebaseAdapter m_firebase;
    Ref<AdjustAdapter> m_adjust;

    static inline Ref<AnalyticsModule> m_instance;
};

}  // namespace VModules::Analytics

using VModules::Analytics::AnalyticsModule;
