#pragma once

#include <map>
#include <string>

#include "engine/objects/Event.h"
#include "game/core/localization/LanguageData.h"
#include "game/core/localization/LocalizationKey.h"

namespace VLocalizationSystem {

/// Chooses the language, remembers it and answers for every key. Texts may be overridden while the game runs.
class LocalizationManager {
public:
    using Texts = std::map<std::string, std::string>;  // by key

    static LocalizationManager& instance();

    using LanguageWasChanged = Event<>;
    /// Also after other texts have come for the current language.
    static LanguageWasChanged OnLanguageWasChanged;

    /// Loads a language and keeps the choice. One without texts leads to the default language and isn't kept.
    void ChangeLocalization(const std::string& languageKey);
    void ChangeLocalization(const SystemLanguage& language) { ChangeLocalization(GetLanguageKey(language)); }
    /// The language chosen last, else the device's or the default one, as the settings say.
    void SetStoredLocalizationLanguage();
    void SetDefaultLanguage();
    /// The default one for a language that the settings don't match.
    std::string GetLanguageKey(const SystemLanguage& language) const;
    bool IsLanguageSupported(const std::string& languageKey) const;
    bool IsLanguageSupported(const SystemLanguage& language) const;
    const std::string& languageKey() const { return m_languageKey; }

    std::string GetLocalizedTextForKey(const std::string& key) const;
    std::string GetLocalizedTextForKey(const LocalizationKey& key) const {
        return GetLocalizedTextForKey(key.GetLocalizationKey());
    }
    std::string GetLocalizedSpriteInfoForKey(const std::string& key) const;
    std::string GetLocalizedSpriteInfoForKey(const LocalizationKey& key) const {
        return GetLocalizedSpriteInfoForKey(key.GetLocalizationKey());
    }

    void AddTranslationOverride(const std::string& language, const std::string& key,
                                const std::string& newTranslation);
    void AddTranslationOverride(const std::string& language, const Texts& overrideData);
    void AddTranslationOverride(const std::map<std::string, Texts>& overrideData);
    void ResetTranslationOverride() { m_translationOverride.clear(); }

private:
    LocalizationManager();

    /// None for a language that the settings don't match.
    const LocalizationSettings::LanguageMatch* MatchOf(const SystemLanguage& language) const;
    bool LoadLanguageData(const std::string& languageKey);

    Ref<LocalizationSettings> m_localizationSettings;
    Ref<LanguageData> m_languageData;
    std::string m_languageKey;
    std::map<std::string, Texts> m_translationOverride;  // by language
};

}  // namespace VLocalizationSystem

using VLocalizationSystem::LocalizationManager;
