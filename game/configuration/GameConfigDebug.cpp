/*
 * Writes the balance document's messages to the engine log, prefixing plain lines and errors with
 * a coloured tag and passing an exception's text on alone.
 */
#include "game/configuration/GameConfigDebug.h"

#include "engine/base/Log.h"

static constexpr std::string_view line = "<color=#D9E042>[Game Configuration] </color>{0}";

// The leading :: reaches the engine's Log, which the member function of the same name hides here.
void GameConfigDebug::Log(std::string_view message) {
    ::Log::Info(line, message);
}

void GameConfigDebug::LogError(std::string_view message) {
    ::Log::Error(line, message);
}

void GameConfigDebug::LogException(const std::exception& problem) {
    ::Log::Error(problem.what());
}
