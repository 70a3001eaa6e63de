#pragma once

#include "engine/objects/Component.h"

class Material;

/// Shows the car frozen while it is enabled.
class FreezeEffect : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& effect) { effect("m_freezeMaterial", &FreezeEffect::m_freezeMaterial); }

private:
    Ref<Material> m_freezeMaterial;
};
