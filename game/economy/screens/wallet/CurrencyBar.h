#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

/// How much the player has of one currency.
class CurrencyBar : public Component {
public:
    void SetGlow(Color color) { m_glow->color(color); }
    void SetText(std::string_view text) { m_label->text(text); }
    /// Draws attention to a new amount.
    void Animate() { m_animator->SetTrigger("currencyUpdated"); }

    static void Describe(auto& bar) {
        bar.Needed("m_glow", &CurrencyBar::m_glow);
        bar.Needed("m_label", &CurrencyBar::m_label);
        bar.Needed("m_animator", &CurrencyBar::m_animator);
    }

private:
    Ref<Image> m_glow;
    Ref<Label> m_label;
    Ref<Animator> m_animator;
};
