#pragma once

/// With what the player aims, if at all: sticks on the weapon buttons, a strip beside them, or the pointer.
enum class AimControlType { None = 0, Sticks = 1, Strip = 2, Pointer = 3 };
