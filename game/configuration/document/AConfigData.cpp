/*
 * Passes the exceptions caught by the lookup templates to GameConfigDebug, so that AConfigData.h
 * needn't include it.
 */
#include "game/configuration/document/AConfigData.h"

#include "game/configuration/GameConfigDebug.h"

void VModules::GameConfiguration::ConfigLoader::AConfigData::Report(const std::exception& problem) {
    GameConfigDebug::LogException(problem);
}
