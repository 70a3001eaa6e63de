#pragma once

#include "engine/objects/Component.h"

class Label;

/// The two faces of a large ad button. It begins with the usable one.
class BigButtonAd : public Component {
public:
    void OnCreate() override;

    static void Describe(auto& button);

private:
    // All optional
    Ref<Object> m_active;
    Ref<Object> m_disabled;
    Ref<Label> m_activeText;
};
