#pragma once

#include "engine/objects/Component.h"

class Sprite;

/// A picture of a car that looks different on the opponent's side. Without pictures of its own it takes the
/// one that is shown and the red one beside it.
class CarPartCustomization : public Component {
public:
    void SetAlternativeColours(bool isAlternative);

    static void Describe(auto& customization) {
        customization("_playerSprite", &CarPartCustomization::_playerSprite);
        customization("_enemySprite", &CarPartCustomization::_enemySprite);
    }

private:
    Ref<Sprite> _playerSprite;
    Ref<Sprite> _enemySprite;
};
