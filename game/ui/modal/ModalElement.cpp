#include "game/ui/modal/ModalElement.h"

#include "game/core/scenes/SceneLoader.h"
#include "game/ui/canvases/CanvasManager.h"
#include "game/ui/modal/ModalManager.h"

bool ModalElement::IsMainMenuOnTop() {
    const Scene* top = CanvasManager::topActiveScene();
    // While another screen loads, the menu may be seen for the last time.
    return top && top->name() == k::Scenes::MAIN_SCENE && !SceneLoader::instance().isBusy();
}

void ModalElement::OnEnable() {
    ModalManager::Register(*this);
}

void ModalElement::OnDisable() {
    ModalManager::Unregister(*this);
}

Task<> ModalElement::Show() {
    Ref<ModalElement> self = this;
    co_await EndOfFrame();
    // Its screen may have closed in this very frame.
    if (!self || !isOn()) co_return;
    co_await InnerShow();
    if (self && m_showOnce) Destroy(this);
}
