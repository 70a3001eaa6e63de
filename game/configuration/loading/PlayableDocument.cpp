/*
 * Looks for the first reason why a document is not enough to play with, and returns it as words
 * that fit after "it lacks". Three checks run from cheap to deep: whether needed sections have
 * rows, whether certain numbers lie in range, and whether a new player has an arena, a room and a
 * machine to begin with. The last one also loads assets, to compare prefab names with what the
 * game knows.
 */
#include "game/configuration/loading/PlayableDocument.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "game/arena/CustomArenaVariants.h"
#include "game/cars/assembly/CarBodies.h"

using ConfigLoader::ConfigData;

namespace {

std::string LackingRows(const ConfigData& document) {
    const std::pair<const char*, size_t> sections[] = {
        {"settings", document.settings.size()},
        {"ads", document.ads.size()},
        {"machinePresets", document.machinePresets.size()},
        {"machinesProgression", document.machinesProgression.size()},
        {"machinesReputationProgression", document.machinesReputationProgression.size()},
        {"playerProgression", document.playerProgression.size()},
        {"competitiveRooms", document.competitiveRooms.size()},
    };
    // Names the first empty section, in the order of the table.
    for (auto& [name, rows] : sections)
        if (rows == 0) return std::string("rows in ") + name;
    return "";
}

/// Only a broken document has other numbers. They would freeze the game or leave the player no way on.
std::string LackingSense(const ConfigData& document) {
    std::string lack;
    // Both limits are allowed. The test is a negated "inside", so a NaN, which fails both
    // comparisons, is refused too. Only the first miss is kept: if gravity is 0, the answer speaks
    // of gravity, whatever the later calls find.
    auto expect = [&lack](const auto& rows, auto field, const char* name, double least, double most) {
        for (const auto& row : rows)
            if (!(row.*field >= least && row.*field <= most) && lack.empty())
                lack = Format("a {0} from {1} to {2}", name, least, most);
    };
    constexpr double endless = 1e9;
    using namespace ConfigLoader;
    expect(document.settings, &Settings::gravity, "gravity", -1000, -1);
    expect(document.settings, &Settings::mmTimeoutMin, "mmTimeoutMin", 0, 60);
    expect(document.settings, &Settings::mmTimeoutDelta, "mmTimeoutDelta", 0, 60);
    expect(document.settings, &Settings::initialGold, "initialGold", 0, endless);
    expect(document.settings, &Settings::initialGems, "initialGems", 0, endless);
    expect(document.machinesProgression, &MachinesProgression::gold, "gold", 0, endless);
    expect(document.machinesProgression, &MachinesProgression::tier, "tier", 0, 20);
    expect(document.machinePresets, &MachinePresets::power, "power", 0, endless);
    return lack;
}

std::string LackingStart(const ConfigData& document) {
    auto arenas = Load<CustomArenaVariants>("Custom Arena Variants");
    // One fitting arena is enough; others may name prefabs that this game doesn't know.
    if (std::ranges::none_of(document.arenas,
                             [&](auto& row) { return row.uniqId == row.id && arenas->Named(row.prefab); }))
        return "an arena with a known prefab";
    if (std::ranges::none_of(document.competitiveRooms,
                             [](auto& room) { return room.roomId == 1 && room.unlockReputation <= 0; }))
        return "a first room that is open to everybody";

    // Settings() is dereferenced without a test here, which relies on the checks that come
    // earlier.
    const ConfigLoader::Settings& settings = *document.Settings();
    if (settings.startingCars.empty()) return "a machine to start with";
    for (const std::string& id : settings.startingCars) {
        // The row must carry the very id that was asked for, so a preset with another uniqId
        // counts as missing.
        const auto* preset = document.GetMachinePresets(id);
        if (!preset || preset->uniqId != id || !Load<CarBodies>("Car Bodies")->GetBody(preset->prefab))
            return "a known prefab for the starting machine " + id;
    }
    // One shared id is enough: presetCarIds "a", "b" with startingCars "b" passes. Without a match
    // the search returns the end of presetCarIds.
    if (std::ranges::find_first_of(settings.presetCarIds, settings.startingCars) ==
        settings.presetCarIds.end())
        return "a starting machine in the garage";
    return "";
}

}  // namespace

std::string PlayableDocument::Lack(const ConfigData& document) {
    // The order matters: LackingRows refuses a document without settings rows before LackingStart
    // reads from them.
    for (auto find : {LackingRows, LackingSense, LackingStart})
        if (std::string lack = find(document); !lack.empty()) return lack;
    return "";
}
