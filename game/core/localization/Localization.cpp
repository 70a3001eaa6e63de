/*
 * Gives the game static access to `LocalizationManager`. `SetLanguage` reads the player's
 * preferences in every build, so the player must exist before it runs.
 */
#include "game/core/localization/Localization.h"

#include "engine/base/Log.h"
#include "engine/device/DeviceFacts.h"
#include "game/core/localization/LocalizationManager.h"
#include "game/player/Player.h"

std::string Localization::GetText(const LocalizationKey& key) {
    return LocalizationManager::instance().GetLocalizedTextForKey(key);
}

void Localization::SetLanguage() {
    const std::string& chosen = Player::preferences().debugOverrideForLanguage;
    if (DeviceFacts::Own().isDebugBuild && !chosen.empty()) {
        Log::Info("setting override language {0}", chosen);
        // Takes a key such as "en", not a name such as "English". If its texts load, the choice is
        // also stored.
        return LocalizationManager::instance().ChangeLocalization(chosen);
    }
    const SystemLanguage language = {DeviceFacts::Own().language};
    Log::Info("detecting system language {0}", language.name);
    LocalizationManager::instance().ChangeLocalization(language);
}
