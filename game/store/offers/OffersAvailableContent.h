/*
 * Remembers the ids of cars found in offers and answers whether one of them is there.
 */
#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace Rewards {
class Reward;
}

// What others get to see: they can ask, but not add or clear.
class IOffersAvailableContent {
public:
    virtual ~IOffersAvailableContent() = default;
    virtual bool HasCar(std::string_view carId) const = 0;
};

/// The machines that some offer holds, whole or in parts.
class OffersAvailableContent : public IOffersAvailableContent {
public:
    void Add(const std::optional<Rewards::Reward>& reward);
    void Clear() { m_cars.clear(); }
    bool HasCar(std::string_view carId) const override { return !carId.empty() && m_cars.contains(carId); }

private:
    // std::less<> lets contains take a string_view without building a string.
    std::set<std::string, std::less<>> m_cars;
};
