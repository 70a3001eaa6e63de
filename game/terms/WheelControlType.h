#pragma once

/// How the player's buttons drive the wheels.
enum class WheelControlType { Auto = 0, Full = 1, Reverse = 2, Hybrid = 3, Hold = 4, Slider = 5 };
