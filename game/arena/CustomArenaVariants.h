#pragma once

#include <string_view>
#include <vector>

#include "engine/objects/Asset.h"

class CustomArena;

/// The settings "Custom Arena Variants": a template for each arena.
class CustomArenaVariants : public Asset {
public:
    std::vector<Ref<CustomArena>> _arenaList;

    /// The first template whose object is called so, or none.
    CustomArena* Named(std::string_view name) const;

    static void Describe(auto& variants) { variants("_arenaList", &CustomArenaVariants::_arenaList); }
};
