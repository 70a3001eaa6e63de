#pragma once

#include <string>
#include <vector>

namespace UiStates {

/// Numbers names from 0, in the order in which they come. The empty name has no number.
class NamesCache {
public:
    /// The number that it has already, or else the next one.
    int AddId(const std::string& name);
    /// -1 for a name without a number.
    int GetId(std::string_view name) const;
    /// "" for a number without a name.
    std::string GetName(int id) const;
    int Count() const { return static_cast<int>(m_names.size()); }

private:
    std::vector<std::string> m_names;
};

}  // namespace UiStates
