/*
 * Carries a weapon's three authored colours to whoever draws the button; it has no behaviour of
 * its own.
 */
#pragma once

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

/// The colours in which the ultimate's button shows this weapon.
class UltimateBehaviour : public Component {
public:
    struct UltimateColors {
        Color mainColor;
        Color darkColor;
        Color growColor;
        // Lets the outer Describe pass the three as one value.
        static void Describe(auto& colors) {
            colors("mainColor", &UltimateColors::mainColor);
            colors("darkColor", &UltimateColors::darkColor);
            colors("growColor", &UltimateColors::growColor);
        }
    };

    // The reference points into this component, so it must not outlive it.
    const UltimateColors& GetUltimateColors() const { return m_ultimateColors; }

    static void Describe(auto& ultimate) {
        ultimate("m_ultimateColors", &UltimateBehaviour::m_ultimateColors);
    }

private:
    UltimateColors m_ultimateColors;
};
