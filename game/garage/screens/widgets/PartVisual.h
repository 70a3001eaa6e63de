#pragma once

#include <string>

#include "engine/objects/Component.h"

/// Shows a weapon as its child.
class PartVisual : public Component {
public:
    /// Pale unless it is available; nothing for "".
    void updateVisual(const std::string& partId, bool available);
};
