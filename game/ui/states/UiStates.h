#pragma once

/// What the match screen knows of the fight, and what follows for its elements.
namespace UiStates {

/// Facts of the fight.
enum class LogicParameter {
    Ingame_PreFight = 0,
    Ingame_Fight = 1,
    Ingame_LeftArrowButtonPressed = 2,
    Ingame_RightArrowButtonPressed = 3,
    Ingame_JumpButtonPressed = 4,
    Ingame_DashButtonPressed = 5,
};

/// What an element can be told.
enum class UiParameter { Hidden = 0, Faded = 1, Active = 2, Entitled = 3 };

/// Elements that are told together.
enum class Group {
    Ingame_Curtain = 0,
    Ingame_Control = 1,
    Ingame_PlayerNames = 2,
    Ingame_ButtonWeapons = 3,
    Ingame_ButtonSpecialMovements = 4,
    Ingame_ButtonJump = 5,
    Ingame_ButtonDash = 6,
    Ingame_ButtonLeftArrow = 7,
    Ingame_ButtonRightArrow = 8,
};

}  // namespace UiStates
