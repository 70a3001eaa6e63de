/*
 * Stores player records as JSON text in the preferences and brings them back. Loading reads the
 * text, parses it into the record and lets the record judge itself; if one of these steps fails,
 * the loader starts a fresh record and saves it at once. The key under which a record is saved is
 * a field of the record itself.
 */
#include "game/core/tracking/AUserData.h"

#include "engine/files/PreferenceStore.h"
#include "engine/objects/ValueType.h"
#include "game/core/tracking/ModuleLog.h"
#include "game/core/tracking/RecordText.h"

namespace VModules::Analytics {

void AUserData::Save() const {
    PreferenceStore::SetText(playerPrefsKey, ToJson());
}

std::string AUserData::ToJson() const {
    // `ownType` describes the derived class, so the address must be that of the whole object, not
    // of its AUserData part. The cast to void gives just that.
    return RecordText::Write(dynamic_cast<const void*>(this), ownType());
}

bool AUserData::FromJson(const std::string& text) {
    return RecordText::Read(dynamic_cast<void*>(this), ownType(), text);
}

const ValueType& EmptyUserData::ownType() const {
    return TypeOf<EmptyUserData>();
}

// An empty text means a new player and gives no error line. On false the record may be half
// filled; `Load` then drops it and begins with another.
bool UserDataLoader::Read(AUserData& data, const std::string& key) {
    std::string text = PreferenceStore::GetText(key);
    if (text.empty()) return false;
    if (!data.FromJson(text)) {
        AnalyticsDebug::LogError("Old user, but serialization failed!");
        return false;
    }
    if (!data.IsValid()) {
        AnalyticsDebug::LogError("Old user, but data is not valid!\nuserData: {0}", data.ToString());
        return false;
    }
    // A damaged record must not be saved over another preference.
    data.playerPrefsKey = key;
    return true;
}

void UserDataLoader::Begin(AUserData& data, const std::string& key) {
    data.InitializeUserData();
    // `Save` writes under this key, so it must be set first, and after `InitializeUserData`, which
    // might set fields of its own.
    data.playerPrefsKey = key;
    data.Save();
    AnalyticsDebug::LogLong("Creating new user ({0})\n{1}", key, data.ToString());
}

}  // namespace VModules::Analytics
