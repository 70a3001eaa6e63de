/*
 * Holds the rows that set up competitive play: leagues with their groups and rewards, rooms with
 * their entry conditions, bots that score in a league, and the timing common to leagues. The
 * structs only store data; each Describe first passes on the base's fields and then pairs every
 * field's document name with its member pointer, for a visitor to use. Rows refer to each other by
 * text or by position, not by pointer, so ids and the order of rows have to agree across the
 * sections.
 */
#pragma once

#include <string>
#include <vector>

#include "game/configuration/document/ABaseConfigClass.h"
#include "game/configuration/document/Duration.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// A league, from the lowest to the highest.
struct CompetitiveLeagues : ConfigRow<CompetitiveLeagues> {
    // A number here, while CompetitiveRooms keeps its analyticsId as text, so the two cannot be
    // handled alike.
    float analyticsId = 0;
    std::string nameId;  // text key, in whose text {0} is the index
    std::string index;
    std::string style;
    int bucketSize = 0;  // players in one group
    int promotionCount = 0;
    int demotionCount = 0;
    std::vector<std::string> rewards;  // best places first
    // Runs beside rewards, one limit for each entry, and has to rise. With limits 1, 3 and 10 the
    // first reward goes to place 1, the second to places 2 and 3, the third to places 4 to 10, and
    // place 11 gets nothing.
    std::vector<int> rewardLimits;     // the last place, from 1, that gets each
    // A share, not a percentage: 0.25 turns 100 into 125, and 0 adds nothing.
    float extraGachaRewardBonus = 0;   // share on top of what boxes hold
    int initialBotCount = 0;
    // Plain text, unlike the Duration in CompetitiveLeaguesCommonSettings, so whoever uses it has
    // to turn it into a time first.
    std::string delayBeforeFillWithBots;

    // A new field needs a line here as well; without it the visitor does not learn of the field.
    // The quoted name is what links it to the document, so renaming the member alone is harmless,
    // but changing the text breaks the link.
    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("analyticsId", &CompetitiveLeagues::analyticsId);
        row("nameId", &CompetitiveLeagues::nameId);
        row("index", &CompetitiveLeagues::index);
        row("style", &CompetitiveLeagues::style);
        row("bucketSize", &CompetitiveLeagues::bucketSize);
        row("promotionCount", &CompetitiveLeagues::promotionCount);
        row("demotionCount", &CompetitiveLeagues::demotionCount);
        row("rewards", &CompetitiveLeagues::rewards);
        row("rewardLimits", &CompetitiveLeagues::rewardLimits);
        row("extraGachaRewardBonus", &CompetitiveLeagues::extraGachaRewardBonus);
        row("initialBotCount", &CompetitiveLeagues::initialBotCount);
        row("delayBeforeFillWithBots", &CompetitiveLeagues::delayBeforeFillWithBots);
    }
};

/// A place where competitive fights are held, in the order of unlocking.
struct CompetitiveRooms : ConfigRow<CompetitiveRooms> {
    // To keep the numbers free of gaps, a new room takes the next one, and taking out a middle
    // room means renumbering those after it.
    int roomId = 0;  // from 1, without gaps
    std::string analyticsId;
    std::string name;  // text key
    std::string description;
    int unlockReputation = 0;
    // The position picks the rarity: Common, Rare, Epic, Legendary. Weights count against their
    // sum and need not make 100; with 6, 3, 1 and 0, Rare comes up 3 times in 10 and Legendary not
    // at all.
    std::vector<int> raritiesChances;  // weights from Common to Legendary of the opponent's machine
    std::vector<std::string> arenas;
    std::string background;
    std::string entryFee;  // rewards
    std::string winReward;
    std::string loseReward;

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("roomId", &CompetitiveRooms::roomId);
        row("analyticsId", &CompetitiveRooms::analyticsId);
        row("name", &CompetitiveRooms::name);
        row("description", &CompetitiveRooms::description);
        row("unlockReputation", &CompetitiveRooms::unlockReputation);
        row("raritiesChances", &CompetitiveRooms::raritiesChances);
        row("arenas", &CompetitiveRooms::arenas);
        row("background", &CompetitiveRooms::background);
        row("entryFee", &CompetitiveRooms::entryFee);
        row("winReward", &CompetitiveRooms::winReward);
        row("loseReward", &CompetitiveRooms::loseReward);
    }
};

/// A bot in a league.
struct CompetitiveLeaguesBots : ConfigRow<CompetitiveLeaguesBots> {
    std::string botId;
    // Bot and league are named separately from the row's own id, so one bot can have rows in
    // several leagues, each with its own weight and scores.
    std::string leagueId;
    int weight = 0;
    int scoreBase = 0;
    // Multiplier, rate and chance belong together, one set for each of the three periods whose
    // lengths stand in CompetitiveLeaguesCommonSettings. The rate is text, while the other two are
    // numbers.
    int firstPeriodScoreMultiplier = 0;
    std::string firstPeriodScoreRate;
    float firstPeriodScoreChance = 0;
    int secondPeriodScoreMultiplier = 0;
    std::string secondPeriodScoreRate;
    float secondPeriodScoreChance = 0;
    int thirdPeriodScoreMultiplier = 0;
    std::string thirdPeriodScoreRate;
    float thirdPeriodScoreChance = 0;

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("botId", &CompetitiveLeaguesBots::botId);
        row("leagueId", &CompetitiveLeaguesBots::leagueId);
        row("weight", &CompetitiveLeaguesBots::weight);
        row("scoreBase", &CompetitiveLeaguesBots::scoreBase);
        row("firstPeriodScoreMultiplier", &CompetitiveLeaguesBots::firstPeriodScoreMultiplier);
        row("firstPeriodScoreRate", &CompetitiveLeaguesBots::firstPeriodScoreRate);
        row("firstPeriodScoreChance", &CompetitiveLeaguesBots::firstPeriodScoreChance);
        row("secondPeriodScoreMultiplier", &CompetitiveLeaguesBots::secondPeriodScoreMultiplier);
        row("secondPeriodScoreRate", &CompetitiveLeaguesBots::secondPeriodScoreRate);
        row("secondPeriodScoreChance", &CompetitiveLeaguesBots::secondPeriodScoreChance);
        row("thirdPeriodScoreMultiplier", &CompetitiveLeaguesBots::thirdPeriodScoreMultiplier);
        row("thirdPeriodScoreRate", &CompetitiveLeaguesBots::thirdPeriodScoreRate);
        row("thirdPeriodScoreChance", &CompetitiveLeaguesBots::thirdPeriodScoreChance);
    }
};

/// How long leagues run.
struct CompetitiveLeaguesCommonSettings : ConfigRow<CompetitiveLeaguesCommonSettings> {
    Duration duration;
    // The three lengths match the first, second and third sets of score fields in
    // CompetitiveLeaguesBots; another period would need fields in both structs.
    float firstPeriodLength = 0;
    float secondPeriodLength = 0;
    float thirdPeriodLength = 0;
    float botIsVipChance = 0;
    float otherPlayerIsVipChance = 0;

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("duration", &CompetitiveLeaguesCommonSettings::duration);
        row("firstPeriodLength", &CompetitiveLeaguesCommonSettings::firstPeriodLength);
        row("secondPeriodLength", &CompetitiveLeaguesCommonSettings::secondPeriodLength);
        row("thirdPeriodLength", &CompetitiveLeaguesCommonSettings::thirdPeriodLength);
        row("botIsVipChance", &CompetitiveLeaguesCommonSettings::botIsVipChance);
        row("otherPlayerIsVipChance", &CompetitiveLeaguesCommonSettings::otherPlayerIsVipChance);
    }
};

}  // namespace VModules::GameConfiguration::ConfigLoader
