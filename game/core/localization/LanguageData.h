#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/Asset.h"

namespace VLocalizationSystem {

/// A language by its English name, as devices tell it.
struct SystemLanguage {
    std::string name;
};

/// How the game's languages are chosen and where their texts come from,
/// content/settings/LocalizationSettings.json.
class LocalizationSettings : public Asset {
public:
    /// Which texts a device with this system language gets.
    struct LanguageMatch {
        std::string languageKey;
        std::string language;

        static void Describe(auto& match) {
            match("languageKey", &LanguageMatch::languageKey);
            match("language", &LanguageMatch::language);
        }
    };

    bool useSystemLanguage = false;
    std::string localizationLangPreferenceKey = "LocalizationLang";
    std::string defaultLanguageKey = "en";
    std::vector<LanguageMatch> languageMatches = {{"en", "English"}};

    // For whoever fetches translations: tables with a column for the key and one for the text
    int CSVKeyIndex = 0;
    int CSVTranslationIndex = 3;
    std::string crowdinFolderPath = "_Core/PluginsSetting/LocalizationSystem/Crowdin";
    std::string generatedFolderPath = "Assets/_Core/PluginsSetting/LocalizationSystem/Generated/";
    std::string crowdinUrl =
        "https://translations.rumblebolt.example/api/project/{0}/download/all.zip?key={1}";
    std::string projectIdentifier;
    std::string APIKey;  // never shipped

    static void Describe(auto& settings) {
        settings("useSystemLanguage", &LocalizationSettings::useSystemLanguage);
        settings("CSVKeyIndex", &LocalizationSettings::CSVKeyIndex);
        settings("CSVTranslationIndex", &LocalizationSettings::CSVTranslationIndex);
        settings("crowdinFolderPath", &LocalizationSettings::crowdinFolderPath);
        settings("generatedFolderPath", &LocalizationSettings::generatedFolderPath);
        settings("localizationLangPreferenceKey", &LocalizationSettings::localizationLangPreferenceKey);
        settings("defaultLanguageKey", &LocalizationSettings::defaultLanguageKey);
        settings("projectIdentifier", &LocalizationSettings::projectIdentifier);
        settings("APIKey", &LocalizationSettings::APIKey);
        settings("crowdinUrl", &LocalizationSettings::crowdinUrl);
        settings("languageMatches", &LocalizationSettings::languageMatches);
    }
};

/// What stands for a key in one language.
struct LocalizationItem {
    std::string key = "NONE";
    std::string text;
    std::string spriteInfo = "empty";  // path of a picture

    static void Describe(auto& item) {
        item("key", &LocalizationItem::key);
        item("text", &LocalizationItem::text);
        item("spriteInfo", &LocalizationItem::spriteInfo);
    }
};

/// The texts of one language: `Load<LanguageData>("LanguageData_en")` reads content/texts/en.json. There
/// stands "KEY": "text", or "KEY": { "text": …, "spriteInfo": … } where a picture belongs to the key.
class LanguageData : public Asset {
public:
    std::string languageName = "en";
    std::vector<LocalizationItem> localizationItems;

    void UpdateLocalizationDict();
    /// A missing key is warned about once and reads "Wrong Localization".
    const LocalizationItem& GetItemByKey(const std::string& key);

private:
    std::map<std::string, LocalizationItem, std::less<>> m_localizationDict;
};

}  // namespace VLocalizationSystem

using VLocalizationSystem::SystemLanguage;
