#include <gmock/gmock.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/device/DeviceFacts.h"
#include "engine/files/PreferenceStore.h"
#include "game/core/localization/Localization.h"
#include "game/core/localization/LocalizationManager.h"
#include "game/core/localization/LocalizedValues.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"

namespace {

std::multiset<std::string> PlacesIn(const std::string& text) {
    std::multiset<std::string> places;
    for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1))
        places.insert(text.substr(at, text.find('}', at) - at + 1));
    return places;
}

class LocalizationTest : public WorldTest {
protected:
    ~LocalizationTest() override { texts.ResetTranslationOverride(); }
    LocalizationManager& texts = LocalizationManager::instance();
};

}  // namespace

TEST_F(LocalizationTest, EveryLanguageSaysEverything) {
    Json english = Content::ReadJson("texts/en.json");
    // Their table is complete. What one screen says besides goes by a key in small letters.
    auto isInTable = [](auto& text) { return !std::ranges::any_of(text.key(), ::islower); };
    auto all = english.items();
    EXPECT_EQ(std::count_if(all.begin(), all.end(), isInTable), 345);
    for (auto& language : Content::Names("texts")) {
        if (language.find('/') != language.npos) continue;
        Json own = Content::ReadJson("texts/" + language + ".json");
        EXPECT_EQ(own.size(), english.size()) << language;
        for (auto& [key, text] : english.items()) {
            ASSERT_TRUE(own.contains(key)) << language << " lacks " << key;
            std::string said = own[key].get<std::string>();
            EXPECT_FALSE(said.empty()) << key;
            EXPECT_EQ(PlacesIn(said), PlacesIn(text.get<std::string>())) << language << ": " << key;
        }
    }
}

TEST_F(LocalizationTest, LabelsFollowTheTexts) {
    Object& object = CreateObject("Label");
    object.MakeRect();
    auto& label = object.Add<Label>();
    auto& localized = object.Add<LocalizeGUIText>();
    localized.SetLocalizationKey(LocalizationAlias::TAP_TO_FIGHT);
    EXPECT_EQ(label.text(), Localization::GetText(LocalizationAlias::TAP_TO_FIGHT));

    texts.AddTranslationOverride("en", "TAP_TO_FIGHT", "Go!");
    EXPECT_EQ(label.text(), "Go!");
    object.active(false);
    texts.AddTranslationOverride("en", "TAP_TO_FIGHT", "Now!");
    EXPECT_EQ(label.text(), "Go!");
    object.active(true);
    EXPECT_EQ(label.text(), "Now!");
    texts.AddTranslationOverride("xx", "TAP_TO_FIGHT", "??");
    EXPECT_EQ(label.text(), "Now!");
}

TEST_F(LocalizationTest, WhatIsMissingIsTold) {
    HeardLog log;
    LocalizationKey unknown("NOBODY_KNOWS_THIS");
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Localization::GetText(unknown), "Wrong Localization");
    EXPECT_THAT(log.lines, testing::ElementsAre("LanguageData don't have key 'NOBODY_KNOWS_THIS'"));

    texts.ChangeLocalization("en");
    texts.ChangeLocalization("tlh");
    EXPECT_EQ(texts.languageKey(), "en");
    EXPECT_EQ(PreferenceStore::GetText("LocalizationLang"), "en");
    EXPECT_EQ(log.lines.back(), "Can't find LanguageData for lang = tlh");
    for (const std::string& name : {std::string(5000, 'x'), std::string("Configs/GameConfig")}) {
        texts.ChangeLocalization(name);
        EXPECT_EQ(texts.languageKey(), "en");
    }
    EXPECT_EQ(texts.GetLanguageKey(SystemLanguage{"Klingon"}), "en");
}
