/*
 * Shows a weapon's shots and floats a warning up when the button is pressed without any. Init sets
 * the cells and gathers all warning labels as unused; SetValues then runs with the weapon's
 * current state. A warning leaves the unused list while its routine animates it and returns to the
 * end afterwards, so quick presses can show several at once.
 */
#include "game/arena/hud/DiscreteAmmoBar.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/ui/widgets/BarVisualController.h"

static const Known<DiscreteAmmoBar> known("DiscreteAmmoBar");

void DiscreteAmmoBar::Init(int maxAmmo, bool rechargeable) {
    m_bar->Init(maxAmmo, !rechargeable);
    // Has to come before the list is refilled: a routine still running would later add its label a
    // second time.
    Routine::StopAll(*this);
    m_unusedWarnings.clear();
    for (auto& warning : m_warnings) HideWarning(*warning);
}

void DiscreteAmmoBar::SetValues(bool isPressed, float ammo, float reloading, float reloadingDuration,
                                bool wasOutOfAmmo) {
    m_bar->UpdateValues(ammo);
    bool isWaiting = reloadingDuration >= m_reloadingDurationThreshold && reloading < 1;
    // A partly recharged shot doesn't count: 0.6 leaves the bar dimmed.
    Get<Animator>()->SetBool(m_enabledAnimatorKey, ammo >= 1 && !isWaiting);
    UpdateWarnings(isPressed, reloading, wasOutOfAmmo);
}

void DiscreteAmmoBar::UpdateWarnings(bool isPressed, float reloading, bool wasOutOfAmmo) {
    bool isNewlyPressed = isPressed && !m_wasPressed;
    m_wasPressed = isPressed;
    // Warns on the press itself, and once more if the button is still held when reloading reaches
    // 1. In between the condition fails, which clears the flag for that second warning.
    if (!wasOutOfAmmo || !(isNewlyPressed || (isPressed && reloading >= 1))) {
        m_warningWasShown = false;
    } else if (!m_warningWasShown && !m_unusedWarnings.empty()) {
        m_warningWasShown = true;
        ShowWarning();
    }
}

Routine DiscreteAmmoBar::ShowWarning() {
    // The list mustn't be empty here; UpdateWarnings checks that.
    Ref<Label> warning = m_unusedWarnings.front();
    m_unusedWarnings.erase(m_unusedWarnings.begin());
    warning->object().active(true);
    for (float time = 0; time < m_warningAnimationDuration; time += Clock::realFrameTime()) {
        float share = Clamp01(time / m_warningAnimationDuration);
        Vector2 offset = {0, m_warningPositionCurve.At(share)};
        warning->object().rect()->offsetMin(offset);
        warning->object().rect()->offsetMax(offset);
        warning->color(warning->color().WithAlpha(m_warningAlphaCurve.At(share)));
        co_await NextFrame();
    }
    HideWarning(*warning);
}

void DiscreteAmmoBar::HideWarning(Label& warning) {
    warning.object().active(false);
    warning.object().rect()->sizeDelta({0, 0});
    warning.color(warning.color().WithAlpha(0));
    m_unusedWarnings.push_back(&warning);
}
