/*
 * Builds analytics events, routes them and frames them into sessions. LogEvent adds the time and
 * the global properties and hands the event to Route, which caches and sends server events and
 * passes each event to the tracker. The back end gets nothing until the player is logged in and
 * conversion data are saved; until then server events wait in m_cachedEvents, and an answer
 * removes them. Init starts the session and routes what was logged before there was a hub.
 * Pausing, resuming and quitting share m_isSuspended, which keeps a session from being started or
 * ended twice.
 */
#include "game/services/analytics/AnalyticsController.h"

#include <nlohmann/json.hpp>

#include "engine/base/JsonText.h"
#include "engine/base/Log.h"
#include "engine/base/LongLines.h"
#include "engine/device/Application.h"
#include "engine/objects/Known.h"
#include "engine/time/LocalTime.h"
#include "game/network/ServerTime.h"
#include "game/network/requests/ClientMessages.h"
#include "game/network/requests/ServerAuthorization.h"
#include "game/player/Player.h"
#include "game/services/PausePlace.h"
#include "game/services/analytics/AnalyticsTracker.h"
#include "game/services/analytics/GeolocationHelper.h"
#include "game/services/analytics/UtcSeconds.h"
#include "game/services/analytics/module/AnalyticsModule.h"
#include "game/services/reminders/LocalNotificationsHelper.h"

static const Known<AnalyticsController> known("AnalyticsController");

namespace {

const Log::In analytics("analytics");

constexpr int64_t secondsInDay = 24 * 3600;

// Each number belongs to the event at the same place in m_progressionEvents, so both arrays need
// the same length and order.
constexpr int m_progressionTotalFights[] = {60, 125, 250};
constexpr const char* m_progressionEvents[] = {"D3PROGRESSION_TOP_50", "D3PROGRESSION_TOP_20",
                                               "D3PROGRESSION_TOP_5"};

/// Loading a save may unlock machines, long before the player's state can be told.
std::vector<std::pair<AnalyticsEvent, ETrackingEndpoint>> earlyEvents;

void LogWhole(const char* start, const AnalyticsEvent& event) {
    LongLines longLines;
    analytics.Info(R"({0}{{"name":{1},"timestamp":{2},"flags":{3},"parameters":{4},"globalParameters":{5}}})",
                   start, JsonText(Value(event.name)), event.timestamp, event.flags,
                   JsonText(event.parameters()), JsonText(event.globalParameters));
}

// Integers are tested before numbers in general, because is_number also holds for them and they
// would turn into doubles. Arrays and objects become their JSON text.
Value ValueOf(const Json& json) {
    if (json.is_null()) return {};
    if (json.is_boolean()) return json.get<bool>();
    if (json.is_number_integer()) return json.get<int64_t>();
    if (json.is_number()) return json.get<double>();
    return json.is_string() ? json.get<std::string>() : json.dump();
}

}  // namespace

Value AnalyticsEventSent::GetParam(std::string_view key) const {
    const Value* value = event.givenParameters.Find(key);
    return value && (value->Get<std::string>() || value->Get<int32_t>()) ? *value : Value();
}

// Starting

AnalyticsController& AnalyticsController::Instance() {
    if (s_instance) return *s_instance;
    s_instance = &Create<AnalyticsController>("Analytics Controller");
    Scenes::MakePersistent(s_instance->object());
    s_instance->m_tracker = Load<AnalyticsTracker>("Analytics/AnalyticsTracker");
    // The module's first event may ask for the global properties inside this call.
    if (!AnalyticsModule::isInitialized()) AnalyticsModule::Initialize().Forget();
    return *s_instance;
}

void AnalyticsController::Init() {
    // A later Init adds no listeners and reads no cache again; it still clears the session's cars
    // and sends what waits.
    if (!std::exchange(m_isInitialized, true)) {
        Application::paused.Add(PausePlace::analyticsHub, this, &AnalyticsController::OnSessionSuspended);
        Application::resumed.Add(-PausePlace::analyticsHub, this, &AnalyticsController::OnSessionResumed);
        Application::quitting.Add(PausePlace::analyticsHub, this, &AnalyticsController::OnApplicationQuit);
        AnalyticsModule::attributionReceived.Add(this, &AnalyticsController::OnAttributionReceived);
        m_cachedEvents.ReadCachedEventsData();
    }
    m_sessionSingleCars.clear();
    OnSessionResumed();
    GetGlobalProperties();
    // These events were logged without a hub and so without global properties, which they get
    // here. The list is emptied before the loop, so a second Init finds nothing to repeat.
    for (auto& [event, endpoint] : std::exchange(earlyEvents, {})) {
        event.globalParameters = globalProperties;
        Route(event, endpoint);
    }
    if (CanSend()) ResendCachedAnalyticsData();
}

// Events

void AnalyticsController::LogEvent(AnalyticsFlag flags, std::string_view eventName,
                                   const ValueMap& parameters, ETrackingEndpoint endpoint) {
    // Comes before everything else, so an event barred in this country is not marked as a one-time
    // event either.
    if (!GeolocationHelper::EventAvailableInCurrentCountry(eventName)) return;
    AnalyticsEvent event = {.name = std::string(eventName), .flags = flags, .givenParameters = parameters};
    if (s_instance) event.globalParameters = s_instance->GetGlobalProperties();
    if (endpoint == ETrackingEndpoint::ADJUST) event.givenParameters["uuid"] = Player::passport().uuid;
    event.timestamp = ServerTime::GetTimestamp();
    if (flags & AnalyticsFlag::OneTimeEvent) {
        // emplace reports whether the name is new. The mark is saved before the event goes out, so
        // after a restart it still counts as told.
        if (!Player::analytics().one_time_events.emplace(eventName).second) return;
        Player::Save();
    }
    logged(event);
    if (s_instance)
        s_instance->Route(event, endpoint);
    else
        earlyEvents.emplace_back(std::move(event), endpoint);
}

void AnalyticsController::Route(const AnalyticsEvent& event, ETrackingEndpoint endpoint) {
    if (event.flags & AnalyticsFlag::ServerEvent) {
        // Cached before it is sent, so the event survives a request without an answer and is there
        // to be removed when one comes.
        m_cachedEvents.Add(event);
        if (CanSend()) {
            Send(event, false);
            LogWhole("event sent: ", event);
        } else if (!ServerAuthorization::IsLoggedIn()) {
            LogWhole("cached ", event);
        }
    }
    // The services ask for the global properties, too.
    const bool wasRouting = std::exchange(m_isRouting, true);
    m_tracker->LogEvent(event.name, event.parameters(), endpoint);
    // Put back rather than cleared: a service may log an event of its own while it hears this one,
    // and the outer call is then still routing.
    m_isRouting = wasRouting;
}

bool AnalyticsController::CurrentDateIsUnderProgression() {
    // True for less than 345600 seconds after the first session.
    return UtcSeconds() - Player::analytics().first_session_time < 4 * secondsInDay;
}

void AnalyticsController::SendProgressionEventIfNecessary() {
    if (!CurrentDateIsUnderProgression()) return;
    AnalyticsData& data = Player::analytics();
    // With 130 fights and 0 sent, the loop logs the events for 60 and 125 and stops short of 250,
    // leaving progression_event_sent at 125. Exactly 60 fights are not enough; the 61st is.
    for (size_t i = 0; i < std::size(m_progressionEvents); ++i) {
        int fights = m_progressionTotalFights[i];
        if (data.TotalFights() <= fights || data.progression_event_sent >= fights) continue;
        data.progression_event_sent = fights;
        LogEvent(AnalyticsFlag::OneTimeEvent, m_progressionEvents[i]);
    }
}

// The back end

bool AnalyticsController::CanSend() {
    return ServerAuthorization::IsLoggedIn() && !Player::analytics().conversion_data.empty();
}

void AnalyticsController::Send(const AnalyticsEvent& event, bool isOffline) {
    EventManager::Raise(AnalyticsEventSent(event));
    // Only the guid is captured and OnAnalytics is static, so the answer may come when the hub is
    // gone. Without a response the event stays cached for the next resend.
    auto onAnswer = [guid = event.guid](const Server::Response* response) {
        if (response) OnAnalytics(guid);
    };
    ClientMessages::SendAnalyticsEvent(event, onAnswer, isOffline);
}

void AnalyticsController::OnAnalytics(const Guid& answered) {
    if (s_instance) s_instance->m_cachedEvents.Remove(answered);
}

void AnalyticsController::ResendCachedAnalyticsData() {
    for (auto& event : m_cachedEvents.All()) Send(*event, true);
}

void AnalyticsController::OnProfile(const Server::OnProfile&) {
    // TakeConversionData resends the cache itself when it succeeds. The second test covers a
    // player whose data were saved earlier.
    if (!TakeConversionData() && !Player::analytics().conversion_data.empty()) ResendCachedAnalyticsData();
}

// Reached from the attribution event and from the profile, whichever comes first with an
// attribution at hand. Saved data are never replaced.
bool AnalyticsController::TakeConversionData() {
    const AttributionData* attribution = AnalyticsModule::attribution();
    std::string& data = Player::analytics().conversion_data;
    if (!data.empty() || !attribution) return false;
    ValueMap properties;
    attribution->Populate(properties);
    // Has to be stored before SendInstallParams, which parses this text, and before CanSend can
    // allow any sending.
    data = JsonText(properties);
    Player::Save();
    SendInstallParams();
    return true;
}

void AnalyticsController::SendInstallParams() {
    Json json = ParseJson(Player::analytics().conversion_data);
    // Text that is no JSON object sends no parameters, but the event below is still logged and the
    // cache still resent.
    if (json.is_object()) {
        ValueMap parameters;
        for (auto& [key, value] : json.items()) parameters[key] = ValueOf(value);
        ClientMessages::SendAnalyticsInstallParameters(&parameters);
    }
    analytics.Info("Install params sent");
    LogEvent(AnalyticsFlag::OneTimeEvent | AnalyticsFlag::ServerEvent, "INSTALL_PARAMETERS_RECEIVED");
    ResendCachedAnalyticsData();
}

// The session

void AnalyticsController::OnSessionResumed() {
    // Init and the resume event both lead here; the flag lets only the first begin the session.
    if (!m_isSuspended) return;
    AnalyticsData& data = Player::analytics();
    m_sessionStartTime = Clock::UtcMilliseconds();
    int64_t today = LocalTime::Today();
    // The old date is swapped for today's and compared. The first session of a date gives 1, the
    // next on the same date 2.
    data.sessions_during_day =
        std::exchange(data.last_session, today) == today ? data.sessions_during_day + 1 : 1;
    auto push = LocalNotificationsHelper::GetLastNotificationData();
    m_pushEnabled = LocalNotificationsHelper::AreNotificationsEnabled();
    // Runs before the day is worked out, since on a first launch it sets first_session_time, which
    // the next lines subtract.
    if (!m_isSessionRunning) OnSessionStarted();

    // Counts whole 24-hour spans since the first session, not calendar dates. After 90000 seconds
    // it is 1, so the count for that span starts again at 1.
    int64_t day = (UtcSeconds() - data.first_session_time) / secondsInDay;
    data.sessions_during_24h =
        std::exchange(data.last_session_number_since_install, day) == day ? data.sessions_during_24h + 1 : 1;
    LogEvent(AnalyticsFlag::ServerEvent, "LAUNCH_SESSION_STARTED",
             {{"push", push ? Value(*push) : Value()}, {"session_during_day", data.sessions_during_day}});
    m_isSuspended = false;
    EventManager::Raise(SessionStarted());
    Player::Save();
}

void AnalyticsController::OnSessionStarted() {
    m_isSessionRunning = true;
    AnalyticsData& data = Player::analytics();
    Player::progress().m_isNotFirstSession = data.first_session_reported;
    // The first launch is told once for each player, and its time becomes the start for the
    // progression days and the 24-hour spans.
    if (data.first_session_reported) return;
    LogEvent(AnalyticsFlag::ServerEvent, "LAUNCH_FIRST_TIME");
    data.first_session_reported = true;
    data.first_session_time = UtcSeconds();
}

void AnalyticsController::OnSessionSuspended() {
    if (m_isSuspended) return;
    // A clock set back during the session gives 0 instead of a negative time. 65900 milliseconds
    // are told as 65 seconds.
    int64_t milliseconds = std::max<int64_t>(Clock::UtcMilliseconds() - m_sessionStartTime, 0);
    LogEvent(AnalyticsFlag::ServerEvent, "LAUNCH_SESSION_COMPLETED",
             {{"session_time", static_cast<int>(milliseconds / 1000)},
              {"session_during_day", Player::analytics().sessions_during_day}});
    m_isSuspended = true;
    EventManager::Raise(SessionCompleted());
    // Saved last, so that the end of the session logged above is in the saved cache.
    m_cachedEvents.SaveCachedAnalyticsData();
}

void AnalyticsController::OnApplicationQuit() {
    analytics.Info("On App Quit");
    // A fight that was paused has logged its end only now.
    if (m_isSuspended) m_cachedEvents.SaveCachedAnalyticsData();
    // Ends a session that is still running and saves the cache with it. For one already suspended
    // it returns at once, which is why the cache is saved separately above.
    OnSessionSuspended();
}
