#pragma once

#include "game/configuration/loading/ADataLoader.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// Makes a balance document of a text, wherever that came from.
class JsonDataParser {
public:
    explicit JsonDataParser(Ref<GameConfigurationTracker> tracker) : m_tracker(std::move(tracker)) {}

    /// Tells the tracker the document's variant. None, with an error line, for a text that is no document or
    /// allows no fight.
    ADataLoader::Document ParseAndReport(const std::string& text) const;

private:
    Ref<GameConfigurationTracker> m_tracker;
};

}  // namespace VModules::GameConfiguration::ConfigLoader
