#pragma once

#include "engine/objects/Description.h"

/// The fields that clips, calls and debug screens reach on an object itself: `active`, `position`, `depth`,
/// `angle`, `scale`, and in the interface `size`, `pivot`, `anchorMin`, `anchorMax`. A position in the
/// interface is the anchored one.
namespace ObjectFields {
const ::Description& Description();
}
