#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/outside/Outside.h"

/// Shows messages on the device at set times, also while the game doesn't run.
class NotificationService : public Outside<NotificationService> {
public:
    /// Without a queue nothing is held back until the game is left.
    enum class Mode { NoQueue, Queue };

    struct Channel {
        std::string id;
        std::string name;
        std::string description;
    };
    struct Notification {
        std::string title;
        std::string body;
        std::string smallIcon;
        std::string largeIcon;
        std::string group;
        int64_t deliveryTime = 0;  ///< local, see LocalTime.h
        std::string data;          ///< comes back when the player opens the game from it
    };

    virtual void SetMode(Mode mode) = 0;
    virtual void Initialize(const std::vector<Channel>& channels) = 0;

    /// One to fill and schedule, or none.
    virtual std::optional<Notification> CreateNotification() = 0;
    virtual void Schedule(const Notification& notification) = 0;
    virtual void CancelAllScheduled() = 0;
    virtual void DismissAllDisplayed() = 0;

    /// None when the platform doesn't tell.
    virtual std::optional<bool> AreEnabled() = 0;
    /// Of the notification that opened the game.
    virtual std::optional<std::string> LastData() = 0;
};
