#pragma once

#include <functional>
#include <string>

#include "engine/objects/Component.h"

/// Opens the upgrade window over the screen that it is in.
class UpgradeCarWindowOpener : public Component {
public:
    /// Is called when the window has closed, if the opener is still there.
    const std::function<void()>& updateUi() const { return m_updateUi; }
    void updateUi(std::function<void()> callback) { m_updateUi = std::move(callback); }

    void Show(const std::string& carId);

private:
    std::function<void()> m_updateUi;
};
