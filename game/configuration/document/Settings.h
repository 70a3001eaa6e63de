#pragma once

#include <string>
#include <vector>

#include "game/configuration/document/ABaseConfigClass.h"
#include "game/configuration/document/Duration.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// What holds for the whole game.
struct Settings : ConfigRow<Settings> {
    std::vector<std::string> presetCarIds;  // all machines on offer, in the garage's order
    std::vector<std::string> startingCars;
    float gravity = 0;  // negative pulls down
    int rateMeFights = 0;
    int feedbackFights = 0;
    float dangerZonePenalty = 0;        // share of full health lost a second
    std::vector<std::string> arenaIds;  // for fights outside the rooms
    float minWallDistance = 0;          // where the death walls stop closing in
    int initialGold = 0;
    int initialGems = 0;
    int commonShardsToGold = 0;  // gold for a shard that nobody needs
    int rareShardsToGold = 0;
    int epicShardsToGold = 0;
    int legendaryShardsToGold = 0;
    int regularKeysCap = 0;
    int regularKeysRegenerationRate = 0;  // seconds for one
    int fastWinBadgeSeconds = 0;
    float carPowerDamageRatio = 0;  // weight of damage in a machine's power
    bool allowPartsRepetitionInHigherTiers = false;
    float mmTimeoutMin = 0;    // seconds of searching for an opponent
    float mmTimeoutDelta = 0;  // at most that much longer
    Duration leagueFinishWarning;
    int matchmakingRepSpread = 0;
    int keysWin = 0;  // keys for the badges
    int keysFlawless = 0;
    int keysQuickWin = 0;
    bool hideRooms = false;  // single fights instead of rooms and leagues
    std::string discordChannel;

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("presetCarIds", &Settings::presetCarIds);
        row("startingCars", &Settings::startingCars);
        row("gravity", &Settings::gravity);
        row("rateMeFights", &Settings::rateMeFights);
        row("feedbackFights", &Settings::feedbackFights);
        row("dangerZonePenalty", &Settings::dangerZonePenalty);
        row("arenaIds", &Settings::arenaIds);
        row("minWallDistance", &Settings::minWallDistance);
        row("initialGold", &Settings::initialGold);
        row("initialGems", &Settings::initialGems);
        row("commonShardsToGold", &Settings::commonShardsToGold);
        row("rareShardsToGold", &Settings::rareShardsToGold);
        row("epicShardsToGold", &Settings::epicShardsToGold);
        row("legendaryShardsToGold", &Settings::legendaryShardsToGold);
        row("regularKeysCap", &Settings::regularKeysCap);
        row("regularKeysRegenerationRate", &Settings::regularKeysRegenerationRate);
        row("fastWinBadgeSeconds", &Settings::fastWinBadgeSeconds);
        row("carPowerDamageRatio", &Settings::carPowerDamageRatio);
        row("allowPartsRepetitionInHigherTiers", &Settings::allowPartsRepetitionInHigherTiers);
        row("mmTimeoutMin", &Settings::mmTimeoutMin);
        row("mmTimeoutDelta", &Settings::mmTimeoutDelta);
        row("leagueFinishWarning", &Settings::leagueFinishWarning);
        row("matchmakingRepSpread", &Settings::matchmakingRepSpread);
        row("keysWin", &Settings::keysWin);
        row("keysFlawless", &Settings::keysFlawless);
        row("keysQuickWin", &Settings::keysQuickWin);
        row("hideRooms", &Settings::hideRooms);
        row("discordChannel", &Settings::discordChannel);
    }
};

}  // namespace VModules::GameConfiguration::ConfigLoader
