/*
 * Plans the local notifications that call the player back: a daily one, one for the free box and
 * two for the league. Reschedule wipes everything and plans it anew from the present state of
 * player, box and league. Each of the planners works out its texts and a delay in seconds, and
 * leaves the rest to Schedule, which skips moments already past. InitManager registers the
 * channels that the planners name.
 */
#include "game/services/reminders/LocalNotificationsHelper.h"

#include <cmath>

#include "engine/objects/Known.h"
#include "engine/outside/NotificationService.h"
#include "engine/time/LocalTime.h"
#include "game/configuration/Config.h"
#include "game/core/Amounts.h"
#include "game/core/localization/Localization.h"
#include "game/economy/boxes/GachaBox.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"

static const Known<LocalNotificationsHelper> known("LocalNotificationsHelper");

namespace {

/// Nothing is planned for a moment that has passed.
void Schedule(std::string title, std::string body, double inSeconds, const char* data, const char* channel) {
    if (inSeconds <= 0) return;
    auto notification = NotificationService::Own().CreateNotification();
    // The service may give none, and then there is nothing to plan.
    if (!notification) return;
    notification->title = std::move(title);
    notification->body = std::move(body);
    notification->smallIcon = "skull";
    notification->largeIcon = "app_icon";
    notification->group = channel;
    // Seconds become whole milliseconds: 1.5 adds 1500 to the present local time.
    notification->deliveryTime = LocalTime::Now() + std::llround(inSeconds * 1000);
    notification->data = data;
    NotificationService::Own().Schedule(*notification);
}

}  // namespace

void LocalNotificationsHelper::InitManager() {
    NotificationService::Own().SetMode(NotificationService::Mode::NoQueue);
    // The same constants go to Schedule as channel, so one added there must be registered here
    // too.
    NotificationService::Own().Initialize({{DefaultChannel, "Default", "Default notifications channel"},
                                           {BoxChannel, "Free box", "Notify when free box is ready to open"},
                                           {LeaguesChannel, "Leagues", "Notify about league events"}});
}

void LocalNotificationsHelper::OnEnable() {
    Listen(this, &LocalNotificationsHelper::OnSessionStarted);
    Listen(this, &LocalNotificationsHelper::OnSessionCompleted);
}

bool LocalNotificationsHelper::AreNotificationsEnabled() {
    // An answer the service can't give yet counts as no.
    return Instance() && NotificationService::Own().AreEnabled().value_or(false);
}

std::optional<std::string> LocalNotificationsHelper::GetLastNotificationData() {
    return Instance() ? NotificationService::Own().LastData() : std::nullopt;
}

void LocalNotificationsHelper::CancelAll() {
    // Takes away both those still to come and those already on the screen.
    NotificationService::Own().CancelAllScheduled();
    NotificationService::Own().DismissAllDisplayed();
}

void LocalNotificationsHelper::Reschedule() {
    // First, or every call would add another set beside the old one.
    CancelAll();
    ScheduleDailyNotification();
    ScheduleFreeBox();
    ScheduleLeagueFinishSoonNotificaiton();
    ScheduleLeagueFinishedNotificaiton();
}

void LocalNotificationsHelper::ScheduleDailyNotification() {
    const std::string& name = Player::passport().name;
    // The title greets the player by name, so without one there is no daily notification.
    if (name.empty()) return;
    std::string lockedCar = Player::progress().GetFirstLockedCar();
    // The message names the first car still locked. With all cars unlocked, or no preset for that
    // one, the universal text is used.
    const auto* preset = lockedCar.empty() ? nullptr : Config::Instance()->GetPresetSettings(lockedCar);
    std::string body = preset ? Format(Localization::GetText(LocalizationAlias::PUSH_24H_MESSAGE),
                                       Localization::GetText(LocalizationKey(preset->name)))
                              : Localization::GetText(LocalizationAlias::PUSH_24H_MESSAGE_UNIVERSAL);
    Schedule(Format(Localization::GetText(LocalizationAlias::PUSH_24H_TITLE), name), body, 24 * 3600,
             "Improve your best", DefaultChannel);
}

void LocalNotificationsHelper::ScheduleFreeBox() {
    // A box that can be opened already has no time left, so Schedule drops it.
    if (auto box = GachaManager::GetGachaBox("free_box"))
        Schedule(Localization::GetText(LocalizationAlias::FREE_BOX_NOTIFICATION_TITLE),
                 Localization::GetText(LocalizationAlias::FREE_BOX_NOTIFICATION_DESCRIPTION),
                 box->timeToOpenInSeconds(), "Free box", BoxChannel);
}

void LocalNotificationsHelper::ScheduleLeagueFinishSoonNotificaiton() {
    auto league = CompetitiveLeagueController::currentLeague();
    if (!league) return;
    // In seconds, and used twice: as whole hours in the title and as the lead before the end. With
    // 7200 the title says 2, and a league ending in 10000 seconds is announced in 2800. With only
    // 5000 left the delay is -2200 and nothing is planned.
    float warning = Config::Settings()->leagueFinishWarning;
    Schedule(Format(Localization::GetText(LocalizationAlias::PUSH_LEAGUE_ENDS_SOON_TITLE),
                    Amounts::Round(std::trunc(warning / 3600))),
             Localization::GetText(LocalizationAlias::PUSH_LEAGUE_ENDS_SOON_DESCRIPTION),
             league->timeUntilLeagueEnd() - warning, "League finishing", LeaguesChannel);
}

void LocalNotificationsHelper::ScheduleLeagueFinishedNotificaiton() {
    // Independent of the warning above, so a league too near its end for that one still gets this.
    if (auto league = CompetitiveLeagueController::currentLeague())
        Schedule(Localization::GetText(LocalizationAlias::PUSH_LEAGUE_ENDS_TITLE),
                 Localization::GetText(LocalizationAlias::PUSH_LEAGUE_ENDS_DESCRIPTION),
                 league->timeUntilLeagueEnd(), "League finished", LeaguesChannel);
}
