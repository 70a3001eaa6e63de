/*
 * Holds the current language with its texts and picks both when the manager is first asked for.
 * `LoadLanguageData` does the swap; `ChangeLocalization` and `SetDefaultLanguage` raise
 * `OnLanguageWasChanged` only after it, so that listeners asking for texts get the new ones. A
 * text lookup tries the overrides of the current language first, then the loaded `LanguageData`.
 */
#include "game/core/localization/LocalizationManager.h"

#include <algorithm>

#include "engine/base/Blank.h"
#include "engine/base/Log.h"
#include "engine/device/DeviceFacts.h"
#include "engine/files/PreferenceStore.h"

namespace VLocalizationSystem {

LocalizationManager::LanguageWasChanged LocalizationManager::OnLanguageWasChanged;

namespace {

LocalizationSettings* LoadSettings() {
    if (auto settings = Load<LocalizationSettings>("LocalizationSettings")) return settings;
    Log::Error(
        "Can't find LocalizationSettings - place LocalizationSettings asset to root of Resources folder!");
    // Static, since the manager keeps referring to it. Its built-in values choose "en" and leave
    // the system language aside.
    static LocalizationSettings usual;
    return &usual;
}

}  // namespace

LocalizationManager& LocalizationManager::instance() {
    static LocalizationManager* instance = nullptr;
    if (!instance) {
        // In two steps, since labels ask for it again when it falls back to the default language.
        instance = new LocalizationManager;
        instance->SetStoredLocalizationLanguage();
    }
    return *instance;
}

// The key is read from the settings, so `m_localizationSettings` must stay declared before
// `m_languageKey`: members are initialized in the order of their declaration.
LocalizationManager::LocalizationManager()
    : m_localizationSettings(LoadSettings()), m_languageKey(m_localizationSettings->defaultLanguageKey) {}

// The language

void LocalizationManager::SetStoredLocalizationLanguage() {
    const std::string stored =
        PreferenceStore::GetText(m_localizationSettings->localizationLangPreferenceKey);
    const SystemLanguage system = {DeviceFacts::Own().language};
    if (!IsBlank(stored)) {
        Log::Info("VLocalizationSystem: Trying to load user selected language : {0}", stored);
        // A stored key wins over the other two sources. Nothing is written here, so one without
        // texts stays stored while the default language is used.
        LoadLanguageData(stored);
    } else if (m_localizationSettings->useSystemLanguage) {
        Log::Info("VLocalizationSystem: Trying to load system language : {0}, suitable locale: {1}",
                  system.name, GetLanguageKey(system));
        LoadLanguageData(GetLanguageKey(system));
    } else {
        Log::Info("VLocalizationSystem: Trying to load default language : {0}",
                  m_localizationSettings->defaultLanguageKey);
        LoadLanguageData(m_localizationSettings->defaultLanguageKey);
    }
}

// True only if the requested language itself was loaded. A fallback to the default still gives
// false, which keeps `ChangeLocalization` from storing the failed key.
bool LocalizationManager::LoadLanguageData(const std::string& languageKey) {
    m_languageData = Load<LanguageData>("LanguageData_" + languageKey);
    if (!m_languageData) {
        Log::Error("Can't find LanguageData for lang = {0}", languageKey);
        // Without this comparison, a default language that has no texts would make this method and
        // `SetDefaultLanguage` call each other endlessly.
        if (languageKey != m_localizationSettings->defaultLanguageKey) SetDefaultLanguage();
        return false;
    }
    m_languageKey = languageKey;
    m_languageData->UpdateLocalizationDict();
    return true;
}

void LocalizationManager::SetDefaultLanguage() {
    LoadLanguageData(m_localizationSettings->defaultLanguageKey);
    OnLanguageWasChanged();
}

void LocalizationManager::ChangeLocalization(const std::string& languageKey) {
    // When a language other than the default fails, `SetDefaultLanguage` has already raised the
    // event.
    if (!LoadLanguageData(languageKey)) return;
    PreferenceStore::SetText(m_localizationSettings->localizationLangPreferenceKey, languageKey);
    PreferenceStore::Flush();
    OnLanguageWasChanged();
}

const LocalizationSettings::LanguageMatch* LocalizationManager::MatchOf(
    const SystemLanguage& language) const {
    for (const auto& match : m_localizationSettings->languageMatches)
        if (match.language == language.name) return &match;
    return nullptr;
}

// With the built-in settings, "English" gives "en" by its match and "French" gives "en" as the
// default.
std::string LocalizationManager::GetLanguageKey(const SystemLanguage& language) const {
    const auto* match = MatchOf(language);
    return match ? match->languageKey : m_localizationSettings->defaultLanguageKey;
}

bool LocalizationManager::IsLanguageSupported(const std::string& languageKey) const {
    // Loads the texts without touching the current language. "en-US" counts as supported if there
    // is only en.json.
    return static_cast<bool>(Load<LanguageData>("LanguageData_" + languageKey));
}

// Doesn't fall back as `GetLanguageKey` does: with the built-in settings "French" is not
// supported.
bool LocalizationManager::IsLanguageSupported(const SystemLanguage& language) const {
    const auto* match = MatchOf(language);
    return match && IsLanguageSupported(match->languageKey);
}

// The texts

std::string LocalizationManager::GetLocalizedTextForKey(const std::string& key) const {
    // Overrides go by the exact key: those for "en" are not used while the language is "en-US".
    auto texts = m_translationOverride.find(m_languageKey);
    if (texts != m_translationOverride.end()) {
        auto text = texts->second.find(key);
        if (text != texts->second.end()) return text->second;
    }
    // There is no data when even the default language couldn't be loaded.
    return m_languageData ? m_languageData->GetItemByKey(key).text : "Wrong Localization";
}

std::string LocalizationManager::GetLocalizedSpriteInfoForKey(const std::string& key) const {
    return m_languageData ? m_languageData->GetItemByKey(key).spriteInfo : "Wrong Localization";
}

void LocalizationManager::AddTranslationOverride(const std::string& language, const std::string& key,
                                                 const std::string& newTranslation) {
    AddTranslationOverride(language, Texts{{key, newTranslation}});
}

void LocalizationManager::AddTranslationOverride(const std::string& language, const Texts& overrideData) {
    if (language.empty()) return;
    // Merges into earlier overrides: a key given again takes the new text, the others keep theirs.
    for (auto& [key, text] : overrideData) m_translationOverride[language][key] = text;
    if (language == m_languageKey) OnLanguageWasChanged();
}

void LocalizationManager::AddTranslationOverride(const std::map<std::string, Texts>& overrideData) {
    for (auto& [language, texts] : overrideData) AddTranslationOverride(language, texts);
}

}  // namespace VLocalizationSystem
