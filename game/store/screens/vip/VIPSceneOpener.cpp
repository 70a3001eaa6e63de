/*
 * Opens the VIP scene and hands its controller the reason. The callback holds a copy, so the
 * opener may be gone by the time it runs.
 */
#include "game/store/screens/vip/VIPSceneOpener.h"

#include "game/core/scenes/ScenesManager.h"
#include "game/store/screens/vip/VIPPlateController.h"

static const Known<VIPSceneOpener> known("VIPSceneOpener");

void VIPSceneOpener::Open() {
    ScenesManager::OpenWithController<VIPPlateController>(
        k::Scenes::VIP_PLATE,
        [reason = m_reason](VIPPlateController* plate) {
            if (!plate) return;
            plate->Init(reason);
            Scenes::active(plate->object().scene());
        },
        nullptr, false);
}
