#include "game/services/reminders/LocalNotificationsHelper.h"

#include "engine/objects/Known.h"

static const Known<LocalNotificationsHelper> known("LocalNotificationsHelper");
