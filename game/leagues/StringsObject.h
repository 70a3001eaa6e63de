#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Asset.h"

/// The settings "Nicknames": names for opponents whom nobody else has named.
class StringsObject : public Asset {
public:
    /// Any entry but `except`, each as likely as the others. "" when there is none.
    std::string GetRandomString(std::string_view except = {}) const;
    const std::vector<std::string>& nicknames() const { return m_nicknames; }

    static void Describe(auto& strings) { strings("m_nicknames", &StringsObject::m_nicknames); }

private:
    std::vector<std::string> m_nicknames;
};
