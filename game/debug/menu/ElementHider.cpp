/*
 * Spreads one shared opacity over the elements of every ElementHider found, adding a CanvasGroup
 * to an element that lacks one.
 */
#include "game/debug/menu/ElementHider.h"

#include "engine/ui/CanvasGroup.h"
#include "game/configuration/ApplicationSettings.h"

static const Known<ElementHider> known("ElementHider");

void ElementHider::SetAlpha(float alpha) {
    // Keeps the old value for the comparison in UpdateTransparency: 1 and then 0.5 fades, 0.5
    // again changes nothing.
    s_previousAlpha = std::exchange(s_alpha, alpha);
    for (ElementHider* hider : FindAll<ElementHider>()) hider->UpdateTransparency();
}

void ElementHider::UpdateTransparency() {
    if (ApplicationSettings::configuration == Configuration::Production || s_alpha == s_previousAlpha) return;
    for (auto& element : m_elements) {
        if (!element) continue;
        CanvasGroup* group = element->Get<CanvasGroup>();
        (group ? *group : element->Add<CanvasGroup>()).alpha(s_alpha);
    }
}
