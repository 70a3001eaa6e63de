/*
 * Checks how balance documents are parsed and how their values are reached: by typed rows, by
 * names given as text, and through settings bound to a cell. Parse also makes its document the one
 * that the static look-ups and bound settings read, so the order of Parse calls within a test
 * matters.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "game/configuration/document/ConfigData.h"
#include "game/configuration/document/GameConfigValue.h"
#include "tests/HeardLog.h"

using ConfigLoader::AConfigData;
using ConfigLoader::ConfigData;

TEST(BalanceDocument, TakesWhatItKnowsByItsExactName) {
    // Names differ by case: "ai" and "vip" are passed over while "aI" is read. Unknown entries
    // such as "news" and "mood" do no harm.
    auto document = ConfigData::Parse(R"({
        "variant": "harder", "news": [1],
        "ai": [{ "id": "a" }], "vip": [{ "id": "a" }], "aI": [{ "id": "a", "grenadeSpread": 4, "mood": "bad" }],
        "ads": [{ "id": "a", "dailyGiftDelay": { "secondsValue": 90 } }, { "id": "b" }],
        "rewards": [{ "id": "x", "goldMin": 1 }, { "id": "x", "goldMin": 2 }], "offers": [] })");
    EXPECT_EQ(document->variant, "harder");
    EXPECT_FALSE(document->VIP());
    EXPECT_EQ(document->AI()->grenadeSpread, 4);
    EXPECT_EQ(document->Ads()->dailyGiftDelay, 90);
    // Without an id the first row is given, here "a" and not "b".
    EXPECT_EQ(document->Ads()->id, "a");
    EXPECT_EQ(document->GetRewards("x")->goldMin, 2) << "the last of equal ids counts";
    EXPECT_FALSE(document->GetRewards("X"));
    EXPECT_FALSE(document->GetOffers("x"));
    EXPECT_FALSE(document->Offers());
}

TEST(BalanceDocument, RefusesValuesOfAnotherKind) {
    // In turn: no JSON at all, a list as the whole document, a duration as text, a number as text,
    // and a section that is no list.
    for (const char* text : {"", "[]", R"({ "ads": [{ "dailyGiftDelay": "2 hours" }] })",
                             R"({ "rewards": [{ "goldMin": "7" }] })", R"({ "rewards": { "id": "x" } })"})
        EXPECT_ANY_THROW(ConfigData::Parse(text)) << text;
}

TEST(BalanceDocument, GivesSingleValuesByName) {
    ConfigData::Parse(R"({ "settings": [{ "id": "s", "initialGold": 500, "startingCars": ["a", "b"] }] })");
    int gold = 7;
    EXPECT_TRUE(AConfigData::TryGetValue("Settings", "s", "initialGold", gold));
    EXPECT_EQ(gold, 500);
    std::vector<std::string> cars;
    EXPECT_TRUE(AConfigData::TryGetValue("Settings.s.startingCars", cars));
    EXPECT_EQ(cars.size(), 2u);

    struct {
        const char* section;
        const char* id;
        const char* field;
        // How many lines the failed look-up logs; a section in the wrong case fails silently.
        size_t errors;
    } wrong[] = {{"Settings", "s", "initialGems2", 1},
                 {"Settings", "S", "initialGold", 1},
                 {"settings", "s", "initialGold", 0},
                 {"VIP", "s", "storeId1", 1},
                 {"Settings", "s", "id", 1}};
    for (auto& one : wrong) {
        HeardLog log;
        // Set to something other than 0 to show that a failed look-up overwrites the result with
        // 0.
        gold = 1;
        EXPECT_FALSE(AConfigData::TryGetValue(one.section, one.id, one.field, gold)) << one.field;
        EXPECT_EQ(gold, 0);
        EXPECT_EQ(log.lines.size(), one.errors) << one.section << one.id << one.field;
    }
    HeardLog log;
    // The field holds an int, and it is refused rather than converted to a float.
    float other = 0;
    EXPECT_FALSE(AConfigData::TryGetValue("Settings", "s", "initialGold", other)) << "a whole number";
    EXPECT_EQ(log.lines.size(), 1u);
}

TEST(BalanceDocument, BindsCellsToSettings) {
    VModules::GameConfiguration::GameConfigInt gold;
    Reader reader(Reader::Manner::Strict, "test");
    TypeOf<decltype(gold)>().Read(&gold, Json::parse(R"({ "m_defaultValue": 3, "m_isDynamicValid": true,
        "m_tab": "Settings", "m_id": "s", "m_field": "initialGold" })"),
                                  reader);
    // Puts an empty document in place of the one from an earlier test, so that the cell is missing
    // and the default 3 is used.
    ConfigData::Parse("{}");
    {
        HeardLog log;
        EXPECT_EQ(gold.value(), 3);
    }
    ConfigData::Parse(R"({ "settings": [{ "id": "s", "initialGold": 500 }] })");
    EXPECT_EQ(gold.value(), 500);
    ConfigData::Parse(R"({ "settings": [{ "id": "s", "initialGold": 900 }] })");
    // A value once found is kept: 500 stays although the document now says 900. The default was
    // not kept in this way, or 500 would never have appeared.
    EXPECT_EQ(gold.value(), 500);
}
