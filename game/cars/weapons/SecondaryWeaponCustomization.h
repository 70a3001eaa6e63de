#pragma once

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

class SpriteRenderer;

/// A sprite of a weapon or shot that wears the secondary colour of its car.
class SecondaryWeaponCustomization : public Component {
public:
    void SetPartColor(Color color);

    static void Describe(auto& customization) {
        customization("m_customizableElement", &SecondaryWeaponCustomization::m_customizableElement);
    }

private:
    Ref<SpriteRenderer> m_customizableElement;
};
