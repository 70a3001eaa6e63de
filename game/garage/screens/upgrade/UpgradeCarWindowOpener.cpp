/*
 * Opens the upgrade scene for a machine and reports back when it closes.
 */
#include "game/garage/screens/upgrade/UpgradeCarWindowOpener.h"

#include "engine/objects/Known.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/garage/screens/upgrade/UpgradeCarWindow.h"

static const Known<UpgradeCarWindowOpener> known("UpgradeCarWindowOpener");

void UpgradeCarWindowOpener::Show(const std::string& carId) {
    // The id is captured by copy, since the reference may not outlive this call, and the opener by
    // Ref, since it may be destroyed while the window is open.
    ScenesManager::OpenWithController<UpgradeCarWindow>(
        k::Scenes::UPGRADE_CAR,
        [carId](UpgradeCarWindow* window) {
            if (window) window->Init(carId, true);
        },
        [self = Ref<UpgradeCarWindowOpener>(this)] {
            if (self && self->m_updateUi) self->m_updateUi();
        },
        true, ScenesManager::ActionWithBackgroundCanvases::DisableCanvas);
}
