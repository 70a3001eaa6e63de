/*
 * Switches the object's sprite between two pictures, which are resolved on first use and then
 * kept.
 */
#include "game/cars/body/CarPartCustomization.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"

static const Known<CarPartCustomization> known("CarPartCustomization");

void CarPartCustomization::SetAlternativeColours(bool isAlternative) {
    auto* renderer = object().Get<SpriteRenderer>();
    if (!renderer) return;
    if (!_playerSprite) _playerSprite = renderer->sprite();
    // The name decides it: a sprite called "hull" loads "hull-red".
    if (!_enemySprite && _playerSprite) _enemySprite = Load<Sprite>(_playerSprite->assetName() + "-red");
    renderer->sprite(isAlternative ? _enemySprite : _playerSprite);
}
