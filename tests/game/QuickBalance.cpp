/*
 * Builds a configuration from the shipped one and stores it where the game looks for its kept
 * document. The quick changes go in first and the test's own last, so that the latter win. The
 * destructor takes both the document and the flag back.
 */
#include "tests/game/QuickBalance.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/files/PreferenceStore.h"
#include "game/configuration/Config.h"
#include "game/configuration/loading/PlayableDocument.h"

namespace {

// Where the device keeps what it last got from the configuration service.
const std::string keptDocument = "VORN_CACHED_GAME_CONFIG ";

void Change(Json& document, const Json& changes) {
    for (auto& [section, rows] : changes.items()) {
        // A section given as null is removed; it has no rows, so the loop below does nothing.
        if (rows.is_null()) document.erase(section);
        for (auto& [id, fields] : rows.items()) {
            // Throws if the document has no such section: changes can add rows, but not sections.
            Json& all = document.at(section);
            auto row =
                std::find_if(all.begin(), all.end(), [&id](const Json& one) { return one["id"] == id; });
            if (row == all.end()) row = all.insert(row, Json{{"id", id}});
            // A field that is null is removed from the row, others are set, and those not named
            // stay.
            row->merge_patch(fields);
        }
    }
}

}  // namespace

QuickBalance::QuickBalance(const std::string& changes, bool isQuick) {
    Json document = Json::parse(Config::LoadResourceFile("Configs/GameConfig"));
    if (isQuick) Change(document, Json::parse(Config::LoadResourceFile("Configs/Quick")));
    Change(document, Json::parse(changes));
    PreferenceStore::SetText(keptDocument, document.dump());
    PlayableDocument::isDemanded = false;
}

QuickBalance::~QuickBalance() {
    PreferenceStore::Delete(keptDocument);
    PlayableDocument::isDemanded = true;
}
