/*
 * Takes the events and revenue that trackers raise and hands them to the analytics services.
 * Initialize creates the single instance, subscribes it to the trackers, waits for the advertising
 * identifier and only then sets up the adapters and the session. An event is held in memory until
 * a session is open, then enriched by the trackers, and then either sent at once or put in a
 * stored queue until attribution is known. OnLateFrame empties that queue, and the component's
 * enabled flag holds it back or lets it run. Pausing, resuming and quitting drive the session and
 * the uploads.
 */
#include "game/services/analytics/module/AnalyticsModule.h"

#include <algorithm>

#include "engine/device/Application.h"
#include "engine/objects/EnumNames.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "game/core/StableSort.h"
#include "game/core/tracking/ModuleLog.h"
#include "game/services/PausePlace.h"
#include "game/services/analytics/module/AdjustAdapter.h"
#include "game/services/analytics/module/AnalyticsModuleSettings.h"
#include "game/services/analytics/module/AnalyticsModuleTracker.h"
#include "game/services/consent/UserConsentModule.h"

namespace VModules::Analytics {

static const Known<AnalyticsModule> known("AnalyticsModule");

// Starting

Task<> AnalyticsModule::Initialize(std::optional<std::string> customUserId) {
    try {
        co_await InternalInitialize(std::move(customUserId));
    } catch (const std::exception& problem) {
        // Start sets the flag before it initialises the trackers, so a throw from one of them has
        // to take it back.
        if (m_instance) m_instance->m_isInitialized = false;
        AnalyticsDebug::LogException(problem);
    }
}

Task<> AnalyticsModule::InternalInitialize(std::optional<std::string> customUserId) {
    // A second call leaves the running instance as it is, and its customUserId is dropped.
    if (m_instance) co_return AnalyticsDebug::LogError("Analytics Module was already initialized!");
    m_instance = &Create<AnalyticsModule>("__AnalyticsModule__");
    co_await m_instance->InstanceInitialize(std::move(customUserId));
}

Task<> AnalyticsModule::InstanceInitialize(std::optional<std::string> customUserId) {
    // The object may be destroyed during the wait below, so self is tested before any member is
    // touched again.
    Ref<AnalyticsModule> self = this;
    // Subscribing before the wait means that events raised meanwhile reach OnEvenTracked and are
    // held there, not missed.
    Prepare();
    std::string advertisingId = co_await UserConsentModule::advertisingIdentifier.GetAsync();
    if (self)
        Start(advertisingId, customUserId);
    else
        AnalyticsDebug::LogWarning("Initialization Canceled!");
}

const AnalyticsModuleSettings& AnalyticsModule::settings() {
    auto settings = Load<AnalyticsModuleSettings>("Analytics/Settings");
    if (!settings) throw std::runtime_error("the analytics module has no settings");
    return *settings;
}

void AnalyticsModule::Prepare() {
    Scenes::MakePersistent(object());
    // OnLateFrame doesn't check for attribution itself. This flag alone keeps it from sending the
    // queue loaded below too early.
    enabled(false);
    m_eventsToTrack = TrackEventCacheDataQueue::Load();
    m_attribution = UserDataLoader::Load<AttributionData>(AttributionData::key);
    GetTrackers();
    AScriptableTracker<>::onRevenueTracked.Add(this, &AnalyticsModule::TrackRevenue);
    AScriptableTracker<>::onEventTracked.Add(this, &AnalyticsModule::OnEvenTracked);
}

void AnalyticsModule::GetTrackers() {
    AnalyticsDebug::Log("Getting Trackers");
    m_trackers = settings().trackers;
    // If the settings list several trackers of this type, the first one runs the session.
    for (auto& tracker : m_trackers)
        if (!m_analyticsTracker) m_analyticsTracker = dynamic_cast<AnalyticsModuleTracker*>(tracker.get());
    if (!m_analyticsTracker)
        throw std::runtime_error("the analytics module's own tracker is not in its settings");
    // AnalyticsModuleTracker has the lowest possible order and so comes first. Trackers with equal
    // orders stay as the settings list them.
    StableSort(m_trackers, [](auto& tracker) { return tracker->executionOrder(); });
}

void AnalyticsModule::Start(const std::string& advertisingId,
                            const std::optional<std::string>& customUserId) {
    m_facebook.SetCollectAdvertiserID(UserConsentModule::advertisingIdentifier.isTrackingAllowed());
    // Has to precede StartSession, so that the session's first events already carry the identifier
    // in their user data.
    m_analyticsTracker->SetIDFA_GAID(advertisingId);
    m_amplitude.Initialize(settings(), customUserId);
    m_firebase.Initialize(settings());
    m_facebook.Initialize(settings());
    m_adjust = &Create<AdjustAdapter>("Adjust");
    m_adjust->Initialize(settings(), {this, &AnalyticsModule::UpdateAttribution});

    // Needs the adapters above: the session's opening events may go straight out to them, and
    // OnEvenTracked holds everything back while m_adjust is unset.
    m_analyticsTracker->StartSession();
    // Set before the trackers are initialised, so that they can already call GetAllUserData from
    // their Initialize.
    m_isInitialized = true;
    for (auto& tracker : m_trackers) tracker->Initialize();
    // With attribution from an earlier run, the events left in the queue start going out now.
    // Otherwise they wait for UpdateAttribution.
    enabled(m_attribution.hasBeenReceived());
    Application::paused.Add(PausePlace::analyticsModule, this, &AnalyticsModule::OnPaused);
    Application::resumed.Add(-PausePlace::analyticsModule, this, &AnalyticsModule::OnResumed);
    Application::quitting.Add(PausePlace::analyticsModule, this, &AnalyticsModule::OnApplicationQuit);
}

void AnalyticsModule::OnDestroy() {
    // The trackers come from the settings asset and not from this component, so they are told to
    // drop what they hold of this run.
    for (auto& tracker : m_trackers) tracker->Forget();
}

// What is known of the player

const AttributionData* AnalyticsModule::attribution() {
    return m_instance && m_instance->m_attribution.hasBeenReceived() ? &m_instance->m_attribution : nullptr;
}

void AnalyticsModule::UpdateAttribution(const AttributionData& attribution) {
    AnalyticsDebug::LogLong("{0}: {1}", "UpdateAttribution", attribution.ToString());
    // Stored first, so that the events raised on the next line already count as having
    // attribution: they go straight out if the queue is empty and join its end if not. Listeners
    // of attributionReceived, called last, find attribution() filled.
    m_attribution = attribution;
    m_analyticsTracker->OnAttributionDataReceived();
    enabled(true);
    attributionReceived();
}

ValueMap AnalyticsModule::GetAllUserData() {
    ValueMap userData;
    if (!isInitialized()) {
        AnalyticsDebug::LogError("Analytics Module needs to be initialized!");
        return userData;
    }
    for (auto& tracker : m_instance->m_trackers) tracker->GetUserData().Populate(userData);
    // Comes after the trackers, so the attribution's values win where a key is the same.
    m_instance->m_attribution.Populate(userData);
    return userData;
}

Value AnalyticsModule::GetUserData(std::string_view key) {
    ValueMap userData = GetAllUserData();
    if (!userData.Has(key)) AnalyticsDebug::Log("Not found value for key: {0}", key);
    return userData[key];
}

// Events

void AnalyticsModule::OnEvenTracked(const TrackedEvent& event) {
    // A session that a killed run has left open doesn't count before the services are set up.
    if (!m_adjust || !m_analyticsTracker->hasOpenSession()) return m_eventsBeforeSession.push_back(event);
    TrackEvent(event);
    // The held events follow the one that found the session open. The exchange empties the list
    // before the loop starts, so an event raised while these are handled can't send them a second
    // time.
    for (TrackedEvent& held : std::exchange(m_eventsBeforeSession, {})) TrackEvent(std::move(held));
}

void AnalyticsModule::TrackEvent(TrackedEvent event) {
    AnalyticsDebug::Log("TrackEvent [{0}]: {1} :: has received attribution data? {2}",
                        EnumName(event.endPoint), event.eventName, m_attribution.hasBeenReceived());
    // The maps are this call's own: a tracker may log an event while it is asked.
    ValueMap userData;
    // Each tracker may first bring its own data up to date, then add to the event, and only then
    // is its user data read. Reading earlier would send values from before this event.
    for (auto& tracker : m_trackers) {
        tracker->OnBeforeTrackEvent(event.eventName);
        tracker->PopulateExtraEventData(event.eventName, event.eventData);
        tracker->GetUserData().Populate(userData);
    }
    // An event goes out directly only if nothing is waiting. With two records still queued, a new
    // one becomes the third, which keeps the order in which they happened.
    if (m_attribution.hasBeenReceived() && m_eventsToTrack.size() == 0)
        return InternalTrackEvent(event, std::move(userData));
    // The user data is stored as it is now, so an event sent much later still describes the player
    // at the time it happened.
    m_eventsToTrack.Enqueue(event, userData);
    m_eventsToTrack.Save();
}

std::string AnalyticsModule::LogDictionary(const ValueMap& map) {
    std::string lines;
    for (auto& [key, value] : map) lines += key + ": " + value.Text() + "\n";
    return lines;
}

void AnalyticsModule::InternalTrackEvent(const TrackedEvent& event, ValueMap userData) {
    AnalyticsDebug::LogLong("InternalTrackEvent [{0}]: {1}\nEventData:\n{2}", EnumName(event.endPoint),
                            event.eventName, LogDictionary(event.eventData));
    switch (event.endPoint) {
        case ETrackingEndpoint::AMPLITUDE:
            // Attribution is added on sending and not on queueing, so events that waited for it
            // carry it too. Only this endpoint receives user data; the other two get the event
            // data alone.
            m_attribution.Populate(userData);
            return m_amplitude.TrackEvent(event.eventName, event.eventData, std::move(userData));
        case ETrackingEndpoint::ADJUST:
            return m_adjust->TrackEvent(event.eventName, event.eventData);
        case ETrackingEndpoint::FIREBASE:
            return m_firebase.TrackEvent(event.eventName, event.eventData);
    }
}

void AnalyticsModule::OnLateFrame() {
    if (m_eventsToTrack.size() > 0) {
        const TrackEventCacheData& record = m_eventsToTrack.Dequeue();
        AnalyticsDebug::Log("Track Pending Event: {0} :: Remaining: {1}", record.eventName,
                            m_eventsToTrack.size());
        InternalTrackEvent(record.event(), record.userData());
        // Rewrites the stored queue without the record just sent, so that the next run's Prepare
        // doesn't load it again.
        m_eventsToTrack.Save();
    }
    // Switches off in the same frame that sends the last record: three waiting events take three
    // frames. TrackEvent needn't switch it on again, since it then sends directly.
    if (m_eventsToTrack.size() == 0) enabled(false);
}

void AnalyticsModule::TrackRevenue(const TrackedRevenue& revenue) {
    AnalyticsDebug::Log("TrackRevenue [{0}]:\nQuantity: {1}\nPrice in USD: {2}", revenue.itemId,
                        revenue.quantity, revenue.priceInUSD);
    // Revenue bypasses the queue and goes out whether or not attribution is known.
    m_amplitude.TrackRevenue(revenue.itemId, revenue.quantity, revenue.priceInUSD);
}

// Leaving and coming back

void AnalyticsModule::OnApplicationPause(bool isPaused) {
    // One tracker with an active interruption token is enough. The session is then neither paused
    // nor resumed, but the trackers still hear of the change.
    bool isControlled =
        std::ranges::any_of(m_trackers, [](auto& tracker) { return tracker->interruptionToken.isActive; });
    AnalyticsDebug::Log("{0}({1}): {2} = {3}", "OnApplicationPause", isPaused, "isControlledInterruption",
                        isControlled);
    // Resuming comes before the trackers are told, so that what they log on return falls into the
    // new session if the pause was too long. On pausing the order is reversed: trackers first,
    // then the pause time, then the upload, which can so include their last events.
    if (!isPaused && !isControlled) m_analyticsTracker->ResumeSession();
    for (auto& tracker : m_trackers) tracker->OnApplicationPause(isPaused);
    if (!isPaused || isControlled) return;
    m_analyticsTracker->PauseSession();
    m_amplitude.UploadEvents();
}

void AnalyticsModule::OnApplicationQuit() {
    m_analyticsTracker->OnApplicationQuit();
    // Uploading comes after the session's end, so that the completion event can go along.
    m_amplitude.UploadEvents();
}

}  // namespace VModules::Analytics
