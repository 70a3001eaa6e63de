#pragma once

#include "engine/device/Key.h"

/// The first player's keyboard. Lessons show the first key of each list.
namespace FightKeys {

inline constexpr Key back[] = {Key::Left, Key::A};
inline constexpr Key forward[] = {Key::Right, Key::D};
inline constexpr Key jump[] = {Key::Up, Key::W};
/// Jumps too; a machine that can't dashes.
inline constexpr Key mainMove[] = {Key::Space};
inline constexpr Key weapon[] = {Key::LeftControl, Key::P};
inline constexpr Key gadget[] = {Key::LeftAlt, Key::O};
inline constexpr Key ultimate[] = {Key::U};

}  // namespace FightKeys
