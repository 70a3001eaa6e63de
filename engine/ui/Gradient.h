/*
 * Declares a mesh effect made of colour stops and a direction. Change applies them to a mesh that
 * is already built, asking At for the colour at each corner's place, from 0 at the start of the
 * box to 1 at its end.
 */
#pragma once

#include <vector>

#include "engine/base/Color.h"
#include "engine/ui/MeshEffect.h"

/// Colours a graphic from left to right or from bottom to top, multiplying what it has.
class Gradient : public MeshEffect {
public:
    struct Stop {
        float at = 0;  // 0 to 1
        Color color;
        bool operator==(const Stop&) const = default;
        static void Describe(auto& stop) {
            stop("at", &Stop::at);
            stop("color", &Stop::color);
        }
    };

    const std::vector<Stop>& stops() const { return m_stops; }
    void stops(std::vector<Stop> value);
    /// The colours at both ends.
    Color first() const { return m_stops.front().color; }
    void first(Color value);
    // With a single stop this is the same one as first.
    Color second() const { return m_stops.back().color; }
    void second(Color value);
    bool isUpright() const { return m_isUpright; }
    void isUpright(bool value);

    void Change(Mesh& mesh, const Box& box) override;

    static void Describe(auto& gradient) {
        // Stops replace the whole list, while first and second write into its ends, so stops come
        // before them.
        gradient("stops", &Gradient::stops, &Gradient::stops);
        gradient("first", &Gradient::first, &Gradient::first);
        gradient("second", &Gradient::second, &Gradient::second);
        gradient("isUpright", &Gradient::isUpright, &Gradient::isUpright);
    }

private:
    Color At(float place) const;

    // Never empty, and meant to rise: At takes the first stop beyond a place as the next one.
    std::vector<Stop> m_stops = {{0, {}}, {1, {}}};
    bool m_isUpright = true;
};
