/*
 * Drives a weapon button in a fight: it turns presses, releases and stick input into attacks, and
 * shows ammo, reload, shield and ultimate state. SetWeapon has to bind a weapon first; it builds
 * the fitting bar and fetches the ultimate controller that later calls use. PressButton fires or
 * starts a charge, FireWeaponCharged handles the release, and OnFrame fires full charges and held
 * weapons in between. All three ask isFightRunning, which joins the match events with the arena's
 * own state.
 */
#include "game/arena/hud/ActivateWeaponButton.h"

#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Stick.h"
#include "game/arena/ArenaController.h"
#include "game/arena/MatchEvents.h"
#include "game/arena/hud/AnalogAmmoBar.h"
#include "game/arena/hud/DiscreteAmmoBar.h"
#include "game/arena/hud/PowerShotAmmoBar.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/ExplosionEvents.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/weapons/AmmoSystem.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/ShieldBehaviour.h"
#include "game/cars/weapons/UltimateBehaviour.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/cars/weapons/WeaponChargeBehaviour.h"
#include "game/core/ObjectUtilities.h"

static const Known<ActivateWeaponButton> known("ActivateWeaponButton");

void ActivateWeaponButton::OnEnable() {
    // A button enabled before the fight waits for MatchStarted. If the fight already runs, or
    // there is no arena, m_roundActive is left as it is.
    if (ArenaController* arena = ArenaController::m_instance; arena && !arena->IsFightStarted())
        m_roundActive = false;
    Listen(this, &ActivateWeaponButton::OnMatchStarted);
    Listen(this, &ActivateWeaponButton::OnMatchEnded);
    Listen(this, &ActivateWeaponButton::OnShieldAppeared);
    Listen(this, &ActivateWeaponButton::OnShieldDestroyed);
}

void ActivateWeaponButton::OnMatchStarted(const MatchStarted&) {
    m_roundActive = true;
    // InitBars hides the bars until this moment.
    ChangeBarsVisibility(true);
}
void ActivateWeaponButton::OnMatchEnded(const MatchEnded&) {
    m_roundActive = false;
    // A press held over the end of a fight doesn't count for the next one.
    m_isPressed = false;
}
void ActivateWeaponButton::OnShieldAppeared(const ShieldAppeared& event) {
    if (!m_carPartWeapon || event.parentWeapon != m_carPartWeapon) return;
    // Kept so that OnFrame can notice when the shield runs out.
    m_shield = event.shield;
    isToggled(true);
}
void ActivateWeaponButton::OnShieldDestroyed(const ShieldDestroyed& event) {
    if (m_carPartWeapon && event.parentWeapon == m_carPartWeapon) isToggled(false);
}

// What the weapon says

bool ActivateWeaponButton::showAmmo() const {
    // m_hideAmmo only hides a single round: with a maximum of 3 the ammo is shown all the same.
    const AmmoSystem* ammo = m_carPartWeapon->ammo();
    return ammo && (!m_hideAmmo || ammo->GetMaxAmmo() > 1);
}
bool ActivateWeaponButton::showShield() const {
    return m_carPartWeapon->shieldBehaviour();
}
// The last choice after ammo and shield, so that no two of the three bars are wanted at once.
bool ActivateWeaponButton::isPowerShot() const {
    const WeaponChargeBehaviour* charge = m_carPartWeapon->chargeBehaviour();
    return !showAmmo() && !showShield() && charge && charge->CanCharge();
}

// The first matching case wins. A value of 1 means ready, and a duration of 0 means that no timed
// pause is running. Ultimates count as loaded here, since ShowReadiness asks isUltimateReady for
// them.
ActivateWeaponButton::Reload ActivateWeaponButton::reload() const {
    const CarPartWeapon& weapon = *m_carPartWeapon;
    const AmmoSystem* ammo = weapon.ammo();
    const ShieldBehaviour* shield = weapon.shieldBehaviour();
    if (weapon.ultimateBehaviour()) return {1, 0};
    // Ammo that doesn't recharge has no time to wait for, so its empty state comes before the
    // timers.
    if (showAmmo() && !ammo->rechargeable() && ammo->GetCurrentAmmo() <= 0) return {0, 0};
    if (shield && shield->ShieldPercent() <= 0)
        return {shield->CooldownPercent(), shield->CooldownDuration()};
    if (weapon.ReloadTimeLeft() > 0)
        return {weapon.ReloadTimeLeft() / weapon.GetReloadTime(), weapon.GetReloadTime()};
    return {1, 0};
}

bool ActivateWeaponButton::isUltimateReady() const {
    return m_ultimateController->IsUltimateReady(m_carPartWeapon->Car()->playerNumber());
}

// Binding

void ActivateWeaponButton::SetWeapon(CarPartWeapon* carPartWeapon, bool isUltimateWeapon) {
    // Passing null only unbinds: the old picture and bars stay, and the null checks in OnFrame and
    // the firing methods keep the button idle.
    m_isPressed = false;
    m_carPartWeapon = carPartWeapon;
    if (!carPartWeapon) return;
    m_isUltimate = isUltimateWeapon;
    m_weaponImage->object().active(!isUltimateWeapon);
    if (carPartWeapon->_bottomSprite)
        (isUltimateWeapon ? ultImg : m_weaponImage)->sprite(carPartWeapon->_bottomSprite);
    InitBars();
    SetupWeapon();
    SetupUltimateVisuals();
    // This also moves the icon back if the previous weapon left the button toggled.
    isToggled(false);
}

template <class Bar>
void ActivateWeaponButton::Need(bool isNeeded, Ref<Bar>& bar, const Ref<Bar>& original) {
    // A bar that is still wanted is kept rather than copied anew, so InitBars has to set it up
    // again for each weapon.
    if (!isNeeded) {
        if (bar) Destroy(&bar->object());
        bar = nullptr;
    } else if (!bar) {
        bar = &Copy(*original);
        FitToParent(bar->object(), *m_barsPlace);
    }
}

void ActivateWeaponButton::InitBars() {
    Need(showAmmo(), m_discreteAmmoBar, m_discreteAmmoBarTemplate);
    Need(!showAmmo() && showShield(), m_analogAmmoBar, m_analogAmmoBarTemplate);
    Need(isPowerShot(), m_powerShotAmmoBar, m_powerShotAmmoBarTemplate);
    // The bar exists only if showAmmo was true, which needs an AmmoSystem, so `ammo` isn't null
    // here. UpdateBars relies on the same link between each bar and its behaviour.
    if (const AmmoSystem* ammo = m_carPartWeapon->ammo(); m_discreteAmmoBar)
        m_discreteAmmoBar->Init(ammo->GetMaxAmmo(), ammo->rechargeable());
    ChangeBarsVisibility(false);
    // Puts the new weapon's values into the bars before they are shown, with no time passed.
    UpdateBars(0);
}

void ActivateWeaponButton::FitToParent(Object& child, Object& parent) {
    child.SetParent(&parent, Keep::Values);
    child.localPosition(Vector3());
    TransformExtentions::FillParent(child);
}

void ActivateWeaponButton::ChangeBarsVisibility(bool isVisible) {
    if (m_discreteAmmoBar) m_discreteAmmoBar->object().active(isVisible);
    if (m_analogAmmoBar) m_analogAmmoBar->object().active(isVisible);
    if (m_powerShotAmmoBar) m_powerShotAmmoBar->object().active(isVisible);
}

void ActivateWeaponButton::SetupWeapon() {
    if (_buttonText) _buttonText->text(CarHelper::GetWeaponName(m_carPartWeapon->partId()));
    if (!_customAim) return;
    const std::string& name = m_carPartWeapon->partName();
    // The axes carry the part's name, which keeps the sticks of different parts apart: a part
    // "Saw" gets "Saw_horizontal" and "Saw_vertical".
    _customAim->SetAxes(name + "_horizontal", name + "_vertical");
    // This also decides how the button fires, as isAiming reads it: with the stick on, an
    // uncharged shot waits for the release.
    _customAim->enabled(_useJoystick && !m_carPartWeapon->IsCloseWeapon());
}

void ActivateWeaponButton::SetupUltimateVisuals() {
    const UltimateBehaviour* ultimate = m_carPartWeapon->ultimateBehaviour();
    for (auto& part : {ultFill, ultOutline, ultImg, backFill, glow}) part->object().active(ultimate);
    _reloadImage->object().active(!ultimate);
    m_readyRing->active(!ultimate);
    // Set before the early return, because m_isUltimate comes from the caller and may hold for a
    // weapon without an UltimateBehaviour.
    m_ultimateController = ArenaController::m_instance->ultimateController;
    if (!ultimate) return;
    const auto& colors = ultimate->GetUltimateColors();
    ultFill->color(colors.mainColor);
    backFill->color(colors.darkColor);
    // The glow takes the new colour but keeps its own alpha.
    glow->color(colors.growColor.WithAlpha(glow->color().a));
}

void ActivateWeaponButton::isToggled(bool value) {
    // The icon moves by a relative offset, so a repeated call must not get through: with an offset
    // of 5, two calls with true would lower it by 10.
    if (m_isToggled == value) return;
    m_isToggled = value;
    m_imageBackground->sprite(value ? m_toggledButtonSprite : m_untoggledButtonSprite);
    Rectangle& icon = *m_weaponImage->object().rect();
    icon.anchoredPosition(icon.anchoredPosition() +
                          Vector2{0, value ? -m_toggledImageOffset : m_toggledImageOffset});
}

// Firing

/// Controls are hidden before the end of a fight is told, so a button may have missed it.
bool ActivateWeaponButton::isFightRunning() const {
    ArenaController* arena = ArenaController::m_instance;
    return m_roundActive && !(arena && arena->IsFightOver());
}

bool ActivateWeaponButton::isAiming() const {
    return _customAim && _customAim->enabled();
}

void ActivateWeaponButton::Attack() {
    if (!m_carPartWeapon) return;
    m_carPartWeapon->Attack(false);
    if (const ShieldBehaviour* shield = m_carPartWeapon->shieldBehaviour()) isToggled(shield->IsActive());
}

void ActivateWeaponButton::CancelCharging() {
    if (!m_carPartWeapon) return;
    if (auto* charge = m_carPartWeapon->chargeBehaviour()) charge->OnChargeEnd();
}

void ActivateWeaponButton::ShootCharged() {
    // The shot comes first, while the charge is still running; only then is it ended.
    Attack();
    CancelCharging();
}

void ActivateWeaponButton::PressButton() {
    m_reportedContinuousAttack = false;
    if (!m_carPartWeapon || !isFightRunning() || m_carPartWeapon->Car()->isStunned()) return;
    // Set before the reload check, so that a continuous weapon held through a reload starts to
    // fire in ShootOn when it is over.
    m_isPressed = true;
    // Rechargeable ammo is counted in rounds: 0.3 of 3 is 0.9 of a round, which is too little,
    // while 0.4 gives 1.2.
    if (const AmmoSystem* ammo = m_carPartWeapon->ammo())
        m_outOfAmmo = ammo->rechargeable()
                          ? ammo->GetRechargePercent() * static_cast<float>(ammo->GetMaxAmmo()) < 1
                          : ammo->GetCurrentAmmo() <= 0;
    if (m_carPartWeapon->ReloadTimeLeft() > 0 || (m_isUltimate && !isUltimateReady())) return;
    // A chargeable weapon begins to charge, an aimed one waits for FireWeaponCharged, and the rest
    // attack at once.
    auto* charge = m_carPartWeapon->chargeBehaviour();
    if (charge && charge->CanCharge())
        charge->OnChargeStart();
    else if (!isAiming())
        Attack();
}

// The release. A running charge ends either with a shot or, when the fight is over or the weapon
// reloads, without one. A weapon that is neither charged nor aimed had its attack on the press, so
// nothing is left to do for it.
void ActivateWeaponButton::FireWeaponCharged() {
    m_isPressed = false;
    if (!m_carPartWeapon) return;
    auto* charge = m_carPartWeapon->chargeBehaviour();
    bool isCharging = charge && charge->IsCharging();
    if (!isFightRunning() || m_carPartWeapon->ReloadTimeLeft() > 0) {
        if (isCharging) CancelCharging();
    } else if (isCharging) {
        ShootCharged();
    } else if (isAiming() && (!m_isUltimate || isUltimateReady())) {
        Attack();
    }
}

// Each frame

void ActivateWeaponButton::OnFrame() {
    if (!m_carPartWeapon) return;
    // Aiming comes first, so a shot further down in the same frame uses the new angle.
    if (isAiming()) Aim();
    // A shield whose time is up goes without a word.
    if (m_shield && !m_shield->IsActive()) {
        m_shield = nullptr;
        isToggled(false);
    }
    ShowReadiness();
    UpdateBars(Clock::frameTime());
    if (m_isUltimate) ultFill->amount(m_ultimateController->GetFill(m_carPartWeapon->Car()->playerNumber()));
    // The display goes on outside a fight; only the shots below stop.
    if (!isFightRunning()) return;
    ShootAtFullCharge();
    ShootOn();
}

// The first reading becomes the reference, and the angle follows the drag away from it: from (0.1,
// 0) to (0.1, 0.4) the drag is (0, 0.4), straight up. Letting go clears the reference for the next
// touch.
void ActivateWeaponButton::Aim() {
    Vector2 input = _customAim->value();
    if (input == Vector2()) {
        m_firstPos = {};
        m_carPartWeapon->_weaponAngle = 0;
    } else if (m_firstPos == Vector2()) {
        m_firstPos = input;
    } else if (input != m_firstPos) {
        // A mirrored weapon faces the other way, so its angle is measured from 180 degrees.
        float forward = m_carPartWeapon->object().scale().x < 0 ? 180 : 0;
        m_carPartWeapon->_weaponAngle = AngleBetween(forward, (input - m_firstPos).Angle());
        m_carPartWeapon->SetWeaponAngle();
    }
}

void ActivateWeaponButton::ShowReadiness() {
    constexpr float alpha = 0.85f, half = 0.5f;
    const UltimateBehaviour* ultimate = m_carPartWeapon->ultimateBehaviour();
    bool isReady;
    if (m_isUltimate && ultimate) {
        isReady = isUltimateReady();
        ultImg->color(isReady ? Color{1, 1, 1, alpha} : ultimate->GetUltimateColors().darkColor);
        ultOutline->color(isReady ? Color{1, 1, 1, alpha} : Color{half, half, half, alpha});
        glow->object().active(isReady);
    } else {
        // Between the shots of a fast gun it would flicker.
        constexpr float shortPause = 0.5f;
        float value = reloadingValue(), pause = reloadingDuration();
        // A pause of 0.2 counts as ready throughout, one of 0.5 doesn't. Asking for more than 0
        // keeps out states without a timer, such as the {0, 0} of spent ammo.
        isReady = value >= 1 || (pause > 0 && pause < shortPause);
        m_weaponImage->color(isReady ? m_readyIconColor : m_rechargingIconColor);
        _reloadImage->object().active(!isReady);
        _reloadImage->amount(Clamp01(1 - value));
        m_readyRing->active(isReady);
    }
    m_imageBackground->color({1, 1, 1, isReady ? m_readyBackAlpha : m_rechargingBackAlpha});
}

void ActivateWeaponButton::UpdateBars(float dt) {
    if (const AmmoSystem* ammo = m_carPartWeapon->ammo(); m_discreteAmmoBar) {
        // Fractions are kept for ammo that recharges: at 0.5 of 3 rounds the bar gets 1.5.
        float left = ammo->rechargeable()
                         ? ammo->GetRechargePercent() * static_cast<float>(ammo->GetMaxAmmo())
                         : static_cast<float>(ammo->GetCurrentAmmo());
        m_discreteAmmoBar->SetValues(m_isPressed, left, reloadingValue(), reloadingDuration(), m_outOfAmmo);
    }
    if (m_analogAmmoBar) {
        m_analogAmmoBar->percentValue(m_carPartWeapon->shieldBehaviour()->ShieldPercent());
        m_analogAmmoBar->UpdateBar(dt);
    }
    if (m_powerShotAmmoBar) {
        const WeaponChargeBehaviour& charge = *m_carPartWeapon->chargeBehaviour();
        m_powerShotAmmoBar->percentValue(charge.IsCharging() ? charge.GetVisualChargePercent() : 0);
        m_powerShotAmmoBar->readyToShoot(reloadingValue() >= 1);
    }
}

void ActivateWeaponButton::ShootAtFullCharge() {
    const auto* charge = m_carPartWeapon->chargeBehaviour();
    // Fires without waiting for the release, if the weapon asks for it. A charge that is full
    // during a reload is held until the reload ends.
    if (charge && charge->IsCharging() && charge->ShootOnMaxCharge() && charge->IsMaxCharge() &&
        m_carPartWeapon->ReloadTimeLeft() <= 0)
        ShootCharged();
}

void ActivateWeaponButton::ShootOn() {
    const AmmoSystem* ammo = m_carPartWeapon->ammo();
    // A weapon without an AmmoSystem never gets past this, so holding the button doesn't repeat
    // its attack.
    if (!m_isPressed || !m_carPartWeapon->ContinuousShoot() || m_carPartWeapon->ReloadTimeLeft() > 0 ||
        !ammo || ammo->GetCurrentAmmo() <= 0)
        return;
    // Told once for each press, before the first shot fired from here; PressButton clears the
    // flag.
    if (!m_reportedContinuousAttack) m_carPartWeapon->OnContinuousAttack();
    m_reportedContinuousAttack = true;
    Attack();
}
