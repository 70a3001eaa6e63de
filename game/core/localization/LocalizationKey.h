#pragma once

#include <string>

/// Names a text of the game, which every language has.
class LocalizationKey {
public:
    LocalizationKey() = default;
    explicit LocalizationKey(std::string key) : m_localizationKey(std::move(key)) {}

    const std::string& GetLocalizationKey() const { return m_localizationKey; }
    bool operator==(const LocalizationKey&) const = default;

    static void Describe(auto& key) { key("m_localizationKey", &LocalizationKey::m_localizationKey); }

private:
    std::string m_localizationKey;
};
