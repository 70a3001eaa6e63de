#pragma once

#include <chrono>

#include "game/core/tracking/AUserData.h"
#include "game/services/analytics/module/PackedTime.h"

namespace VModules::Analytics {

/// When the game came onto this device and how much it has been played since. Days are those of UTC.
class AnalyticsUserData : public AUserData {
public:
    std::string appName;
    std::string deviceId;
    std::string deviceType;
    std::string idfa_gaid;
    int64_t cohortDateTime = 0;  // the installation; packed, as all date-times here
    std::string cohortDay;
    int cohortDayNumber = 0;
    int cohortYearNumber = 0;
    int cohortWeekday = 0;  // Monday is 1
    int cohortWeekNumber = 0;
    std::string startVersion;
    std::string appVersion;
    int sessionCount = 0;
    int sessionDuringDayCount = 0;
    int daysAfterInstall = 0;
    int activeDaysAfterInstall = 0;
    int timeSpentInGame = 0;  // seconds
    int64_t lastSeen = 0;     // the last event, in seconds since 1970
    bool isNewUser = false;
    int64_t lastSessionDateTime = 0;
    int64_t pauseSessionDateTime = 0;
    bool hasOpenSession = false;

    void InitializeUserData() override;
    bool IsValid() const override;
    void Populate(ValueMap& properties) const override;
    std::string ToString() const override;

    static void Describe(auto& data);

protected:
    const ValueType& ownType() const override;

private:
    static int GetWeekdayNumber(std::chrono::sys_days day);
    static int GetWeekNumber(std::chrono::sys_days day);
    static const char* GetDeviceType();
};

}  // namespace VModules::Analytics
