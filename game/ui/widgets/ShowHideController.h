#pragma once

#include "engine/animation/AnimationId.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

/// Shows and hides an animated panel and tells when its animation has ended. Works with any machine that has
/// some of the parameters "Shown", "ShowNow", "HideNow" and "Reopen"; `machines/panel` has them all.
class ShowHideController : public Component {
public:
    void Show();
    void ShowNow();
    void Hide();
    void HideNow();
    /// Draws attention to a panel that is shown already.
    void Reopen();
    /// `Hide` for whoever waits for `onHidden`: it comes also where nothing of the panel has been seen yet.
    void Close();

    Event<>& onShown() { return m_onShown; }
    Event<>& onHidden() { return m_onHidden; }
    Event<>& onReopened() { return m_onReopened; }

    // Called by the clips at their ends
    void OnShown() { m_onShown(); }
    void OnHidden() { m_onHidden(); }
    void OnReopened() { m_onReopened(); }

    static void Describe(auto& panel) {
        panel("m_onShown", &ShowHideController::m_onShown);
        panel("m_onHidden", &ShowHideController::m_onHidden);
        panel("m_onReopened", &ShowHideController::m_onReopened);
        panel("Show", &ShowHideController::Show);
        panel("ShowNow", &ShowHideController::ShowNow);
        panel("Hide", &ShowHideController::Hide);
        panel("HideNow", &ShowHideController::HideNow);
        panel("Reopen", &ShowHideController::Reopen);
        panel.Awaited("OnShown", &ShowHideController::OnShown);
        panel.Awaited("OnHidden", &ShowHideController::OnHidden);
        panel("OnReopened", &ShowHideController::OnReopened);
    }

private:
    Animator& animator();
    bool Has(AnimationId parameter);
    void SetShown(bool isShown);
    /// Fires one trigger and takes the others back.
    void Fire(AnimationId trigger);

    Event<> m_onShown;
    Event<> m_onHidden;
    Event<> m_onReopened;
    Ref<Animator> m_animator;
};
