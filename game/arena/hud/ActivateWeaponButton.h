#pragma once

#include "engine/base/Color.h"
#include "engine/graphics/Sprite.h"
#include "engine/objects/Component.h"
#include "game/core/Order.h"

class AnalogAmmoBar;
class CarPartWeapon;
class DiscreteAmmoBar;
class GrenadeExplosion;
class Image;
class Label;
class PowerShotAmmoBar;
class Stick;
class UltimateController;
struct MatchEnded;
struct MatchStarted;
struct ShieldAppeared;
struct ShieldDestroyed;

/// Fires one weapon: shows how ready it is, charges while it is held, aims where it has a stick.
class ActivateWeaponButton : public Component {
public:
    static constexpr int order = Order::hud;

    void SetWeapon(CarPartWeapon* carPartWeapon, bool isUltimateWeapon);
    /// Aims with its stick and fires when that is let go. Counts from the next weapon on.
    bool _useJoystick = false;

    // From the finger, keys and joysticks
    void PressButton();
    void FireWeaponCharged();

    void Attack();
    void CancelCharging();
    void ShootCharged();
    void OnMaxCharge() { ShootCharged(); }

    // What the weapon says; there must be one.
    bool showAmmo() const;
    bool showShield() const;
    /// Neither ammunition nor a shield, but a charge.
    bool isPowerShot() const;
    /// 1 when ready, otherwise the part of the wait that is still to come.
    float reloadingValue() const { return reload().value; }
    /// Of that wait, in seconds.
    float reloadingDuration() const { return reload().duration; }

    bool isToggled() const { return m_isToggled; }
    void isToggled(bool value);
    void ChangeBarsVisibility(bool isVisible);
    static void FitToParent(Object& child, Object& parent);

    void OnMatchStarted(const MatchStarted& event);
    void OnMatchEnded(const MatchEnded& event);
    void OnShieldAppeared(const ShieldAppeared& event);
    void OnShieldDestroyed(const ShieldDestroyed& event);

    void OnEnable() override;
    void OnFrame() override;

    static void Describe(auto& button) {
        button("_buttonText", &ActivateWeaponButton::_buttonText);
        button("m_weaponImage", &ActivateWeaponButton::m_weaponImage);
        button("_reloadImage", &ActivateWeaponButton::_reloadImage);
        button("m_readyRing", &ActivateWeaponButton::m_readyRing);
        button("m_imageBackground", &ActivateWeaponButton::m_imageBackground);
        button("ultImg", &ActivateWeaponButton::ultImg);
        button("ultFill", &ActivateWeaponButton::ultFill);
        button("backFill", &ActivateWeaponButton::backFill);
        button("ultOutline", &ActivateWeaponButton::ultOutline);
        button("glow", &ActivateWeaponButton::glow);
        button("_customAim", &ActivateWeaponButton::_customAim);
        button("m_rechargingIconColor", &ActivateWeaponButton::m_rechargingIconColor);
        button("m_readyIconColor", &ActivateWeaponButton::m_readyIconColor);
        button("m_rechargingBackAlpha", &ActivateWeaponButton::m_rechargingBackAlpha);
        button("m_readyBackAlpha", &ActivateWeaponButton::m_readyBackAlpha);
        button("m_hideAmmo", &ActivateWeaponButton::m_hideAmmo);
        button("m_untoggledButtonSprite", &ActivateWeaponButton::m_untoggledButtonSprite);
        button("m_toggledButtonSprite", &ActivateWeaponButton::m_toggledButtonSprite);
        button("m_toggledImageOffset", &ActivateWeaponButton::m_toggledImageOffset);
        button("m_discreteAmmoBarTemplate", &ActivateWeaponButton::m_discreteAmmoBarTemplate);
        button("m_analogAmmoBarTemplate", &ActivateWeaponButton::m_analogAmmoBarTemplate);
        button("m_powerShotAmmoBarTemplate", &ActivateWeaponButton::m_powerShotAmmoBarTemplate);
        button("m_barsPlace", &ActivateWeaponButton::m_barsPlace);
        button("PressButton", &ActivateWeaponButton::PressButton);
        button("FireWeaponCharged", &ActivateWeaponButton::FireWeaponCharged);
        button("ShootCharged", &ActivateWeaponButton::ShootCharged);
        button("OnMaxCharge", &ActivateWeaponButton::OnMaxCharge);
    }

private:
    struct Reload {
        float value;
        float duration;
    };

    Reload reload() const;
    bool isUltimateReady() const;
    bool isFightRunning() const;
    bool isAiming() const;

    /// Makes a bar when it is needed and missing, and ends it when it isn't needed.
    template <class Bar>
    void Need(bool isNeeded, Ref<Bar>& bar, const Ref<Bar>& original);
    void InitBars();
    void SetupWeapon();
    void SetupUltimateVisuals();

    void Aim();
    void ShowReadiness();
    void UpdateBars(float dt);
    void ShootAtFullCharge();
    void ShootOn();

    Ref<CarPartWeapon> m_carPartWeapon;
    Ref<Label> _buttonText;
    Vector2 m_firstPos;  // where the stick went first since it was grasped
    Ref<Image> m_weaponImage;
    Ref<Image> _reloadImage;
    Ref<Object> m_readyRing;
    Ref<Image> m_imageBackground;
    Ref<Image> ultImg;
    Ref<Image> ultFill;
    Ref<Image> backFill;
    Ref<Image> ultOutline;
    Ref<Image> glow;
    bool m_isUltimate = false;
    Ref<UltimateController> m_ultimateController;
    Ref<Stick> _customAim;
    Color m_rechargingIconColor;
    Color m_readyIconColor;
    float m_rechargingBackAlpha = 1;
    float m_readyBackAlpha = 1;
    bool m_hideAmmo = true;  // of weapons with a single shot
    Ref<Sprite> m_untoggledButtonSprite;
    Ref<Sprite> m_toggledButtonSprite;
    float m_toggledImageOffset = 0;  // the icon sinks by it
    Ref<DiscreteAmmoBar> m_discreteAmmoBarTemplate;
    Ref<AnalogAmmoBar> m_analogAmmoBarTemplate;
    Ref<PowerShotAmmoBar> m_powerShotAmmoBarTemplate;
    Ref<Object> m_barsPlace;
    Ref<DiscreteAmmoBar> m_discreteAmmoBar;
    Ref<AnalogAmmoBar> m_analogAmmoBar;
    Ref<PowerShotAmmoBar> m_powerShotAmmoBar;
    bool m_roundActive = false;
    bool m_reportedContinuousAttack = false;
    bool m_isPressed = false;
    bool m_isToggled = false;
    Ref<GrenadeExplosion> m_shield;  // of its weapon, while it stands
    bool m_outOfAmmo = false;        // when it was pressed
};
