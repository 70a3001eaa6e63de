#pragma once

#include <string>

#include "engine/objects/Component.h"

class Car;
class Label;

/// The name and the level of a machine.
class CarStats : public Component {
public:
    /// None changes nothing.
    void UpdateForCar(const Car* car);
    void Refresh();

    static void Describe(auto& stats) {
        stats.Needed("_carName", &CarStats::_carName);
        stats.Needed("_carLevel", &CarStats::_carLevel);
        stats("m_carId", &CarStats::m_carId);
    }

private:
    Ref<Label> _carName;
    Ref<Label> _carLevel;
    std::string m_carId;
};
