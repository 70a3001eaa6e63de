/*
 * Stands in for a notification service by noting each call and answering from static switches.
 * Scheduled notifications gather as JSON text in memory, and the whole list is written out after
 * each addition. Cancelling clears the text and deletes the file together, so that the next
 * addition doesn't bring cancelled entries back.
 */
#include "standins/reminders/LocalNotifications.h"

#include "engine/base/JsonText.h"
#include "engine/files/DataFolder.h"
#include "engine/objects/EnumNames.h"
#include "engine/objects/Known.h"
#include "engine/time/LocalTime.h"

static const Known<LocalNotifications> known("LocalNotifications");

LocalNotifications::Switches LocalNotifications::switches;

void LocalNotifications::SetMode(Mode mode) {
    Note("SetMode", {{"mode", EnumName(mode)}});
}

void LocalNotifications::Initialize(const std::vector<Channel>& channels) {
    ValueMap arguments;
    for (const Channel& channel : channels) arguments[channel.id] = channel.name + ": " + channel.description;
    Note("Initialize", arguments);
}

std::optional<NotificationService::Notification> LocalNotifications::CreateNotification() {
    Note("CreateNotification");
    // An empty optional plays a service that can't make a notification; otherwise the caller gets
    // a blank one to fill in and hand to Schedule.
    return switches.createsNone ? std::nullopt : std::optional(Notification());
}

void LocalNotifications::Schedule(const Notification& notification) {
    ValueMap fields = {{"title", notification.title},
                       {"body", notification.body},
                       {"smallIcon", notification.smallIcon},
                       {"largeIcon", notification.largeIcon},
                       {"group", notification.group},
                       {"deliveryTime", LocalTime::Text(notification.deliveryTime)},
                       {"data", notification.data}};
    Note("Schedule", fields);
    // The separator goes before an element unless it is the first, so the text stays a valid list
    // body without a trailing comma.
    m_planned += (m_planned.empty() ? "" : ",\n") + JsonText(fields);
    // The file is never read back: m_planned starts empty in a new object, so its first Schedule
    // writes a list of one.
    DataFolder::Write(file, "[\n" + m_planned + "\n]\n");
}

void LocalNotifications::CancelAllScheduled() {
    Note("CancelAllScheduled");
    m_planned.clear();
    DataFolder::Delete(file);
}

std::optional<bool> LocalNotifications::AreEnabled() {
    Note("AreEnabled");
    return switches.areEnabled;
}

std::optional<std::string> LocalNotifications::LastData() {
    Note("LastData");
    return switches.openedWith;
}
