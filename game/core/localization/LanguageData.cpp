/*
 * Turns a JSON file of texts into a `LanguageData` and answers lookups by key. The loader fills
 * only the list `localizationItems`; `UpdateLocalizationDict` has to build the dictionary from it
 * before `GetItemByKey` can find a text.
 */
#include "game/core/localization/LanguageData.h"

#include <nlohmann/json.hpp>

#include "engine/base/Log.h"

namespace VLocalizationSystem {

static const KnownAsset<LocalizationSettings> knownSettings("LocalizationSettings");

static const LoadedBy<LanguageData> loader([](const std::string& path) -> Asset* {
    const std::string prefix = "LanguageData_";
    if (!path.starts_with(prefix)) return nullptr;
    const std::string language = path.substr(prefix.size());
    std::string file = "texts/" + language + ".json";
    // A region without texts of its own shares its language's: "en-US" reads "en".
    if (!Content::Exists(file)) file = "texts/" + language.substr(0, language.find('-')) + ".json";
    // The name may come from a player's files, and must not lead to anything but a language.
    if (language.find('/') != language.npos || !Content::Exists(file)) return nullptr;
    auto data = std::make_unique<LanguageData>();
    // Keeps the name as asked for: "en-US" stays "en-US" even when its texts come from en.json.
    data->languageName = language;
    Reader reader(Reader::Manner::Strict, file);
    const Json texts = Content::ReadJson(file);
    for (auto& [key, value] : texts.items()) {
        LocalizationItem& item = data->localizationItems.emplace_back();
        if (value.is_string())
            item.text = value.get<std::string>();
        else
            TypeOf<LocalizationItem>().Read(&item, value, reader);
        // Set after reading, so that the outer JSON name wins over a "key" inside the object.
        item.key = key;
    }
    return data.release();
});

void LanguageData::UpdateLocalizationDict() {
    // Without this, indexing the same data a second time would throw at its first key. Stored
    // placeholders go too.
    m_localizationDict.clear();
    for (const LocalizationItem& item : localizationItems)
        if (!m_localizationDict.emplace(item.key, item).second)
            throw std::invalid_argument(languageName + " has two texts for " + item.key);
}

const LocalizationItem& LanguageData::GetItemByKey(const std::string& key) {
    auto found = m_localizationDict.find(key);
    if (found != m_localizationDict.end()) return found->second;
    Log::Warning("LanguageData don't have key '{0}'", key);
    const std::string wrong = "Wrong Localization";
    // The stored placeholder is found by the next lookup, which therefore doesn't warn again until
    // the dictionary is rebuilt.
    return m_localizationDict[key] = {key, wrong, wrong};
}

}  // namespace VLocalizationSystem
