/*
 * Holds the table from name to state behaviour class that `KnownStateBehaviour` fills and the
 * lookups read.
 */
#include "engine/animation/StateBehaviour.h"

#include <map>
#include <string>

namespace {

std::map<std::string, StateBehaviours::Class, std::less<>>& All() {
    // Built on first use, so an `Add` during static initialisation finds it ready, whatever the
    // order of the files.
    static std::map<std::string, StateBehaviours::Class, std::less<>> all;
    return all;
}

}  // namespace

void StateBehaviours::Add(std::string_view name, Class own) {
    All()[std::string(name)] = std::move(own);
}

const StateBehaviours::Class* StateBehaviours::Named(std::string_view name) {
    auto found = All().find(name);
    return found == All().end() ? nullptr : &found->second;
}

std::string StateBehaviours::Nearest(std::string_view name) {
    std::vector<std::string> known;
    for (auto& [one, own] : All()) known.push_back(one);
    return NearestName(name, known);
}
