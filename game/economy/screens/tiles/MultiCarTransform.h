/*
 * Keeps, for each machine id, the object where a tile puts that machine's picture, along with one
 * default object. `RewardVisual::ShowCar` asks `GetCarTransform` for the place and spawns the
 * machine in its rectangle, or spawns none when it gets null.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

/// Where each machine's picture sits in a tile.
class MultiCarTransform : public Component {
public:
    struct CarTransformSettings {
        std::string carId;
        std::string analyticId;  // tells whoever edits the list which machine it is
        Ref<Object> carTransform;

        static void Describe(auto& place) {
            place("carId", &CarTransformSettings::carId);
            place("analyticId", &CarTransformSettings::analyticId);
            place("carTransform", &CarTransformSettings::carTransform);
        }
    };

    Object* GetCarTransform(std::string_view carId) const;

    static void Describe(auto& places) {
        places("m_carTransformSettings", &MultiCarTransform::m_carTransformSettings);
        places.Needed("m_default", &MultiCarTransform::m_default);
    }

private:
    std::vector<CarTransformSettings> m_carTransformSettings;
    // Described as needed, while the list above may be left out.
    Ref<Object> m_default;
};
