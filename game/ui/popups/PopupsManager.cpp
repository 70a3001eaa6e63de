/*
 * Opens each popup in a scene of its own and makes the former scene active again afterwards.
 * `Show` runs `Enter`, `CreatePopup`, the launch and then `Leave`, which also follows when the
 * launch throws, so the count stays right. The one persistent instance holds the templates, the
 * count and the scene number.
 */
#include "game/ui/popups/PopupsManager.h"

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"

static const Known<PopupsManager> known("PopupsManager");

Ref<PopupsManager> PopupsManager::m_instance;

void PopupsManager::OnCreate() {
    // A second manager destroys its own object and leaves the first in charge.
    if (m_instance) return Destroy(&object());
    m_instance = this;
    Scenes::MakePersistent(object());
}

Task<TextPopup::Result> PopupsManager::ShowTextPopup(TextPopupContent content) {
    if (!m_instance) throw std::logic_error("no popup can open before their manager exists");
    co_return co_await Show(*m_instance->m_textPopupTemplate, std::move(content));
}

void PopupsManager::CloseAll() {
    for (Scene* scene : Scenes::open())
        if (scene->name().starts_with("PopupScene"))
            for (Object* root : scene->roots()) Destroy(root);
}

std::string PopupsManager::nextSceneName() {
    // The number only goes up, so names differ: `PopupScene0`, then `PopupScene1`. `Leave` unloads
    // by this name, and `CloseAll` finds popups by its prefix.
    return Format("PopupScene{0}", m_instance->m_sceneNameIndex++);
}

PopupsManager::Place PopupsManager::Enter() {
    if (!m_instance) throw std::logic_error("no popup can open before their manager exists");
    Place place;
    place.activeBefore = Scenes::active();
    place.scene = &Scenes::Make(nextSceneName());
    // Whatever the popup creates belongs to its scene.
    Scenes::active(place.scene);
    ++m_instance->m_openedPopupsCount;
    return place;
}

Component& PopupsManager::CreatePopup(const Component& popupTemplate) {
    Object& canvas = Copy(*m_instance->m_canvasTemplate).object();
    canvas.name("Canvas");
    Component& popup = Copy(popupTemplate, &canvas);
    popup.object().name(popupTemplate.object().name());
    return popup;
}

Task<> PopupsManager::Leave(Place place) {
    if (m_instance) --m_instance->m_openedPopupsCount;
    // The count has dropped before this wait; if a popup opened during the unloading is still
    // open, the event below is not raised.
    if (place.scene) co_await Scenes::Unload(place.scene->name())->task();
    Scenes::active(place.activeBefore);
    if (!hasOpenedPopups()) EventManager::Raise(AllPopupsClosed());
}
