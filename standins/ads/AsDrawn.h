#pragma once

#include "engine/objects/Component.h"

/// Gives an image the size and the pivot of its picture, so that the parts of a machine fit together on a
/// canvas as they do in the world.
class AsDrawn : public Component {
public:
    void OnCreate() override;
};
