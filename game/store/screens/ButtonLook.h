#pragma once

#include "engine/objects/Ref.h"

class Button;
class Sprite;

/// The pictures of a button whose colour tells what it is paid with.
struct ButtonLook {
    Ref<Sprite> normal;
    Ref<Sprite> pressed;
    Ref<Sprite> disabled;

    void ApplyTo(Button& button) const;

    static void Describe(auto& look) {
        look("normal", &ButtonLook::normal);
        look("pressed", &ButtonLook::pressed);
        look("disabled", &ButtonLook::disabled);
    }
};
