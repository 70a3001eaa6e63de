/*
 * Pairs two labels that are filled together. Both are registered as needed, because `Init` writes
 * to them without a test.
 */
#pragma once

#include <string_view>

#include "engine/objects/Component.h"

class Label;

/// A name and its value.
class StatInfo : public Component {
public:
    void Init(std::string_view statName, std::string_view statValue);

    static void Describe(auto& info) {
        info.Needed("m_statName", &StatInfo::m_statName);
        info.Needed("m_statValue", &StatInfo::m_statValue);
    }

private:
    Ref<Label> m_statName;
    Ref<Label> m_statValue;
};
