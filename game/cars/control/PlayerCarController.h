/*
 * Gathers what a player presses, slides and types for one car, and keeps it as state between
 * calls. The handlers for the screen and those for keys are separate ways in. Turning only sets
 * flags, while moving goes through private overloads that also learn whether the press came from
 * an axis. Describe offers the fields and handlers by name. Init wants the cars to stand already,
 * and hiding the controls lets go of held directions.
 */
#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/device/Key.h"
#include "engine/objects/Component.h"
#include "game/cars/control/DashArrowsController.h"
#include "game/core/Order.h"
#include "game/terms/AimControlType.h"
#include "game/terms/WheelControlType.h"

// Declared ahead, as this header uses them only through pointers and Ref.
class ActivateWeaponButton;
class Camera;
class Car;
class ControlsPreset;

/// Turns what a person touches, types and pushes into what one car of the fight does.
class PlayerCarController : public Component {
public:
    static constexpr int order = Order::controls;

    using WheelControlType = ::WheelControlType;
    using DashArrowsController = ::DashArrowsController;
    // These aren't flags: Button is 0 and Both is 2, so a bit test would fail. Compare whole
    // values.
    enum class DashControlsType { Button = 0, Arrows = 1, Both = 2 };
    // What a key in m_controlButtonKeys stands for. Jump and stomp share one action here, while
    // the screen has a handler for each; turning has no action in this list.
    enum class ControlAction {
        Forward = 0,
        Back = 1,
        JumpOrStomp = 2,
        Dash = 3,
        ArrowDashForward = 4,
        ArrowDashBackward = 5,
    };

    /// Takes the side's car and shows the layout that fits. Once the cars stand.
    void Init();
    /// Binds the layout's buttons to what the car has.
    void InitButtons();
    /// Hiding lets go of all directions. What is still held counts again in the next fight.
    void ShowControls(bool show);
    int playerIndex() const { return m_playerIndex; }
    /// How a single player drives, as the settings have it.
    static WheelControlType ChosenWheelControl();

    // From the controls on the screen
    void PressMoveForwardButton(bool press) { PressMoveForwardButton(press, false); }
    // The one-argument forms mark the press as not coming from an axis. The private overloads do
    // the work, and the slides below borrow their fromAxis flag.
    void PressMoveBackButton(bool press) { PressMoveBackButton(press, false); }
    /// A thumb came sliding, which is no tap for a dash.
    void SlideOntoForwardButton() { PressMoveForwardButton(true, true); }
    // This only presses. Letting go comes through PressMoveBackButton(false).
    void SlideOntoBackButton() { PressMoveBackButton(true, true); }
    // Right and left don't clear each other here, so both flags can be true at once.
    void PressRotateRightButton(bool press) { m_rotateRightPressed = press; }
    void PressRotateLeftButton(bool press) { m_rotateLeftPressed = press; }
    void OnJumpButtonDown();
    void OnJumpButtonUp();
    void OnDashButtonDown();
    void OnStompButtonDown();
    void OnStompButtonUp();
    void OnAimWeapon();
    void Turn();
    // Changes the type alone: held directions and the shown layout stay as they are.
    void ChooseControlType(WheelControlType type) { m_wheelControlType = type; }
    void ChooseAimType(AimControlType type);
    bool CanBeDirectionPressed() const { return true; }

    void OnFixedStep() override;

    // The names are plain strings, so renaming a member doesn't rename them; whatever refers to a
    // string must change with it. Held directions and other state of a running fight aren't
    // listed.
    static void Describe(auto& controller) {
        controller("m_playerIndex", &PlayerCarController::m_playerIndex);
        controller("m_controlPresets", &PlayerCarController::m_controlPresets);
        controller("m_weaponAimScroll", &PlayerCarController::m_weaponAimScroll);
        controller("m_camera", &PlayerCarController::m_camera);
        controller("m_scrollViewAimWeapon", &PlayerCarController::m_scrollViewAimWeapon);
        controller("m_pointerArea", &PlayerCarController::m_pointerArea);
        controller("m_dashControlsType", &PlayerCarController::m_dashControlsType);
        controller("m_dashArrowsDoubleClickDuration", &PlayerCarController::m_dashArrowsDoubleClickDuration);
        // The move handlers are overloaded, so a bare pointer would be ambiguous to the generic
        // controller. ForButtons picks the form with a single bool; the slides and turns have one
        // form and need no help.
        controller("PressMoveForwardButton", ForButtons(&PlayerCarController::PressMoveForwardButton));
        controller("PressMoveBackButton", ForButtons(&PlayerCarController::PressMoveBackButton));
        controller("SlideOntoForwardButton", &PlayerCarController::SlideOntoForwardButton);
        controller("SlideOntoBackButton", &PlayerCarController::SlideOntoBackButton);
        controller("PressRotateRightButton", &PlayerCarController::PressRotateRightButton);
        controller("PressRotateLeftButton", &PlayerCarController::PressRotateLeftButton);
        controller("OnJumpButtonDown", &PlayerCarController::OnJumpButtonDown);
        controller("OnJumpButtonUp", &PlayerCarController::OnJumpButtonUp);
        controller("OnDashButtonDown", &PlayerCarController::OnDashButtonDown);
        controller("OnStompButtonDown", &PlayerCarController::OnStompButtonDown);
        controller("OnStompButtonUp", &PlayerCarController::OnStompButtonUp);
        controller("OnAimWeapon", &PlayerCarController::OnAimWeapon);
        controller("Turn", &PlayerCarController::Turn);
        controller("ChooseControlType", &PlayerCarController::ChooseControlType);
        controller("ChooseAimType", &PlayerCarController::ChooseAimType);
    }

private:
    using Press = void (PlayerCarController::*)(bool);
    // Returns what it gets. The parameter type does the work, since it makes the compiler choose
    // the overload that matches Press.
    static constexpr Press ForButtons(Press press) { return press; }

    void PressMoveForwardButton(bool press, bool fromAxis);
    void PressMoveBackButton(bool press, bool fromAxis);
    void PressDashButton(bool press, int direction);
    // Both flags come by reference, so a press can change the opposite direction as well as its
    // own.
    void Hold(bool& own, bool& other, bool press);
    void SetButtonsColor();

    void BindMoveButtons();
    void BindWeaponButtons();
    void BuildKeys();
    void TakeHeldDirections();

    /// None unless a fight runs, so that nothing pressed before or after it acts later.
    Car* fightingCar() const;
    void Steer();
    void AimByStrip();
    void UpdateJumpButton();
    void UpdateDashButton();
    float WheelDirection() const;
    void ProcessInput();
    void ProcessAxis();
    void TapToFight();
    void OnKeyDown(ControlAction action);
    void OnKeyUp(ControlAction action);
    ActivateWeaponButton* WeaponButton(int index) const;

    int m_playerIndex = 1;
    std::vector<Ref<ControlsPreset>> m_controlPresets;
    Ref<Object> m_weaponAimScroll;
    Ref<Camera> m_camera;
    Ref<Object> m_scrollViewAimWeapon;
    Ref<Object> m_pointerArea;  // where a press aims; a thumb that comes from there drives nothing
    DashControlsType m_dashControlsType = DashControlsType::Both;
    float m_dashArrowsDoubleClickDuration = 0.3f;
    Ref<Car> m_playerCar;
    // Each of these four stays true until something clears it, so a release that never arrives
    // would keep the car moving or turning.
    bool m_moveFrontPressed = false;
    bool m_moveBackPressed = false;
    bool m_rotateRightPressed = false;
    bool m_rotateLeftPressed = false;
    WheelControlType m_wheelControlType = WheelControlType::Auto;
    AimControlType m_aimControlType = AimControlType::None;
    // The one layout in use, against the list in m_controlPresets, whose name differs by a letter.
    // It isn't described, so it starts empty.
    Ref<ControlsPreset> m_controlsPreset;
    // A single coordinate, not a point.
    float m_previousMousePosition = 0;
    float m_weaponAngle = 0;
    // The default range reaches 45 to either side of 0. Describe doesn't list the limits.
    float m_minWeaponAngle = -45;
    float m_maxWeaponAngle = 45;
    bool horizontalControl = false;
    bool m_wasAxisForward = false;
    // A list of pairs and not a map, so several keys may share one index.
    std::vector<std::pair<Key, int>> m_weaponButtonKeys;  // -1 is the ultimate's
    std::vector<std::pair<Key, ControlAction>> m_controlButtonKeys;
    // Empty until it is made. Its header is included above because unique_ptr needs the complete
    // type to destroy it.
    std::unique_ptr<DashArrowsController> m_dashArrowsController;
};
