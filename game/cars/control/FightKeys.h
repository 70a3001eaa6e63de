#pragma once

#include "engine/device/Key.h"

/// The first player's keyboard. Lessons show the first key of each list. Control and Alt stay for those who
/// are used to them, but desktops have plans of their own for both.
namespace FightKeys {

inline constexpr Key back[] = {Key::Left, Key::A};
inline constexpr Key forward[] = {Key::Right, Key::D};
inline constexpr Key jump[] = {Key::Up, Key::W};
/// Jumps too; a machine that can't dashes.
inline constexpr Key mainMove[] = {Key::Space};
inline constexpr Key weapon[] = {Key::P, Key::X, Key::LeftControl};
inline constexpr Key gadget[] = {Key::O, Key::C, Key::LeftAlt};
inline constexpr Key ultimate[] = {Key::U, Key::V};

}  // namespace FightKeys
