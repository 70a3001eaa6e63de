/*
 * Holds every language against the English texts and pages, then checks how the current language
 * is chosen, how labels follow changes and what is told when something is missing. The tests share
 * one LocalizationManager, whose overrides the fixture takes back after each of them.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <filesystem>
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

/// Every `{0}` and every tag.
std::multiset<std::string> MarksIn(const std::string& text) {
    // A multiset, so a mark that stands twice in English has to stand twice in the translation as
    // well.
    std::multiset<std::string> marks;
    // From "<b>{0}</b>" this takes "<b>", "{0}" and "</b>". A mark that never closes is taken up
    // to the end of the text.
    for (size_t at = text.find_first_of("{<"); at != text.npos; at = text.find_first_of("{<", at + 1))
        marks.insert(text.substr(at, text.find_first_of("}>", at) - at + 1));
    return marks;
}

// The marks may change their order but not their number or wording, as the comparison is between
// sorted sets.
void ExpectTranslation(const std::string& said, const std::string& english) {
    EXPECT_FALSE(said.empty()) << english;
    EXPECT_EQ(MarksIn(said), MarksIn(english)) << said;
    // Goes over whole code points instead of UTF-8 bytes, since a single byte of a Cyrillic letter
    // is no letter. A line break needs no glyph.
    for (char32_t letter : std::filesystem::path(std::u8string(said.begin(), said.end())).u32string())
        EXPECT_TRUE(letter == '\n' || Label::CanDraw(letter)) << "the fonts lack a letter of " << said;
}

class LocalizationTest : public WorldTest {
protected:
    ~LocalizationTest() override { texts.ResetTranslationOverride(); }
    LocalizationManager& texts = LocalizationManager::instance();
};

}  // namespace

TEST_F(LocalizationTest, EveryLanguageSaysEverything) {
    Json english = Content::ReadJson("texts/en.json");
    // What one screen says goes by a key in small letters.
    auto isForAll = [](auto& text) { return !std::ranges::any_of(text.key(), ::islower); };
    auto all = english.items();
    EXPECT_GE(std::count_if(all.begin(), all.end(), isForAll), 345)
        << "a text that others count on is gone from content/texts/; more are welcome";
    for (auto& language : Content::Names("texts")) {
        // A name with a slash lies in a subfolder and is not the file of a language.
        if (language.find('/') != language.npos) continue;
        Json own = Content::ReadJson("texts/" + language + ".json");
        // Equal sizes together with the search for each English key below prove that both files
        // have the same keys, with none to spare.
        EXPECT_EQ(own.size(), english.size()) << language;
        for (auto& [key, text] : english.items()) {
            ASSERT_TRUE(own.contains(key)) << language << " lacks " << key;
            ExpectTranslation(own[key].get<std::string>(), text.get<std::string>());
        }
        // The English pages lie directly in pages/ and are themselves the measure, so there is no
        // pages/en/ to load.
        if (language == "en") continue;
        for (std::string page : {"community", "privacy-policy", "terms-of-use"}) {
            auto translated = Load<TextAsset>("pages/" + language + "/" + page);
            ASSERT_TRUE(translated) << language << " lacks " << page;
            ExpectTranslation(translated->text, Load<TextAsset>("pages/" + page)->text);
        }
    }
}

TEST_F(LocalizationTest, TheSystemsLanguageIsSpoken) {
    for (const char* name : {"German", "Spanish", "French", "Italian", "Portuguese", "Russian", "English"}) {
        texts.ChangeLocalization(SystemLanguage{name});
        // Each language keeps its own English name under the key "ID", which tells which one is
        // loaded.
        EXPECT_EQ(Localization::GetText(LocalizationKey("ID")), name);
    }
    EXPECT_TRUE(texts.IsLanguageSupported("en-US"));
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
    // An inactive label misses the change and keeps its old text; it catches up as soon as it is
    // active again.
    EXPECT_EQ(label.text(), "Go!");
    object.active(true);
    EXPECT_EQ(label.text(), "Now!");
    // An override for a language that is not the current one must leave the label alone.
    texts.AddTranslationOverride("xx", "TAP_TO_FIGHT", "??");
    EXPECT_EQ(label.text(), "Now!");
}

TEST_F(LocalizationTest, WhatIsMissingIsTold) {
    HeardLog log;
    LocalizationKey unknown("NOBODY_KNOWS_THIS");
    // Asked twice, but the log below has one line: a missing key is told the first time only.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Localization::GetText(unknown), "Wrong Localization");
    EXPECT_THAT(log.lines, testing::ElementsAre("LanguageData don't have key 'NOBODY_KNOWS_THIS'"));

    texts.ChangeLocalization("en");
    texts.ChangeLocalization("tlh");
    // A refused language changes neither the current one nor the stored choice.
    EXPECT_EQ(texts.languageKey(), "en");
    EXPECT_EQ(PreferenceStore::GetText("LocalizationLang"), "en");
    EXPECT_EQ(log.lines.back(), "Can't find LanguageData for lang = tlh");
    // An overlong name and the path of some other content must be refused like an unknown
    // language, without an exception.
    for (const std::string& name : {std::string(5000, 'x'), std::string("Configs/GameConfig")}) {
        texts.ChangeLocalization(name);
        EXPECT_EQ(texts.languageKey(), "en");
    }
    EXPECT_EQ(texts.GetLanguageKey(SystemLanguage{"Klingon"}), "en");
}
