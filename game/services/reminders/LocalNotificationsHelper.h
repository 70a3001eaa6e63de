#pragma once

#include <optional>
#include <string>

#include "game/core/Service.h"

struct SessionCompleted;
struct SessionStarted;

/// Plans reminders whenever the player leaves, and takes them back when he returns.
class LocalNotificationsHelper : public Service<LocalNotificationsHelper> {
public:
    static constexpr const char* DefaultChannel = "default_channel";
    static constexpr const char* BoxChannel = "box_channel";
    static constexpr const char* LeaguesChannel = "leagues_channel";

    static bool AreNotificationsEnabled();
    /// Of the reminder that opened the game.
    static std::optional<std::string> GetLastNotificationData();

    void CancelAll();
    void Reschedule();

    void OnEnable() override;

protected:
    void OnStart() override { InitManager(); }

private:
    void InitManager();
    void OnSessionStarted(const SessionStarted&) { CancelAll(); }
    void OnSessionCompleted(const SessionCompleted&) { Reschedule(); }

    void ScheduleDailyNotification();
    void ScheduleFreeBox();
    void ScheduleLeagueFinishSoonNotificaiton();
    void ScheduleLeagueFinishedNotificaiton();
};
