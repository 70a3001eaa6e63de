/*
 * Draws one machine per call and moves it from the fresh lists of its group to the used ones, so
 * that later draws from the same dealer prefer others. Given a chance, Pick rolls whether owned or
 * not owned machines come first, tries the other side next and falls back to any machine of the
 * rarity. Without a chance it goes straight to that fallback.
 */
#include "game/garage/cars/ShardDealer.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/objects/EnumNames.h"

namespace Cars {

namespace {

using CarsGroup = CarsManager::CarsGroup;
using Ids = CarsGroup::Ids;

const Log::In chances("GachaChances");

const Ids& Fresh(const CarsGroup& group, bool owned) {
    return owned ? group.availableCars : group.notAvailableCars;
}

const Ids& Used(const CarsGroup& group, bool owned) {
    return owned ? group.usedAvailbleCars : group.usedUnavailableCars;
}

std::optional<std::string> Take(CarsGroup& group, const Ids& from) {
    if (from.empty()) return {};
    // A copy, because the erasing below may change the very list that it was drawn from.
    std::string carId = Random::Game().Among(from);
    chances.Info("resulting shards {0}", carId);
    auto use = [&](Ids& fresh, Ids& used) {
        if (std::erase(fresh, carId)) used.push_back(carId);
    };
    use(group.cars, group.usedCars);
    use(group.availableCars, group.usedAvailbleCars);
    use(group.notAvailableCars, group.usedUnavailableCars);
    return carId;
}

}  // namespace

std::optional<std::string> ShardDealer::Pick(Rarity rarity, std::optional<float> chanceOfOwned) {
    if (chanceOfOwned) {
        // The test for 0 is needed because a roll of exactly 0 would pass the comparison. With a
        // chance of 0.3, a roll of 0.25 puts owned machines first and 0.7 the others.
        bool useOwned = *chanceOfOwned > 0 && Random::Game().Value() <= *chanceOfOwned;
        chances.Info("use available: {0}", useOwned ? "True" : "False");
        for (bool owned : {useOwned, !useOwned})
            if (auto carId = PickPreferring(rarity, owned)) return carId;
    }
    // Where nobody needs them, surplus shards become gold.
    return PickAny(rarity);
}

std::optional<std::string> ShardDealer::PickAny(Rarity rarity) {
    // A rarity without a group gets an empty one here and is then handled like one that has run
    // out.
    CarsGroup& group = m_groups[rarity];
    const Ids& from = group.cars.empty() ? group.usedCars : group.cars;
    if (from.empty()) Log::Info("no cars of rarity {0}", EnumName(rarity));
    return Take(group, from);
}

std::optional<std::string> ShardDealer::PickPreferring(Rarity rarity, bool useOwned) {
    chances.Info("current {0}", EnumName(rarity));
    CarsGroup& group = m_groups[rarity];
    bool isSmallest = CarsManager::IsSmallestRarity(rarity);
    if (auto carId = Take(group, Fresh(group, useOwned))) return carId;
    // The smallest rarity repeats even when repeats are not allowed, as there is nothing below to
    // step down to.
    if (m_allowRepeat || isSmallest) {
        chances.Info("looking for repeat in shards");
        if (auto carId = Take(group, Used(group, useOwned))) return carId;
    }
    if (isSmallest) {
        chances.Info("is smallest rarity, so give any");
        const Ids& others = Fresh(group, !useOwned);
        return Take(group, others.empty() ? Used(group, !useOwned) : others);
    }
    rarity = CarsManager::ChooseSmallerRarity(rarity);
    chances.Info("is unavailable, so chosing {0}", EnumName(rarity));
    // Ends because each step lowers the rarity and Common returns above. Epic with owned first
    // tries owned machines of Epic, Rare and Common, then not owned ones of Common.
    return PickPreferring(rarity, useOwned);
}

}  // namespace Cars
