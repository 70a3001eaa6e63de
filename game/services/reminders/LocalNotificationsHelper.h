#pragma once

#include "game/core/Service.h"

/// Calls the player back when something waits for him.
class LocalNotificationsHelper : public Service<LocalNotificationsHelper> {};
