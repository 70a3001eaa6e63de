/*
 * Picks a random nickname from views of the stored names, after dropping every entry equal to
 * `except`, duplicates included.
 */
#include "game/leagues/StringsObject.h"

#include "engine/base/Random.h"

static const KnownAsset<StringsObject> known("StringsObject");

std::string StringsObject::GetRandomString(std::string_view except) const {
    std::vector<std::string_view> others(m_nicknames.begin(), m_nicknames.end());
    std::erase(others, except);
    if (others.empty()) return "";
    return std::string(Random::Game().Among(others));
}
