/*
 * Keeps one table by name for each kind of behaviour, which Add fills and Named and Nearest
 * search.
 */
#include "engine/behaviour/KnownBehaviour.h"

#include <map>
#include <string>
#include <vector>

#include "engine/behaviour/BehaviourNode.h"

namespace {

template <class Base>
std::map<std::string, BehaviourClass<Base>, std::less<>>& All() {
    // Made on first use, because static KnownBehaviour objects in other files may call Add before
    // this file's own statics are ready.
    static std::map<std::string, BehaviourClass<Base>, std::less<>> all;
    return all;
}

}  // namespace

template <class Base>
void BehaviourClass<Base>::Add(std::string_view name, BehaviourClass own) {
    All<Base>()[std::string(name)] = std::move(own);
}

template <class Base>
const BehaviourClass<Base>* BehaviourClass<Base>::Named(std::string_view name) {
    auto found = All<Base>().find(name);
    return found == All<Base>().end() ? nullptr : &found->second;
}

template <class Base>
std::string BehaviourClass<Base>::Nearest(std::string_view name) {
    std::vector<std::string> known;
    for (auto& [one, own] : All<Base>()) known.push_back(one);
    return NearestName(name, known);
}

// The members are defined only here, so another kind of Base needs its own line.
template struct BehaviourClass<BehaviourNode>;
template struct BehaviourClass<BehaviourConstraint>;
template struct BehaviourClass<BehaviourService>;
