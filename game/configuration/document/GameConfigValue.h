/*
 * Lets a setting carry a fixed default and, when switched on, take its value from a cell of the
 * balance document instead. value() asks the virtual TryGetValue and falls back to the default
 * when that fails. AGameConfigValue answers from the cell named by tab, row id and field, and
 * keeps the first value it finds. Describe hands names and member pointers to a visitor, the
 * base's before the cell's.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Vector.h"
#include "game/configuration/document/AConfigData.h"
#include "game/configuration/document/Duration.h"

namespace VModules::GameConfiguration {

/// A value for settings whose default may be replaced by one that is looked up.
template <class T>
class ADynamicValue {
public:
    virtual ~ADynamicValue() = default;

    // The flag is tested before the lookup, so with it off no document is searched. With a default
    // of 5 and a cell holding 8, the result is 8 with the flag on, and 5 with it off or the cell
    // not found.
    T value() {
        // Plain numbers start uninitialised here, so found may be read only after TryGetValue has
        // returned true.
        T found;
        return m_isDynamicValid && TryGetValue(m_dynamicId, found) ? found : m_defaultValue;
    }
    operator T() { return value(); }

    virtual bool TryGetValue(const std::string& id, T& value) = 0;

    static void Describe(auto& dynamic) {
        dynamic("m_defaultValue", &ADynamicValue::m_defaultValue);
        dynamic("m_dynamicId", &ADynamicValue::m_dynamicId);
        dynamic("m_isDynamicValid", &ADynamicValue::m_isDynamicValid);
        dynamic("m_isDynamic", &ADynamicValue::m_isDynamic);
    }

private:
    T m_defaultValue = T();
    std::string m_dynamicId;
    bool m_isDynamicValid = false;
    bool m_isDynamic = false;  // a note of whoever writes the settings
};

/// A cell of the balance document. Once found it keeps its value, also when another document comes.
template <class T>
class AGameConfigValue : public ADynamicValue<T> {
public:
    bool TryGetValue(const std::string&, T& value) override {
        T found;
        // A miss is not stored, so the next call searches again and a document that comes later
        // can still supply the value. After a hit of 8 the search is skipped, and a later 9 goes
        // unseen.
        if (!m_value && ConfigLoader::AConfigData::TryGetValue(m_tab, m_id, m_field, found)) m_value = found;
        // On a miss the caller gets T(), not the setting's default; value() picks the default
        // because of the false result.
        value = m_value.value_or(T());
        return m_value.has_value();
    }

    static void Describe(auto& cell) {
        ADynamicValue<T>::Describe(cell);
        cell("m_tab", &AGameConfigValue::m_tab);
        cell("m_id", &AGameConfigValue::m_id);
        cell("m_field", &AGameConfigValue::m_field);
    }

private:
    std::string m_tab;    // row class of the section, for example "Settings"
    std::string m_id;     // of the row
    std::string m_field;  // by its name in the document
    std::optional<T> m_value;
};

using GameConfigBool = AGameConfigValue<bool>;
using GameConfigBoolList = AGameConfigValue<std::vector<bool>>;
using GameConfigInt = AGameConfigValue<int>;
using GameConfigIntList = AGameConfigValue<std::vector<int>>;
using GameConfigLong = AGameConfigValue<int64_t>;
using GameConfigLongList = AGameConfigValue<std::vector<int64_t>>;
using GameConfigFloat = AGameConfigValue<float>;
using GameConfigFloatList = AGameConfigValue<std::vector<float>>;
using GameConfigDouble = AGameConfigValue<double>;
using GameConfigDoubleList = AGameConfigValue<std::vector<double>>;
using GameConfigString = AGameConfigValue<std::string>;
using GameConfigStringList = AGameConfigValue<std::vector<std::string>>;
using GameConfigDuration = AGameConfigValue<SpecialTypes::Duration>;
using GameConfigDurationList = AGameConfigValue<std::vector<SpecialTypes::Duration>>;
using GameConfigVector2 = AGameConfigValue<::Vector2>;
using GameConfigVector2List = AGameConfigValue<std::vector<::Vector2>>;
using GameConfigVector3 = AGameConfigValue<::Vector3>;
using GameConfigVector3List = AGameConfigValue<std::vector<::Vector3>>;
using GameConfigVector4 = AGameConfigValue<std::array<float, 4>>;
using GameConfigVector4List = AGameConfigValue<std::vector<std::array<float, 4>>>;

}  // namespace VModules::GameConfiguration
