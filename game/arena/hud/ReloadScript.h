/*
 * Reload starts a countdown that OnFrame takes down to zero.
 */
#pragma once

#include "engine/objects/Component.h"

class Image;

/// A picture that empties while something reloads.
class ReloadScript : public Component {
public:
    // Restarts from full even in mid-countdown; the picture follows with the next OnFrame.
    void Reload(float cooldown) { _maxTime = _currentTime = cooldown; }

    void OnFrame() override;

    static void Describe(auto& script) { script("reloadImage", &ReloadScript::reloadImage); }

private:
    Ref<Image> reloadImage;
    float _maxTime = 0;
    float _currentTime = 0;
};
