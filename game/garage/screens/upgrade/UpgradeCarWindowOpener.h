#pragma once

#include <functional>
#include <string>

#include "engine/objects/Component.h"

/// Opens the upgrade window over the screen that it is in.
class UpgradeCarWindowOpener : public Component {
public:
    /// Is called when the window has closed, if the opener is still there.
    std::function<void()> updateUi;

    void Show(const std::string& carId);
};
