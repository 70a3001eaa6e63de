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

    /// Also after other texts have come for the current language.
    static Event<> OnLanguageWasChanged;

    /// Loads a language and keeps the choice. One without texts leads to the default language and isn't kept.
    void ChangeLocalization(const std::string& languageKey);
    /// For a language by its English name, as devices tell it.
    void ChangeLocalizationTo(const std::string& language) { ChangeLocalization(GetLanguageKey(language)); }
    std::string GetLanguageKey(const std::string& language) const;
    bool IsLanguageSupported(const std::string& languageKey) const;
    const std::string& languageKey() const { return m_languageKey; }

    std::string GetLocalizedTextForKey(const LocalizationKey& key) const;
    std::string GetLocalizedSpriteInfoForKey(const LocalizationKey& key) const;

    void AddTranslationOverride(const std::string& language, const std::string& key, const std::string& text);
    void AddTranslationOverride(const std::string& language, const Texts& overrideData);
    void AddTranslationOverride(const std::map<std::string, Texts>& overrideData);
    void ResetTranslationOverride() { m_translationOverride.clear(); }

private:
    LocalizationManager();

    void SetStoredLocalizationLanguage();
    void SetDefaultLanguage();
    bool LoadLanguageData(const std::string& languageKey);

    Ref<LocalizationSettings> m_localizationSettings;
    Ref<LanguageData> m_languageData;
    std::string m_languageKey;
    std::map<std::string, Texts> m_translationOverride;  // by language
};

}  // namespace VLocalizationSystem

using VLocalizationSystem::LocalizationManager;
