/*
 * Checks the messages of ConfigValidator by damaging the game's own document in one place at a
 * time. FaultsWith makes the change, parses the result and returns what the validator logs. The
 * tests thus depend on the shipped rows: their order gives the places, and their ids appear in the
 * expected messages.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "game/configuration/Config.h"
#include "game/configuration/ConfigValidator.h"
#include "tests/HeardLog.h"

namespace {

/// What the validator says of the game's own document after one change.
std::vector<std::string> FaultsWith(const char* place, const char* value) {
    Json json = Json::parse(Config::LoadResourceFile("Configs/GameConfig"));
    // The place is a JSON pointer, with rows counted from 0. A "-" at the end means the place
    // behind the last row, so "/rewards/-" adds a row.
    Json::json_pointer at(place);
    json[at] = Json::parse(value);
    // Goes through text and the usual parser, so the new value must have the kind that its field
    // expects; otherwise Parse throws before anything is validated.
    auto document = ConfigLoader::ConfigData::Parse(json.dump());
    // Begins after parsing, so the lines are those of the validator alone.
    HeardLog log;
    ConfigValidator::Validate(*document);
    return log.lines;
}

}  // namespace

TEST(ConfigValidator, NamesEachFault) {
    struct {
        const char* place;
        // JSON text, so a string carries its own quotes: R"("")" is the empty string, not an empty
        // value.
        const char* value;
        // The whole logged line, compared letter by letter with its spelling and spaces. The
        // figures decide which message comes: 50 + 30 + 15 + 4 is four numbers but only 99, while
        // 50 + 30 + 20 is 100 but only three numbers.
        const char* fault;
    } cases[] = {
        {"/machinePresets/0/mainWeapon", R"("SPOON")", "Part 'SPOON' of Scout_IV doesn't exist"},
        {"/machinePresets/0/secondaryWeapon", R"("")", "Part '' of Scout_IV doesn't exist"},
        {"/machinePresets/0/secondaryWeaponSlot", "4", "secondary weapon slot error at Scout_IV"},
        {"/playerProgression/2/reward", R"("")", "reward of player progression level 3 line 3 is empty"},
        {"/competitiveRooms/1/raritiesChances", "[1, 2]", "rarity chances should contain 4 values"},
        {"/competitiveRooms/1/arenas", "[]", "room 2 has no arenas"},
        {"/competitiveRooms/1/arenas", R"(["moon"])", "arena 'moon' from 'room 2' doesn't exist"},
        {"/competitiveRooms/1/background", R"("")", "background of room 2 is empty"},
        {"/competitiveRooms/1/background", R"("moon")",
         "arena background 'moon' from 'room 2' doesn't exist"},
        {"/competitiveRooms/1/entryFee", R"("soul")", "reward 'soul' of 'room 2' doesn't exist"},
        {"/competitiveLeagues/0/rewards", R"(["bronze_first", "bronze_second"])",
         "league must have 3 rewards at least"},
        {"/competitiveLeagues/0/rewardLimits", "[1, 3]", "reward count should be the same as limit count"},
        {"/storeItems", "[]", "shop items not in the config"},
        {"/storeItems/1/rewardId", R"("")", "store item 'no_ads' doesn't have any reward assigned"},
        {"/storeItems/1/rewardId", R"("soul")", "reward 'soul' of ' store item no_ads' doesn't exist"},
        {"/storeItems/5/inGamePrice", R"("soul")",
         "reward 'soul' of ' store item inGamePrice special_box' doesn't exist"},
        {"/gacha/0/staticRewards", R"(["soul"])", "reward 'soul' of 'free_box gacha' doesn't exist"},
        {"/gacha/0/infoReward", R"("soul")", "reward 'soul' of 'free_box gaha info' doesn't exist"},
        {"/gacha/0/infoRarityChances", "[50, 30, 15, 4]", "rarity chances should sum to a 100"},
        {"/gacha/0/infoRarityChances", "[50, 30, 20]", "rarity chances must have 4 numbers"},
        {"/gacha/0/infoRarityChances", "[]", "gacha free_box has info but no chances for rarities"},
        {"/arenaBackgrounds/0/prefab", R"("")", "background 'city' doesn't have a prefab"},
        {"/arenaBackgrounds/0/backgroundColor", R"("")", "background 'city' doesn't have a background color"},
        {"/offers/0/storeItemId", R"("")", "offer 'starter_pack' has empty store item id"},
        {"/offers/0/titleId", R"("")", "offer 'starter_pack' has empty title id"},
        {"/offers/0/descriptionId", R"("")", "offer 'starter_pack' has empty description id"},
        {"/coppa/0/ageGroups", "[]", "Coppa: empty age list"},
        {"/coppa/0/isChildrenGroup", "[]", "Coppa: empty children age list"},
        {"/coppa/0/isChildrenGroup", "[true]", "Coppa: different size of age and children age lists"},
        {"/specialMovements", "[]", "SpecialMovements: incorrect count of special movements rows"},
        {"/specialMovements/0/stompDamageProgression", "[1]",
         "SpecialMovements: invalid stomp progresion length: 1 instead 25 (as car levels length)"},
        {"/specialMovements/0/dashDamageProgression", "[1]",
         "SpecialMovements: invalid dash progresion length: 1 instead 25 (as car levels length)"},
        {"/ads/0/dailyGiftRewardList/0", R"("soul")", "reward 'soul' of ' daily rewards' doesn't exist"},
        {"/rewards/0/shards", R"(["soul"])", "shardId preset 'soul' from reward 'level_2' doesn't exist"},
        {"/rewards/0/gachas", R"(["soul"])", "gacha 'soul' from 'reward level_2' doesn't exist"},
        {"/rewards/0/cars", R"(["Scout_IV:3", "Hearse:3"])",
         "preset 'Hearse:3' from 'reward level_2' doesn't exist"},
        {"/rewards/0/id", R"("level_02")", "unused rewards:\nlevel_02"},
    };
    for (auto& one : cases)
        EXPECT_THAT(FaultsWith(one.place, one.value), testing::Contains(one.fault)) << one.place;
}

TEST(ConfigValidator, LetsPass) {
    // An empty log also means that the rest of the shipped document is without faults, so a bad
    // row anywhere in it fails here. The ":3" behind the preset's name is accepted.
    EXPECT_THAT(FaultsWith("/rewards/0/cars", R"(["Scout_IV:3"])"), testing::IsEmpty());
    // Nothing refers to this new reward, yet it is not reported as unused, as "level_02" is above.
    EXPECT_THAT(FaultsWith("/rewards/-", R"({ "id": "cheat_gold" })"), testing::IsEmpty());
}
