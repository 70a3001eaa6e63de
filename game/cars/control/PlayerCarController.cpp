/*
 * Turns keys, joysticks and the aiming strip into driving, moves and shots of one player's car.
 * Init takes the car, the control types and the button layout from the arena and the settings,
 * then InitButtons shows what fits the car and fills the two key tables. Key presses end in the
 * Press and On methods, which set the held flags or start a move. OnFixedStep steers by those
 * flags before it reads new input, so a key that changes direction drives the car one step later.
 * fightingCar holds back what may only happen during a running fight.
 */
#include "game/cars/control/PlayerCarController.h"

#include <algorithm>
#include <cfloat>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/device/Input.h"
#include "engine/device/Joysticks.h"
#include "engine/files/PreferenceStore.h"
#include "engine/graphics/Camera.h"
#include "engine/objects/Known.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Slider.h"
#include "game/arena/ArenaController.h"
#include "game/arena/hud/ActivateWeaponButton.h"
#include "game/arena/hud/ControlsPreset.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/cars/body/Car.h"
#include "game/cars/control/FightKeys.h"
#include "game/cars/control/SpecialMovementButton.h"
#include "game/cars/moves/Dash.h"
#include "game/cars/moves/Jump.h"
#include "game/cars/moves/Stomp.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/configuration/GameSettingsManager.h"
#include "game/core/GameComponentsLocator.h"
#include "game/ui/states/UiStateController.h"

static const Known<PlayerCarController> known("PlayerCarController");

namespace {

// Both are indices into m_controlPresets, and the first is also the value of "MoveControls" that
// stands for buttons.
constexpr int moveButtons = 1, twoPlayers = 2;  // layouts

bool IsLocalMultiplayer() {
    auto* manager = GameModeManager::Instance();
    return manager && manager->GameMode() == GameMode::LocalMultiplayer;
}

void ChangeState(LogicParameter parameter, bool value) {
    if (auto* states = GameComponentsLocator::Get<UiStateController>())
        states->ChangeStateAndApply(parameter, value);
}

// Accepts null, because a preset need not have each button and a car need not have a preset.
void Show(Object* object, bool show) {
    if (object) object->active(show);
}
void Show(const Component* component, bool show) {
    if (component) component->object().active(show);
}

}  // namespace

// Binding

WheelControlType PlayerCarController::ChosenWheelControl() {
    WheelControlType type = GameSettingsManager::Settings()._wheelControlType;
    bool hasButtons = PreferenceStore::GetInt("MoveControls", moveButtons) == moveButtons;
    // With the button layout, which is also the default when nothing is saved, each type but
    // Slider becomes Full. Hold, Reverse, Hybrid and Auto therefore take effect only with another
    // saved layout.
    return hasButtons && type != WheelControlType::Slider ? WheelControlType::Full : type;
}

void PlayerCarController::Init() {
    ArenaController* arena = ArenaController::m_instance;
    // Stays null without an arena. InitButtons then returns at once, and OnFixedStep does nothing.
    m_playerCar = arena ? arena->GetOwnCar(m_playerIndex) : nullptr;
    m_wheelControlType = ChosenWheelControl();
    m_aimControlType = GameSettingsManager::Settings()._aimControlType;

    int layout = PreferenceStore::GetInt("MoveControls", moveButtons);
    if (IsLocalMultiplayer()) {
        // Two players on one screen override both the saved wheel control and the saved layout.
        m_wheelControlType = WheelControlType::Full;
        layout = twoPlayers;
    }
    // The first has the keyboard.
    Joysticks::onlyOne(IsLocalMultiplayer() ? 2 : 1);
    m_minWeaponAngle = PreferenceStore::GetFloat("WeaponElevationMin");
    m_maxWeaponAngle = PreferenceStore::GetFloat("WeaponElevationMax");

    int count = static_cast<int>(m_controlPresets.size());
    // With two presets and a saved layout of 5, layout 1 is taken; with a single preset, layout 0.
    // With none at all the loop below finds nothing and m_controlsPreset stays null, which its
    // users check for.
    if (layout < 0 || layout >= count) {
        Log::Warning("there is no controls layout {0}", layout);
        layout = count > moveButtons ? moveButtons : 0;
    }
    m_controlsPreset = nullptr;
    for (int i = 0; i < count; ++i) {
        auto& preset = m_controlPresets[static_cast<size_t>(i)];
        // The presets not chosen are hidden here, so a second Init with another layout leaves only
        // the new one on screen.
        Show(preset.get(), i == layout);
        if (i == layout) m_controlsPreset = preset;
    }
    InitButtons();
}

void PlayerCarController::InitButtons() {
    if (!m_playerCar) return;
    auto* dash = m_playerCar->dash();
    bool hasArrows = dash && dash->isMovementExists() && m_dashControlsType != DashControlsType::Button;
    // A new controller on each call also forgets a half-finished double tap.
    m_dashArrowsController = hasArrows ? std::make_unique<DashArrowsController>() : nullptr;
    m_playerCar->_autoMove = m_wheelControlType == WheelControlType::Auto && !IsLocalMultiplayer();
    // Said once here, since Steer leaves the direction alone for Auto.
    if (m_playerCar->_autoMove) m_playerCar->movementDirection(1);
    Show(m_scrollViewAimWeapon.get(), m_aimControlType == AimControlType::Strip);
    Show(m_pointerArea.get(), m_aimControlType == AimControlType::Pointer);
    if (m_controlsPreset) {
        BindMoveButtons();
        BindWeaponButtons();
    }
    // The order matters: TakeHeldDirections searches the table that BuildKeys fills, and
    // SetButtonsColor shows the flags that TakeHeldDirections sets.
    BuildKeys();
    TakeHeldDirections();
    SetButtonsColor();
}

void PlayerCarController::BindMoveButtons() {
    ArenaController* arena = ArenaController::m_instance;
    bool isLocal = IsLocalMultiplayer();
    // This is the first choice only. UpdateJumpButton and UpdateDashButton decide again in each
    // step while the car lives.
    Show(m_controlsPreset->jumpButton(), !isLocal && (m_playerCar->jump() || m_playerCar->stomp()));
    Show(m_controlsPreset->dashButon(),
         m_playerCar->dash() && m_dashControlsType != DashControlsType::Arrows);
    Show(m_controlsPreset->turnButton(), arena && arena->_turn);

    using Type = WheelControlType;
    Type type = m_wheelControlType;
    // Each type shows only the buttons it needs. Reverse drives forward by itself and so has just
    // the back button, while Hold has just the forward one, which switches the drive on and off.
    // Auto has neither.
    Show(m_controlsPreset->forwardButton(),
         !isLocal && (type == Type::Full || type == Type::Hybrid || type == Type::Hold));
    Show(m_controlsPreset->backwardsButton(),
         !isLocal && (type == Type::Full || type == Type::Hybrid || type == Type::Reverse));
    Show(m_controlsPreset->sliderControl(), !isLocal && type == Type::Slider);
}

void PlayerCarController::BindWeaponButtons() {
    auto& weapons = m_playerCar->buttonWeapons();
    auto& buttons = m_controlsPreset->customWeaponButtons();
    // Buttons and weapons are paired by index. With three buttons and two weapons the third button
    // is hidden; an empty place among the buttons is skipped, but the weapon with its index
    // doesn't move on to the next one.
    for (size_t i = 0; i < buttons.size(); ++i) {
        if (!buttons[i]) continue;
        bool isUsed = i < weapons.size();
        if (isUsed) {
            buttons[i]->_useJoystick = m_aimControlType == AimControlType::Sticks;
            buttons[i]->SetWeapon(weapons[i], false);
        }
        Show(buttons[i].get(), isUsed);
    }
    auto* ultimate = m_controlsPreset->ultimateButton();
    if (!ultimate) return;
    if (m_playerCar->ultimateWeapon()) {
        ultimate->_useJoystick = m_aimControlType == AimControlType::Sticks;
        // The flag tells the ultimate from the weapons above, which are set with false.
        ultimate->SetWeapon(m_playerCar->ultimateWeapon(), true);
    }
    Show(ultimate, m_playerCar->ultimateWeapon() != nullptr);
}

void PlayerCarController::BuildKeys() {
    // Cleared before the check of the player, so that a car rebound to another index keeps no old
    // keys.
    m_controlButtonKeys.clear();
    m_weaponButtonKeys.clear();
    if (m_playerIndex != 1 && m_playerIndex != 2) return;

    bool hasDashButton = m_playerCar->dash() && m_dashControlsType != DashControlsType::Arrows;
    // The main button dashes only if the car can neither jump nor stomp and its dash has a button;
    // otherwise it jumps or stomps, even when the car has a dash as well.
    ControlAction main = hasDashButton && !m_playerCar->jump() && !m_playerCar->stomp()
                             ? ControlAction::Dash
                             : ControlAction::JumpOrStomp;
    auto joystick = [this](int button) { return JoystickButton(m_playerIndex, button); };
    m_controlButtonKeys = {{joystick(1), main},
                           {joystick(16), main},
                           {joystick(7), ControlAction::Back},
                           {joystick(8), ControlAction::Forward}};
    // The second value is the index that WeaponButton takes: 0 and up for the custom weapon
    // buttons, -1 for the ultimate.
    m_weaponButtonKeys = {
        {joystick(0), 0}, {joystick(2), 1}, {joystick(3), -1}, {joystick(18), 0}, {joystick(17), 1}};
    // The keyboard belongs to the first player; the second one's tables end with the joystick
    // entries.
    if (m_playerIndex != 1) return;
    auto bind = [](auto& table, const auto& keys, auto meaning) {
        for (Key key : keys) table.emplace_back(key, meaning);
    };
    bind(m_controlButtonKeys, FightKeys::jump, ControlAction::JumpOrStomp);
    bind(m_controlButtonKeys, FightKeys::mainMove, main);
    // These entries only count taps for a dash. They don't touch the held flags, so they don't
    // drive the car.
    bind(m_controlButtonKeys, FightKeys::back, ControlAction::ArrowDashBackward);
    bind(m_controlButtonKeys, FightKeys::forward, ControlAction::ArrowDashForward);
    bind(m_weaponButtonKeys, FightKeys::weapon, 0);
    bind(m_weaponButtonKeys, FightKeys::gadget, 1);
    bind(m_weaponButtonKeys, FightKeys::ultimate, -1);
}

/// Of a pad's cross. The axis is asked in each step, and buttons on the screen notice who lies under them.
void PlayerCarController::TakeHeldDirections() {
    auto isHeld = [this](ControlAction wanted) {
        return std::ranges::any_of(m_controlButtonKeys, [&](auto& entry) {
            return entry.second == wanted && Input::IsHeld(entry.first);
        });
    };
    // Asks what is held now instead of waiting for a press, so a direction that was already down
    // when the buttons were bound goes on driving.
    m_moveFrontPressed = isHeld(ControlAction::Forward);
    m_moveBackPressed = isHeld(ControlAction::Back);
    horizontalControl = false;  // a push that goes on is a new one
}

void PlayerCarController::ShowControls(bool show) {
    Show(m_controlsPreset.get(), show);
    // With the controls hidden, nothing may stay held, or Steer would go on driving and tilting
    // the car by the old flags.
    if (!show) m_moveFrontPressed = m_moveBackPressed = m_rotateRightPressed = m_rotateLeftPressed = false;
}

void PlayerCarController::ChooseAimType(AimControlType type) {
    // AimByStrip and OnAimWeapon follow the new type at once. The strip, the pointer area and the
    // joystick flags of the weapon buttons are set in InitButtons and follow when that runs.
    m_aimControlType = type;
    GameSettingsManager::Settings().SetAimControlType(type);
}

// Directions

void PlayerCarController::PressMoveForwardButton(bool press, bool fromAxis) {
    // Pushes of an axis are not counted as taps; only callers that leave fromAxis false can dash
    // by a double tap.
    if (!fromAxis) PressDashButton(press, 1);
    Hold(m_moveFrontPressed, m_moveBackPressed, press);
}

void PlayerCarController::PressMoveBackButton(bool press, bool fromAxis) {
    if (!fromAxis) PressDashButton(press, -1);
    Hold(m_moveBackPressed, m_moveFrontPressed, press);
}

void PlayerCarController::Hold(bool& own, bool& other, bool press) {
    // Usually the flag follows the finger. With Hold, during a running fight, a press switches the
    // drive and a release does nothing: press and let go, and the car keeps driving; press again,
    // and it stops. Switching one direction also ends the other, so the two are not both on after
    // a press.
    if (m_wheelControlType != WheelControlType::Hold || !fightingCar()) {
        own = press;
    } else if (press) {
        own = !own;
        other = false;
    }
    SetButtonsColor();
}

void PlayerCarController::SetButtonsColor() {
    auto* states = GameComponentsLocator::Get<UiStateController>();
    if (!states) return;
    // Both states are changed before they are applied, so the two arrows change together.
    states->ChangeState(LogicParameter::Ingame_RightArrowButtonPressed, m_moveFrontPressed);
    states->ChangeState(LogicParameter::Ingame_LeftArrowButtonPressed, m_moveBackPressed);
    states->ApplyStates();
}

// Moves

Car* PlayerCarController::fightingCar() const {
    // Null before the start, after the end and during a pause, so callers need only one check
    // before they let the car act.
    ArenaController* arena = ArenaController::m_instance;
    bool isRunning = arena && arena->IsFightStarted() && !arena->IsFightOver() && !arena->isPaused();
    return isRunning ? m_playerCar.get() : nullptr;
}

void PlayerCarController::OnJumpButtonDown() {
    Car* car = fightingCar();
    if (!car) return;
    // Stomp comes first, and a car that has one gets no direct call to its jump from here.
    // OnJumpButtonUp has to choose in the same order, or it would stop a move other than the one
    // that was started.
    if (auto* stomp = car->stomp())
        stomp->StartUsing();
    else if (auto* jump = car->jump())
        jump->StartUsing();
}

void PlayerCarController::OnJumpButtonUp() {
    // Asks for the car itself and not for fightingCar, so that letting go during a pause or after
    // the end still stops a move begun in the fight.
    if (!m_playerCar) return;
    if (auto* stomp = m_playerCar->stomp())
        stomp->StopUsing();
    else if (auto* jump = m_playerCar->jump())
        jump->StopUsing();
}

void PlayerCarController::OnStompButtonDown() {
    if (Car* car = fightingCar(); car && car->stomp()) car->stomp()->StartUsing();
}

void PlayerCarController::OnStompButtonUp() {
    // As with the jump, a release counts outside a running fight too.
    if (m_playerCar && m_playerCar->stomp()) m_playerCar->stomp()->StopUsing();
}

void PlayerCarController::OnDashButtonDown() {
    if (Car* car = fightingCar(); car && car->dash()) car->dash()->Use();
}

void PlayerCarController::PressDashButton(bool press, int direction) {
    Car* car = fightingCar();
    auto* dash = car ? car->dash() : nullptr;
    // m_dashArrowsController exists only if InitButtons found a dash that can be used by arrows.
    if (!m_dashArrowsController || !dash || !dash->isMovementExists()) return;
    m_dashArrowsController->Press(press, direction >= 0);
    // Asked after each press and release. The second tap makes it answer -1 or 1, and as the taps
    // are then forgotten, letting go of that arrow doesn't dash again.
    if (int wanted = m_dashArrowsController->TakeDashDirection(m_dashArrowsDoubleClickDuration))
        dash->Use(wanted);
}

void PlayerCarController::Turn() {
    if (Car* car = fightingCar()) car->Turn();
}

void PlayerCarController::OnAimWeapon() {
    if (m_aimControlType != AimControlType::Pointer || !m_playerCar || !m_camera) return;
    // The pointer is on the screen while the weapons aim at a point of the world, so it has to go
    // through the camera first.
    Vector3 target(m_camera->ScreenToWorld(Pointers::position()));
    for (auto& weapon : m_playerCar->rangeWeapons())
        if (weapon) weapon->SetWeaponAngle(target);
}

// Each step

void PlayerCarController::OnFixedStep() {
    if (!m_playerCar) return;
    if (!m_playerCar->IsDead()) {
        AimByStrip();
        UpdateJumpButton();
        UpdateDashButton();
        if (fightingCar()) Steer();
    }
    // Runs for a dead car too, so that releases still arrive and a tap can still reach the arena.
    ProcessInput();
}

void PlayerCarController::Steer() {
    // Left alone gives 1, right alone -1, and both together cancel out to 0.
    if (m_playerCar->_pitchActive())
        m_playerCar->_rotation =
            static_cast<float>(m_rotateLeftPressed) - static_cast<float>(m_rotateRightPressed);
    // Auto got its direction in InitButtons; WheelDirection would answer 0 for it and stop the
    // car.
    if (m_wheelControlType != WheelControlType::Auto) m_playerCar->movementDirection(WheelDirection());
}

float PlayerCarController::WheelDirection() const {
    float forward = m_moveFrontPressed ? 1 : 0, back = m_moveBackPressed ? -1 : 0;
    switch (m_wheelControlType) {
        case WheelControlType::Full:
            // Forward wins when both are held.
            return m_moveFrontPressed ? forward : back;
        case WheelControlType::Hold:
            // Takes the sign from the car's horizontal scale, so a car mirrored to -1 drives the
            // way it faces.
            return m_moveFrontPressed ? m_playerCar->CarTransform().scale().x : back;
        case WheelControlType::Reverse:
            // Drives forward unless back is held.
            return m_moveBackPressed ? -1 : 1;
        case WheelControlType::Hybrid:
            // With neither or both held the car rolls on at 1. Forward alone gives 1 * 2 + 0 = 2,
            // and back alone 0 * 2 - 1 = -1.
            return m_moveFrontPressed == m_moveBackPressed ? 1 : forward * 2 + back;
        case WheelControlType::Slider:
            return m_controlsPreset && m_controlsPreset->sliderControl()
                       ? m_controlsPreset->sliderControl()->value()
                       : 0;
        case WheelControlType::Auto:
            break;
    }
    return 0;
}

void PlayerCarController::AimByStrip() {
    if (m_aimControlType != AimControlType::Strip || !m_weaponAimScroll) return;
    float place = m_weaponAimScroll->localPosition().y;
    // A strip at rest changes nothing, so angles set elsewhere are not overwritten in each step.
    if (place == m_previousMousePosition) return;
    // The strip turns the weapons by a tenth of its way: moved by 50 at speed 1, it adds 5 to the
    // angle.
    float way =
        (place - m_previousMousePosition) * 0.1f * PreferenceStore::GetFloat("WeaponElevationSpeed", 1);
    // std::clamp needs a lower bound that isn't above the upper one. If the saved limits are 10
    // and 0, the upper becomes 10 and the angle stays at 10.
    m_weaponAngle =
        std::clamp(m_weaponAngle + way, m_minWeaponAngle, std::max(m_minWeaponAngle, m_maxWeaponAngle));
    for (auto& weapon : m_playerCar->rangeWeapons()) {
        if (!weapon) continue;
        // All ranged weapons share one angle, and it has to be stored before SetWeaponLocalAngle
        // is called.
        weapon->_weaponAngle = m_weaponAngle;
        weapon->SetWeaponLocalAngle();
    }
    m_previousMousePosition = place;
}

void PlayerCarController::UpdateJumpButton() {
    auto* button = m_controlsPreset ? m_controlsPreset->jumpButton() : nullptr;
    auto* jump = m_playerCar->jump();
    bool isShown = jump && jump->isMovementExists() && !IsLocalMultiplayer();
    Show(button, isShown);
    if (!isShown || !button) return;
    bool canStomp = m_playerCar->stomp() && m_playerCar->stomp()->isMovementAvailableToUse();
    button->stompIsActive(canStomp);
    // While a stomp can be used the button looks full, whatever the jump's cooldown says.
    // Otherwise it shows the cooldown, and the state below stays on until the fill reaches 1.
    float fill = canStomp ? 1 : jump->cooldownFillPercent();
    button->UpdateFill(fill);
    ChangeState(LogicParameter::Ingame_JumpButtonPressed, fill < 1);
}

void PlayerCarController::UpdateDashButton() {
    auto* button = m_controlsPreset ? m_controlsPreset->dashButon() : nullptr;
    auto* dash = m_playerCar->dash();
    bool isShown = dash && dash->isMovementExists() && dash->IsUnlocked() && !IsLocalMultiplayer();
    // Show accepts the null button of a car without a preset.
    if (!isShown) return Show(button, false);
    // With arrows the button keeps the visibility that BindMoveButtons gave it.
    if (m_dashControlsType == DashControlsType::Arrows || !button) return;
    Show(button, true);
    float fill = dash->cooldownFillPercent();
    button->UpdateFill(fill);
    ChangeState(LogicParameter::Ingame_DashButtonPressed, fill < 1);
    button->SetDirection(static_cast<float>(dash->nextDirection()));
}

// Keys and joysticks

void PlayerCarController::ProcessInput() {
    for (auto [key, action] : m_controlButtonKeys) {
        // A key pressed and released within one step gets both calls, the press first.
        if (Input::WasPressed(key)) OnKeyDown(action);
        if (Input::WasReleased(key)) OnKeyUp(action);
    }
    for (auto [key, index] : m_weaponButtonKeys) {
        ActivateWeaponButton* button = WeaponButton(index);
        if (!button) continue;
        if (Input::WasPressed(key)) button->PressButton();
        // A weapon key works through the button on the screen: going down presses it, and letting
        // go fires.
        if (Input::WasReleased(key)) button->FireWeaponCharged();
    }
    // The axis comes after the keys, so where both speak in one step the axis has the last word on
    // the held flags.
    ProcessAxis();
    TapToFight();
}

/// Comes last, so that the press which starts a fight does nothing in it yet.
void PlayerCarController::TapToFight() {
    // Space counts for the first player only; buttons 0 to 19 count on each player's own joystick.
    bool isPressed = m_playerIndex == 1 && Input::WasPressed(Key::Space);
    for (int button = 0; button < 20; ++button)
        isPressed = isPressed || Input::WasPressed(JoystickButton(m_playerIndex, button));
    ArenaController* arena = ArenaController::m_instance;
    if (isPressed && arena && !arena->isPaused()) arena->OnTapToFight();
}

void PlayerCarController::OnKeyDown(ControlAction action) {
    switch (action) {
        case ControlAction::Forward:
            // Letting go of the other direction first makes the latest key win. Otherwise, with
            // Full, pressing back while forward is held would change nothing, since WheelDirection
            // prefers forward. With Hold in a fight this release does nothing, and the press
            // itself clears the other flag.
            PressMoveBackButton(false);
            PressMoveForwardButton(true);
            break;
        case ControlAction::Back:
            PressMoveForwardButton(false);
            PressMoveBackButton(true);
            break;
        case ControlAction::JumpOrStomp:
            OnJumpButtonDown();
            break;
        case ControlAction::Dash:
            OnDashButtonDown();
            break;
        case ControlAction::ArrowDashForward:
            PressDashButton(true, 1);
            break;
        case ControlAction::ArrowDashBackward:
            PressDashButton(true, -1);
            break;
    }
}

void PlayerCarController::OnKeyUp(ControlAction action) {
    switch (action) {
        case ControlAction::Forward:
            PressMoveForwardButton(false);
            break;
        case ControlAction::Back:
            PressMoveBackButton(false);
            break;
        case ControlAction::JumpOrStomp:
            OnJumpButtonUp();
            break;
        case ControlAction::Dash:
            // A dash is used up by the press, so there is nothing to stop.
            break;
        case ControlAction::ArrowDashForward:
            PressDashButton(false, 1);
            break;
        case ControlAction::ArrowDashBackward:
            PressDashButton(false, -1);
            break;
    }
}

void PlayerCarController::ProcessAxis() {
    float axis = Input::Axis(m_playerIndex == 1 ? "Horizontal1" : "Horizontal2");
    bool isActive = std::abs(axis) > FLT_MIN;
    // Where a press toggles the drive, one push of the axis is one press.
    bool isHeldPush =
        m_wheelControlType == WheelControlType::Hold && horizontalControl && (axis > 0) == m_wasAxisForward;
    // With Hold, an axis kept at 0.8 switches the drive in the first step and is then ignored;
    // going over to -0.8 is a new push, because its side has changed. With the other types the
    // flags are written again in each step.
    if (isActive && !isHeldPush) {
        PressMoveForwardButton(axis > 0, true);
        PressMoveBackButton(axis <= 0, true);
    } else if (!isActive && horizontalControl) {
        // Done once, when the axis comes to rest. A resting axis then leaves the flags alone, so
        // it doesn't cancel a direction held by a button.
        PressMoveForwardButton(false, true);
        PressMoveBackButton(false, true);
    }
    // Remembered last, since the checks above compare with the previous step.
    horizontalControl = isActive;
    m_wasAxisForward = axis > 0;
}

ActivateWeaponButton* PlayerCarController::WeaponButton(int index) const {
    if (!m_controlsPreset) return nullptr;
    // Has to come before the cast, which would turn -1 into a huge index.
    if (index < 0) return m_controlsPreset->ultimateButton();
    auto& buttons = m_controlsPreset->customWeaponButtons();
    // Null for an index past the last button or an empty place; ProcessInput skips such keys.
    return static_cast<size_t>(index) < buttons.size() ? buttons[static_cast<size_t>(index)].get() : nullptr;
}
