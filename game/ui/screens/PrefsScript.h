#pragma once

#include "engine/objects/Component.h"

/// Ties the toggle on its object to the way of driving: on is two arrows, off a machine that rolls by itself.
class PrefsScript : public Component {
public:
    void SetMoveControls(bool hasArrows);

    void OnCreate() override;

    static void Describe(auto& script) { script("SetMoveControls", &PrefsScript::SetMoveControls); }
};
