#pragma once

#include "engine/objects/Component.h"

/// One star of a `StarsBar`.
class StarElement : public Component {
public:
    void Init(bool active);

    static void Describe(auto& star) { star("m_active", &StarElement::m_active); }

private:
    Ref<Object> m_active;  // seen while it is full
};
