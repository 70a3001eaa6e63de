/*
 * Opens, pauses, resumes and ends the module's session and reports each start and end as an event.
 * Its state lies in the stored AnalyticsUserData, so a session left open by one run can be ended
 * by the next; only the clock readings taken at the start belong to this run. AnalyticsModule
 * calls StartSession once the services are set up, and OnBeforeTrackEvent ahead of each event it
 * passes on.
 */
#include "game/services/analytics/module/AnalyticsModuleTracker.h"

#include "engine/device/DeviceFacts.h"
#include "game/core/tracking/ModuleLog.h"
#include "game/services/analytics/UtcSeconds.h"
#include "game/services/analytics/module/AnalyticsModule.h"
#include "game/services/analytics/module/AnalyticsModuleSettings.h"

namespace VModules::Analytics {

static const KnownAsset<AnalyticsModuleTracker> known("AnalyticsModuleTracker");

void AnalyticsModuleTracker::StartSession() {
    EndPreviousSessionIfAppropriate(true);
    AnalyticsUserData& data = GetUserData();
    int64_t now = PackedTime::Now();
    // Has to be set before the events below, because AnalyticsModule holds events back while no
    // session is open.
    data.hasOpenSession = true;
    m_timeSinceStartupOnSessionStart = Clock::realTime();
    m_timeSpentInGameOnSessionStart = data.timeSpentInGame;
    data.appVersion = DeviceFacts::Own().version;
    ++data.sessionCount;
    // Compared before lastSessionDateTime is overwritten. The first start on a later day adds an
    // active day and sets the day's count to 1; a second start that day makes it 2.
    bool isNewDay = PackedTime::Day(now) != PackedTime::Day(data.lastSessionDateTime);
    if (isNewDay) ++data.activeDaysAfterInstall;
    data.sessionDuringDayCount = isNewDay ? 1 : data.sessionDuringDayCount + 1;
    // Counts full spans of 24 hours, not calendar days: 80000 seconds after the installation gives
    // 0, even past midnight, and 90000 gives 1.
    data.daysAfterInstall =
        data.cohortDateTime ? static_cast<int>(PackedTime::SecondsBetween(data.cohortDateTime, now) / 86400)
                            : 0;
    data.lastSessionDateTime = now;

    // The exchange clears the flag as it reads it, so this event is sent once per installation
    // record.
    if (std::exchange(data.isNewUser, false)) TrackEvent("LAUNCH_FIRST_TIME");
    // A lastSeen of 0 means no event yet and gives 0, not the seconds since 1970.
    TrackEvent("LAUNCH_SESSION_STARTED",
               {{"session_during_day", data.sessionDuringDayCount},
                {"time_since_last", data.lastSeen > 0 ? UtcSeconds() - data.lastSeen : int64_t{0}}});
    data.Save();
}

void AnalyticsModuleTracker::PauseSession() {
    // Saved at once, since the run may be killed while paused. The next run then takes this time
    // as the session's end.
    GetUserData().pauseSessionDateTime = PackedTime::Now();
    GetUserData().Save();
}

void AnalyticsModuleTracker::ResumeSession() {
    EndPreviousSessionIfAppropriate(false);
    if (!hasOpenSession()) StartSession();
}

void AnalyticsModuleTracker::OnApplicationQuit() {
    AnalyticsDebug::Log("{0} :: {1} = {2}", "OnApplicationQuit", "hasOpenSession", hasOpenSession());
    EndSession(PackedTime::Now());
}

// Ends the session at the moment the pause began, so the time away isn't counted. With a limit of
// 300 seconds, a pause of exactly 300 keeps the session and one of 301 ends it. StartSession
// bypasses the limit, because a session still open at that point can't go on.
void AnalyticsModuleTracker::EndPreviousSessionIfAppropriate(bool bypassesThreshold) {
    if (!hasOpenSession()) return;
    int64_t pause = GetUserData().pauseSessionDateTime;
    if (bypassesThreshold || PackedTime::SecondsBetween(pause, PackedTime::Now()) >
                                 AnalyticsModule::settings().maxSessionPauseTime)
        EndSession(pause);
}

void AnalyticsModuleTracker::EndSession(int64_t end) {
    AnalyticsUserData& data = GetUserData();
    // One that was killed before its first pause has no end but its start.
    double seconds = std::max(PackedTime::SecondsBetween(data.lastSessionDateTime, end), 0.0);
    // Sent while the session still counts as open; after the flag is cleared the event would be
    // held back for the next session.
    TrackEvent("LAUNCH_SESSION_COMPLETED",
               {{"session_time", seconds}, {"session_during_day", data.sessionDuringDayCount}});
    data.hasOpenSession = false;
    data.Save();
}

void AnalyticsModuleTracker::OnBeforeTrackEvent(const std::string& eventName) {
    AnalyticsUserData& data = GetUserData();
    // The time is worked out from the session's start each time, so rounding doesn't add up: 500
    // seconds stored, a start at 20.0 and a clock now at 50.9 give 30 + 500 = 530. For a session
    // left by an earlier run there is no start reading, and the stored time stays.
    if (!data.hasOpenSession)
        AnalyticsDebug::LogError(
            "The event '{0}' happened BEFORE Session Start! Please report this to the Core Team and try to find "
            "reproduction steps.",
            eventName);
    else if (m_timeSinceStartupOnSessionStart)
        data.timeSpentInGame = static_cast<int>(Clock::realTime() - *m_timeSinceStartupOnSessionStart) +
                               m_timeSpentInGameOnSessionStart;
    data.lastSeen = UtcSeconds();
    data.Save();
}

void AnalyticsModuleTracker::OnAttributionDataReceived() {
    TrackEvent("INSTALL_PARAMETERS_RECEIVED");
    // An event goes to a single endpoint, so Adjust needs a call of its own.
    TrackEvent("INSTALL_PARAMETERS_RECEIVED", {}, ETrackingEndpoint::ADJUST);
}

void AnalyticsModuleTracker::Forget() {
    AScriptableTracker::Forget();
    // Until StartSession reads the clock again, an open session counts as an earlier run's and its
    // time isn't advanced.
    m_timeSinceStartupOnSessionStart.reset();
}

}  // namespace VModules::Analytics
