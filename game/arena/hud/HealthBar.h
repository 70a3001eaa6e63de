#pragma once

#include <string>

#include "engine/graphics/Sprite.h"
#include "engine/objects/Component.h"
#include "game/core/Order.h"
#include "game/terms/Rarity.h"

class Animator;
class CanvasGroup;
class CarLevelIcon;
class Image;
class Label;
class PlayerLevel;
class PlayerName;

/// One side's health, with whoever drives there. What was just lost or gained stays visible for a moment.
class HealthBar : public Component {
public:
    static constexpr int order = Order::hud;

    /// Once for a series: makes the bar longer where there is room.
    void InitVisuals();
    void InitParams(const std::string& name, int rank, Cars::Rarity rarity, bool isVIP);
    /// At each set-up: the next value is shown at once.
    void ResetRound();
    void UpdateFill(float value, float maxValue, bool instant);
    /// From 0 to 1.
    void SetFill(float value, bool instant);
    void OnRefillHealth();
    void DisableAnimator();

    void UseAltSize(bool value) { m_usealtSize = value; }
    Object* BonusAnchor() const { return m_bonusAnchor; }

    void OnFrame() override;

    static void Describe(auto& bar) {
        bar("m_playerName", &HealthBar::m_playerName);
        bar("_power", &HealthBar::_power);
        bar("m_back", &HealthBar::m_back);
        bar("_healthBar", &HealthBar::_healthBar);
        bar("m_healthMask", &HealthBar::m_healthMask);
        bar("_diffBar", &HealthBar::_diffBar);
        bar("_flipped", &HealthBar::_flipped);
        bar("debugText", &HealthBar::debugText);
        bar("_damageSprite", &HealthBar::_damageSprite);
        bar("_healSprite", &HealthBar::_healSprite);
        bar("m_animateSpeed", &HealthBar::m_animateSpeed);
        bar("m_maxHold", &HealthBar::m_maxHold);
        bar("m_bonusAnchor", &HealthBar::m_bonusAnchor);
        bar("m_animator", &HealthBar::m_animator);
        bar("m_hurt", &HealthBar::m_hurt);
        bar("m_altSize", &HealthBar::m_altSize);
        bar("m_usealtSize", &HealthBar::m_usealtSize);
        bar("m_carLvl", &HealthBar::m_carLvl);
        bar("m_carLevelVisual", &HealthBar::m_carLevelVisual);
        bar("DisableAnimator", &HealthBar::DisableAnimator);
    }

private:
    void Draw(bool instant);
    void FadeVeil();
    /// Widths as parts of the full bar.
    void ShowWidths(float mask, float fill);

    Ref<PlayerName> m_playerName;
    Ref<Label> _power;
    Ref<Image> m_back;  // as wide as a full bar
    Ref<Image> _healthBar;
    Ref<Object> m_healthMask;
    Ref<Image> _diffBar;
    bool _flipped = false;
    Ref<Label> debugText;
    Ref<Sprite> _damageSprite;
    Ref<Sprite> _healSprite;
    float m_currentValue = 0;
    float m_animatedValue = 0;    // follows the current one
    float m_animateSpeed = 0.7f;  // full bars a second
    float m_hitHold = 0;
    float m_maxHold = 0.35f;  // seconds before it follows
    bool m_inited = false;
    float m_maxHealth = 0;
    float m_shownWidth = 0;  // of a full bar
    Ref<Object> m_bonusAnchor;
    Ref<Animator> m_animator;
    Ref<CanvasGroup> m_hurt;  // a veil that stays for as long as losses go on
    Ref<Object> m_altSize;
    bool m_usealtSize = false;
    Ref<CarLevelIcon> m_carLvl;
    Ref<PlayerLevel> m_carLevelVisual;
};
