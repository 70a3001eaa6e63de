#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/Asset.h"

class Car;

/// The settings "Car Bodies": a template for each machine.
class CarBodies : public Asset {
public:
    /// By the car's `bodyId`, or none.
    Car* GetBody(std::string_view id);

    static void Describe(auto& bodies) { bodies("m_bodies", &CarBodies::m_bodies); }

private:
    std::vector<Ref<Car>> m_bodies;
    std::map<std::string, Ref<Car>, std::less<>> m_bodiesCache;
};
