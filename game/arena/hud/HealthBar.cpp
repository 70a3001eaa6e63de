/*
 * Draws health as a bar with a second strip for what has just changed. UpdateFill sets
 * m_currentValue at once, while m_animatedValue stays behind; OnFrame waits out the hold and then
 * lets Draw close the gap. The strip covers the part between the two, as damage or as healing.
 * ResetRound makes the next UpdateFill skip all this.
 */
#include "game/arena/hud/HealthBar.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/arena/hud/PlayerName.h"
#include "game/ui/widgets/CarLevelIcon.h"
#include "game/ui/widgets/PlayerLevel.h"

static const Known<HealthBar> known("HealthBar");

void HealthBar::InitVisuals() {
    if (m_usealtSize) {
        Rectangle& own = *object().rect();
        Vector2 more = {m_altSize->rect()->sizeDelta().x, 0};
        // A flipped bar grows to the left, the other to the right, so each keeps its opposite
        // edge.
        if (_flipped)
            own.offsetMin(own.offsetMin() - more);
        else
            own.offsetMax(own.offsetMax() + more);
    }
    Draw(true);
}

void HealthBar::InitParams(const std::string& name, int rank, Cars::Rarity rarity, bool isVIP) {
    // Goes before the name, because SetPlayerName reads the VIP flag.
    m_playerName->SetIsVIP(isVIP);
    m_playerName->SetPlayerName(name);
    m_playerName->SetShadow(rarity);
    // Ranks count from 0 here, so rank 0 reads "1".
    if (_power) _power->text(std::to_string(rank + 1));
    if (m_carLvl) m_carLvl->InitLevelIcon(rank, rarity);
    if (!m_carLevelVisual) return;
    m_carLevelVisual->SetLevel(rank);
    if (auto* badge = m_carLevelVisual->Get<CanvasGroup>()) badge->alpha(rank > 0 ? 1 : 0);
}

void HealthBar::ResetRound() {
    m_hitHold = 0;
    m_inited = false;
    m_animatedValue = m_currentValue;
}

void HealthBar::UpdateFill(float value, float maxValue, bool instant) {
    // Avoids dividing by zero. m_inited stays as it is, so the first real value is still shown at
    // once.
    if (maxValue == 0) return;
    m_maxHealth = maxValue;
    if (debugText && debugText->object().isActiveInTree())
        debugText->text(value > 0 && value < 1 ? "1" : Format("{0:0}", value));
    float share = Clamp01(value / maxValue);
    if (instant || !m_inited) {
        m_hitHold = 0;
        // Set along with the fill, since Draw takes a gap between the two values for a change to
        // animate.
        m_animatedValue = share;
        SetFill(share, true);
    } else if (std::abs(m_currentValue - share) > 0.0001f) {
        // Several hits, or several gains, are followed as one.
        bool isRise = share > m_currentValue;
        // From 1 to 0.8 the strip starts at 1. If 0.6 follows before it has closed, it still
        // starts at 1 and the hold begins anew. A change of direction starts over from the last
        // value.
        bool isFollowed = isRise ? m_animatedValue < m_currentValue : m_animatedValue > m_currentValue;
        if (!isFollowed) m_animatedValue = m_currentValue;
        m_hitHold = m_maxHold;
        m_currentValue = share;
    }
    m_inited = true;
}

void HealthBar::SetFill(float value, bool instant) {
    m_currentValue = value;
    if (instant) Draw(true);
}

void HealthBar::OnRefillHealth() {
    m_hitHold = 0;
    m_animatedValue = 1;
    SetFill(1, true);
    if (m_animator) m_animator->enabled(true);
    if (debugText) debugText->text(Format("{0:0}/{0:0}", m_maxHealth));
}

void HealthBar::DisableAnimator() {
    m_animator->enabled(false);
}

void HealthBar::OnFrame() {
    // Counted down before drawing, so the strip moves in the same frame in which the hold runs
    // out.
    if (m_hitHold > 0) m_hitHold -= Clock::frameTime();
    Draw(false);
    if (m_hurt) FadeVeil();
}

/// It leaves slowly, so that single hits in quick succession don't make it flicker.
void HealthBar::FadeVeil() {
    constexpr float seconds = 0.6f;
    // Gains set the hold too, but then the animated value lies below the current one.
    bool isHurt = m_hitHold > 0 && m_animatedValue > m_currentValue;
    float alpha = isHurt ? 1 : std::max(0.0f, m_hurt->alpha() - Clock::frameTime() / seconds);
    m_hurt->alpha(alpha);
    m_hurt->object().active(alpha > 0);
}

void HealthBar::Draw(bool instant) {
    // Exact equality works because the steps below are clamped to the current value.
    bool isAtRest = m_animatedValue == m_currentValue;
    bool isResized = m_back->object().rect()->size().x != m_shownWidth;
    // At rest there is nothing to animate, but the widths are absolute and must follow a bar whose
    // size has changed.
    if (instant || (isAtRest && isResized)) return ShowWidths(m_currentValue, m_currentValue);
    if (isAtRest) return;
    bool isLoss = m_animatedValue > m_currentValue;
    float way = m_hitHold > 0 ? 0 : Clock::frameTime() * m_animateSpeed;
    _diffBar->sprite(isLoss ? _damageSprite : _healSprite);
    if (isLoss) {
        m_animatedValue = std::max(m_currentValue, m_animatedValue - way);
        ShowWidths(m_currentValue, m_animatedValue);
    } else {
        m_animatedValue = std::min(m_currentValue, m_animatedValue + way);
        ShowWidths(m_animatedValue, m_currentValue);
    }
}

void HealthBar::ShowWidths(float mask, float fill) {
    float full = m_back->object().rect()->size().x;
    m_shownWidth = full;
    _healthBar->object().rect()->width(full * fill);
    // Pulls the right edge in by the missing share: with a full width of 200, a share of 0.75
    // gives -50.
    auto cut = [full](Rectangle& part, float share) {
        part.offsetMax({full * (share - 1), part.offsetMax().y});
    };
    cut(*m_healthMask->rect(), mask);
    cut(*_diffBar->object().rect(), fill);
}
