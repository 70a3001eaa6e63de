#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "game/configuration/document/ABaseConfigClass.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// A parsed document, whose single values can be asked for by name.
class AConfigData {
public:
    std::string variant;

    virtual ~AConfigData() = default;

    /// A value of the document parsed last: section by its row class, row by its id, field by its name. Only
    /// as exactly the type that the field has; false, with an error line and an empty value, for what isn't
    /// there.
    template <class T>
    static bool TryGetValue(std::string_view section, std::string_view id, std::string_view field, T& value) {
        value = T();
        return m_instance && m_instance->InternalTryGetValue(section, id, field, value);
    }
    /// "Settings.settings.initialGold"
    template <class T>
    static bool TryGetValue(std::string_view path, T& value) {
        value = T();
        size_t first = path.find('.');
        size_t second = first == path.npos ? path.npos : path.find('.', first + 1);
        if (second == path.npos) return false;
        std::string_view field = path.substr(second + 1);
        return TryGetValue(path.substr(0, first), path.substr(first + 1, second - first - 1),
                           field.substr(0, field.find('.')), value);
    }

    template <class T>
    bool InternalTryGetValue(std::string_view section, std::string_view id, std::string_view field,
                             T& value) const {
        value = T();
        if (!HasSection(section)) return false;
        try {
            return Row(section, id).TryGetValue(field, value);
        } catch (const std::exception& problem) {
            Report(problem);
            return false;
        }
    }

protected:
    virtual bool HasSection(std::string_view section) const = 0;
    /// Throws when no row has the id.
    virtual const ABaseConfigClass& Row(std::string_view section, std::string_view id) const = 0;

    static inline std::shared_ptr<const AConfigData> m_instance;

private:
    static void Report(const std::exception& problem);
};

}  // namespace VModules::GameConfiguration::ConfigLoader
