/*
 * Keeps names in a vector whose index is the number. Nothing is removed, so a number once given
 * stays valid.
 */
#include "game/ui/states/NamesCache.h"

#include <algorithm>

namespace UiStates {

int NamesCache::AddId(const std::string& name) {
    // The empty name is not stored, so the search below answers -1.
    if (!name.empty() && GetId(name) < 0) m_names.push_back(name);
    return GetId(name);
}

int NamesCache::GetId(std::string_view name) const {
    auto found = std::ranges::find(m_names, name);
    return found == m_names.end() ? -1 : static_cast<int>(found - m_names.begin());
}

std::string NamesCache::GetName(int id) const {
    return id >= 0 && id < Count() ? m_names[static_cast<size_t>(id)] : "";
}

}  // namespace UiStates
