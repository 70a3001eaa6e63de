#pragma once

#include "engine/objects/Component.h"

namespace SeparateResultScreen {

/// Keeps a decoration turning.
class RotatedElement : public Component {
public:
    void OnFrame() override;

    static void Describe(auto& element) {
        element.Needed("m_target", &RotatedElement::m_target);
        element("m_rotationSpeed", &RotatedElement::m_rotationSpeed);
    }

private:
    Ref<Object> m_target;
    float m_rotationSpeed = 0;  // degrees in a second
};

}  // namespace SeparateResultScreen
