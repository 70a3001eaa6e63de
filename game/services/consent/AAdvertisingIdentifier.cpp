/*
 * Gets the advertising identifier from the preferences if a valid one is kept there, and otherwise
 * from the platform's GetInternal.
 */
#include "game/services/consent/AAdvertisingIdentifier.h"

#include "engine/base/Blank.h"
#include "engine/files/PreferenceStore.h"

namespace VModules::UserConsent {

bool AAdvertisingIdentifier::IsValid(std::string_view identifier) {
    return !IsBlank(identifier) && identifier != INVALID;
}

Task<std::string> AAdvertisingIdentifier::GetAsync() {
    std::string identifier = PreferenceStore::GetText(PLAYER_PREFS_KEY);
    if (IsValid(identifier)) co_return identifier;
    identifier = co_await GetInternal();
    // Stored even if invalid, which does no harm: IsValid rejects it on the next call and the
    // platform is asked again.
    PreferenceStore::SetText(PLAYER_PREFS_KEY, identifier);
    co_return identifier;
}

}  // namespace VModules::UserConsent
