#pragma once

#include "engine/outside/NotificationService.h"
#include "standins/StandIn.h"

/// Keeps the planned notifications in a file of the data folder. A desktop shows none, so they are not
/// enabled.
class LocalNotifications : public StandIn, public NotificationService {
public:
    static constexpr const char* file = "reminders.json";

    struct Switches {
        std::optional<bool> areEnabled = false;
        bool createsNone = false;
        std::optional<std::string> openedWith;  // a notification's data
    };
    /// For tests. They outlast a run.
    static Switches switches;

    LocalNotifications() : StandIn("notifications") {}

    void SetMode(Mode mode) override;
    void Initialize(const std::vector<Channel>& channels) override;
    std::optional<Notification> CreateNotification() override;
    void Schedule(const Notification& notification) override;
    void CancelAllScheduled() override;
    void DismissAllDisplayed() override { Note("DismissAllDisplayed"); }
    std::optional<bool> AreEnabled() override;
    std::optional<std::string> LastData() override;

private:
    std::string m_planned;  // as the elements of a JSON list
};
