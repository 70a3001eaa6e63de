#pragma once

#include <string>

#include "game/configuration/document/ConfigData.h"

/// Tells whether a balance document from outside is enough for a fight.
struct PlayableDocument {
    /// What it lacks for that, or "".
    static std::string Lack(const ConfigLoader::ConfigData& document);

    /// Off only where broken rows are handed in on purpose.
    static inline bool isDemanded = true;
};
