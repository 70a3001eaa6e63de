/*
 * Declares a plug-in that does its work in Init alone; the contact hooks keep their defaults and
 * answer NotProcessed.
 */
#pragma once

#include <vector>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"
#include "game/cars/shots/IWeaponProjectilePlugin.h"

class SpriteRenderer;

/// Gives each grenade one of several colours.
class GrenadeStickyColor : public Component, public IWeaponProjectilePlugin {
public:
    void Init() override;

    static void Describe(auto& sticky) {
        sticky("m_colorImage", &GrenadeStickyColor::m_colorImage);
        sticky("m_bulletsColors", &GrenadeStickyColor::m_bulletsColors);
    }

private:
    Ref<SpriteRenderer> m_colorImage;
    // May be empty: Init then leaves the sprite's colour alone.
    std::vector<Color> m_bulletsColors;
};
