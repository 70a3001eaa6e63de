#pragma once

#include "engine/objects/Component.h"

/// The tutorial of a fight scene. It has no lessons yet.
class TutorialController : public Component {};
