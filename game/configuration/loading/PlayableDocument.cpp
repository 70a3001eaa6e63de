#include "game/configuration/loading/PlayableDocument.h"

#include <algorithm>

#include "game/arena/CustomArenaVariants.h"
#include "game/cars/assembly/CarBodies.h"

std::string PlayableDocument::Lack(const ConfigLoader::ConfigData& document) {
    const std::pair<const char*, size_t> sections[] = {
        {"settings", document.settings.size()},
        {"machinePresets", document.machinePresets.size()},
        {"machinesProgression", document.machinesProgression.size()},
        {"machinesReputationProgression", document.machinesReputationProgression.size()},
        {"playerProgression", document.playerProgression.size()},
        {"competitiveRooms", document.competitiveRooms.size()},
    };
    for (auto& [name, rows] : sections)
        if (rows == 0) return std::string("rows in ") + name;

    auto arenas = Load<CustomArenaVariants>("Custom Arena Variants");
    if (std::ranges::none_of(document.arenas, [&](auto& row) { return arenas->Named(row.prefab); }))
        return "an arena with a known prefab";

    const std::vector<std::string>& starting = document.Settings()->startingCars;
    if (starting.empty()) return "a machine to start with";
    for (const std::string& id : starting) {
        const auto* preset = document.GetMachinePresets(id);
        if (!preset || !Load<CarBodies>("Car Bodies")->GetBody(preset->prefab))
            return "a known prefab for the starting machine " + id;
    }
    return "";
}
