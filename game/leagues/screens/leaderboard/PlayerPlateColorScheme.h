/*
 * Holds the look of leaderboard rows as data: a pair of colours for each of the three zones, and
 * an icon for each of the leading places. Rows read it through the getters, which return
 * references into this asset, so it must outlive their use.
 */
#pragma once

#include <vector>

#include "engine/base/Color.h"
#include "engine/objects/Asset.h"

class Sprite;

/// The settings "PlayerPlateColorScheme": the colours of the leaderboard's zones and the pictures of places.
class PlayerPlateColorScheme : public Asset {
public:
    struct PlateScheme {
        Color backgroundColor;
        Color outlineColor;
        static void Describe(auto& plate) {
            plate("backgroundColor", &PlateScheme::backgroundColor);
            plate("outlineColor", &PlateScheme::outlineColor);
        }
    };
    struct IconScheme {
        Color iconColor;
        Ref<Sprite> icon;
        static void Describe(auto& place) {
            place("iconColor", &IconScheme::iconColor);
            place("icon", &IconScheme::icon);
        }
    };

    const PlateScheme& promotionPlate() const { return m_promotionPlate; }
    const PlateScheme& defaultPlate() const { return m_defaultPlate; }
    const PlateScheme& demotionPlate() const { return m_demotionPlate; }
    // Takes a place counted from 0 and falls back to the default icon when the list has no entry
    // for it.
    const IconScheme& GetPlaceIcon(int place) const;

    static void Describe(auto& scheme) {
        using Own = PlayerPlateColorScheme;
        scheme("m_promotionPlate", &Own::m_promotionPlate);
        scheme("m_defaultPlate", &Own::m_defaultPlate);
        scheme("m_demotionPlate", &Own::m_demotionPlate);
        scheme("m_places", &Own::m_places);
        scheme("m_defaultPlace", &Own::m_defaultPlace);
    }

private:
    PlateScheme m_promotionPlate;
    PlateScheme m_defaultPlate;
    PlateScheme m_demotionPlate;
    // The index is the place, so the order matters: with three entries, places 0 to 2 have their
    // own icon and place 3 gets m_defaultPlace.
    std::vector<IconScheme> m_places;
    IconScheme m_defaultPlace;
};
