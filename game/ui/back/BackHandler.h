#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/Button.h"

namespace Components::Inner {

/// Answers the back key while it is on. Of several the one switched on last comes first.
class BackHandler : public Component {
public:
    virtual void Invoke() = 0;
    virtual bool canInvoke() = 0;

    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace Components::Inner

using Components::Inner::BackHandler;

/// The back key presses a button: its own or another one.
class BackButton : public BackHandler {
public:
    void Invoke() override;
    bool canInvoke() override;

    static void Describe(auto& handler) { handler("m_button", &BackButton::m_button); }

private:
    Ref<Button> m_button;
};

/// The back key does nothing, and reaches nothing below either.
class IgnoreBackButton : public BackHandler {
public:
    void Invoke() override {}
    bool canInvoke() override { return isOn(); }
};
