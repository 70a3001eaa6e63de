#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

class Animator;

/// Lets a clip make its animator's first `AnimatorTransition` start from wherever the object stands.
class AnimatorTransitionPositionUpdater : public Component {
public:
    void UpdateStartPosition();

    static void Describe(auto& updater) {
        updater("UpdateStartPosition", &AnimatorTransitionPositionUpdater::UpdateStartPosition);
    }
};

/// Starts an animator from its beginning whenever it is enabled.
class AnimatorForceResetter : public Component {
public:
    void OnEnable() override;

    static void Describe(auto& resetter) {
        resetter("m_animator", &AnimatorForceResetter::m_animator);
        resetter("m_componentToHideByDefault", &AnimatorForceResetter::m_componentToHideByDefault);
    }

private:
    Ref<Animator> m_animator;  // the own object's unless given
    Ref<Component> m_componentToHideByDefault;
};

/// Lets a clip switch its own animator off.
class AnimatorDisabler : public Component {
public:
    void Disable();

    static void Describe(auto& disabler) { disabler("Disable", &AnimatorDisabler::Disable); }
};

/// Lets a clip reach whatever a template has bound.
class AnimatorActionWrapper : public Component {
public:
    void OnEvent() { m_event(); }

    static void Describe(auto& wrapper) {
        wrapper("m_event", &AnimatorActionWrapper::m_event);
        wrapper("OnEvent", &AnimatorActionWrapper::OnEvent);
    }

private:
    Event<> m_event;
};
