#pragma once

#include <string>
#include <vector>

#include "engine/base/Log.h"

/// Keeps the warnings and errors of a test from the console, to be compared.
class HeardLog {
public:
    std::vector<std::string> lines;

private:
    Log::Listener m_listener{[this](const Log::Line& line) {
        if (line.level == Log::Level::Information) return false;
        lines.emplace_back(line.text);
        return true;
    }};
};
