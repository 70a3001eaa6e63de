/*
 * Holds the stored record of an installation: when it happened, on what device, and how much the
 * game has been used since. InitializeUserData fills in the parts fixed at installation, and
 * AnalyticsModuleTracker then updates the session counts and times. Populate turns the record into
 * the user properties that go out with events, while IsValid rejects a record with missing or
 * impossible values.
 */
#include "game/services/analytics/module/AnalyticsUserData.h"

#include <chrono>

#include "engine/base/Blank.h"
#include "engine/device/DeviceFacts.h"
#include "game/core/Device.h"
#include "game/core/tracking/ModuleLog.h"
#include "game/services/analytics/module/AnalyticsModule.h"

namespace VModules::Analytics {

void AnalyticsUserData::Describe(auto& data) {
    using Own = AnalyticsUserData;
    // Adds the base class's own fields to the description; without this call they would be absent
    // from it.
    AUserData::Describe(data);
    data("appName", &Own::appName);
    data("deviceId", &Own::deviceId);
    data("deviceType", &Own::deviceType);
    data("idfa_gaid", &Own::idfa_gaid);
    data("cohortDateTime", &Own::cohortDateTime);
    data("cohortDay", &Own::cohortDay);
    data("cohortDayNumber", &Own::cohortDayNumber);
    data("cohortYearNumber", &Own::cohortYearNumber);
    data("cohortWeekday", &Own::cohortWeekday);
    data("cohortWeekNumber", &Own::cohortWeekNumber);
    data("startVersion", &Own::startVersion);
    data("appVersion", &Own::appVersion);
    data("sessionCount", &Own::sessionCount);
    data("sessionDuringDayCount", &Own::sessionDuringDayCount);
    data("daysAfterInstall", &Own::daysAfterInstall);
    data("activeDaysAfterInstall", &Own::activeDaysAfterInstall);
    data("timeSpentInGame", &Own::timeSpentInGame);
    data("lastSeen", &Own::lastSeen);
    data("isNewUser", &Own::isNewUser);
    data("lastSessionDateTime", &Own::lastSessionDateTime);
    data("pauseSessionDateTime", &Own::pauseSessionDateTime);
    data("hasOpenSession", &Own::hasOpenSession);
}

const ValueType& AnalyticsUserData::ownType() const {
    // Names this class itself, so that code holding only an AUserData can reach the fields
    // described above.
    return TypeOf<AnalyticsUserData>();
}

using namespace std::chrono;

// Gives 1 January of the day's own year, the zero point for both the day number and the week
// number.
static sys_days NewYearOf(sys_days day) {
    return year_month_day(day).year() / January / 1;
}

int AnalyticsUserData::GetWeekdayNumber(sys_days day) {
    // The ISO encoding runs from Monday = 1 to Sunday = 7. GetWeekNumber depends on Sunday being 7
    // and not 0.
    return static_cast<int>(weekday(day).iso_encoding());
}

/// The first week ends with the year's first Sunday, however short that makes it.
int AnalyticsUserData::GetWeekNumber(sys_days day) {
    // Adds the days since New Year to the weekdays that were already past when the year began. In
    // a year that opens on a Wednesday (3), Sunday 5 January gives (4 + 3 - 1) / 7 + 1 = 1 and
    // Monday 6 January gives 7 / 7 + 1 = 2. The highest result is 54, on the last day of a leap
    // year that opens on a Sunday.
    return (static_cast<int>((day - NewYearOf(day)).count()) + GetWeekdayNumber(NewYearOf(day)) - 1) / 7 + 1;
}

const char* AnalyticsUserData::GetDeviceType() {
    // A diagonal of exactly 7 inches still counts as a phone.
    return Device::DeviceDiagonalSizeInInches() > 7 ? "tab" : "phone";
}

void AnalyticsUserData::InitializeUserData() {
    // Rounds the UTC time down to midnight, so the cohort day may differ from the player's local
    // date.
    sys_days today(floor<days>(milliseconds(Clock::UtcMilliseconds())));
    year_month_day date = today;
    // Both times start out equal, so a first session on the same UTC day doesn't count as a new
    // active day: activeDaysAfterInstall stays 0 and the session is the day's first.
    lastSessionDateTime = cohortDateTime = PackedTime::Now();
    cohortYearNumber = static_cast<int>(date.year());
    // Padded with zeros, so that the text sorts by date: 5 March 2030 gives 2030-03-05.
    cohortDay = Format("{0:D4}-{1:D2}-{2:D2}", cohortYearNumber, static_cast<unsigned>(date.month()),
                       static_cast<unsigned>(date.day()));
    // Counts from 1, so that 1 January is day 1 and the unset value 0 fails in IsValid.
    cohortDayNumber = static_cast<int>((today - NewYearOf(today)).count()) + 1;
    cohortWeekday = GetWeekdayNumber(today);
    cohortWeekNumber = GetWeekNumber(today);
    appName = GAME_TITLE;
    // startVersion keeps the version first installed, while StartSession renews appVersion.
    startVersion = appVersion = DeviceFacts::Own().version;
    deviceId = DeviceFacts::Own().id;
    deviceType = GetDeviceType();
    // Stays set until the first StartSession reports the new player and clears it.
    isNewUser = true;
}

bool AnalyticsUserData::IsValid() const {
    // The whole table, texts included, is built on each call, before any condition is looked at.
    const std::pair<bool, std::string> faults[] = {
        {IsBlank(appName), "appName is invalid"},
        {IsBlank(deviceId), "deviceId is invalid"},
        {IsBlank(cohortDay), "cohortDay is invalid"},
        {IsBlank(startVersion), "startVersion is invalid"},
        {cohortDayNumber <= 0, "cohortDayNumber is invalid"},
        {cohortYearNumber <= 0, "cohortYearNumber is invalid"},
        {IsBlank(appVersion), "appVersion is invalid"},
        {IsBlank(deviceType), "deviceType is invalid"},
        {sessionCount < 0, Format("session is invalid :: {0}", sessionCount)},
        {timeSpentInGame < 0, Format("timeSpentInGame is invalid :: {0}", timeSpentInGame)},
        {lastSeen < 0, Format("lastSeen is invalid :: {0}", lastSeen)},
    };
    // Stops at the first fault in the table's order, so a record with several faults logs only one
    // of them.
    for (auto& [isFaulty, text] : faults) {
        if (!isFaulty) continue;
        AnalyticsDebug::LogError(text);
        return false;
    }
    return true;
}

// Some keys differ from their fields: deviceId goes out as uuid and sessionCount as session. The
// session's start and pause times, its open flag, the new-user flag and the day's session count
// are left out, as they serve only the session logic and its own events.
void AnalyticsUserData::Populate(ValueMap& properties) const {
    properties["app"] = appName;
    properties["uuid"] = deviceId;
    properties["idfa_gaid"] = idfa_gaid;
    properties["cohort_day"] = cohortDay;
    properties["cohort_day_number"] = cohortDayNumber;
    properties["cohort_year_number"] = cohortYearNumber;
    properties["cohort_weekday"] = cohortWeekday;
    properties["cohort_week_number"] = cohortWeekNumber;
    properties["start_version"] = startVersion;
    properties["device_type"] = deviceType;
    properties["app_version"] = appVersion;
    properties["session"] = sessionCount;
    properties["days_after_install"] = daysAfterInstall;
    properties["active_days_after_install"] = activeDaysAfterInstall;
    properties["time_spent_in_game"] = timeSpentInGame;
    properties["last_seen"] = lastSeen;
    // Taken from the running code and not from the record, so an old record reports the current
    // module version.
    properties["analytics_module_version"] = AnalyticsModule::VERSION;
}

std::string AnalyticsUserData::ToString() const {
    // The date-time is printed as its packed number, not as a readable date.
    return Format("[UserData] lastLoginDateTime:{0}\n", lastSessionDateTime) +
           Format(
               "appName:{0} | deviceId:{1} | cohortDay:{2} | cohortDayNumber:{3} | cohortYearNumber:{4} | "
               "startVersion:{5}\n",
               appName, deviceId, cohortDay, cohortDayNumber, cohortYearNumber, startVersion) +
           Format(
               "appVersion:{0} | deviceType:{1} | session:{2} | daysAfterInstall:{3} | timeSpentInGame:{4}\n\n",
               appVersion, deviceType, sessionCount, activeDaysAfterInstall, timeSpentInGame) +
           ToJson();
}

}  // namespace VModules::Analytics
