#pragma once

#include <functional>
#include <optional>

#include "game/core/EventManager.h"
#include "game/ui/popups/TextPopup.h"

/// No popup is open any more.
struct AllPopupsClosed : GameEvent {};

/// Opens popups, each in a scene and on a canvas of its own, over whatever is there.
class PopupsManager : public Component {
public:
    /// `auto answer = co_await PopupsManager::Show(*m_popupTemplate, content);` ends when the popup has
    /// closed and its scene is gone. Most popups need no content.
    template <class Popup>
    static Task<typename Popup::Result> Show(const Popup& popupTemplate,
                                             std::optional<typename Popup::Content> content = std::nullopt);
    static Task<TextPopup::Result> ShowTextPopup(TextPopupContent content);

    /// Without motion; each gives the answer that it has by then.
    static void CloseAll();
    static bool hasOpenedPopups() { return m_instance && m_instance->m_openedPopupsCount > 0; }

    void OnCreate() override;

    static void Describe(auto& manager) {
        manager.Needed("m_canvasTemplate", &PopupsManager::m_canvasTemplate);
        manager.Needed("m_textPopupTemplate", &PopupsManager::m_textPopupTemplate);
    }

private:
    /// Where a popup stands, and what was there before.
    struct Place {
        Ref<Scene> scene;
        Ref<Scene> activeBefore;
    };

    static std::string nextSceneName();
    /// Makes room for a popup, which counts as open until `Leave`.
    static Place Enter();
    static Component& CreatePopup(const Component& popupTemplate);
    static Task<> Leave(Place place);

    Ref<Canvas> m_canvasTemplate;
    Ref<TextPopup> m_textPopupTemplate;
    int64_t m_sceneNameIndex = 0;
    int m_openedPopupsCount = 0;

    static Ref<PopupsManager> m_instance;
};

template <class Popup>
Task<typename Popup::Result> PopupsManager::Show(const Popup& popupTemplate,
                                                 std::optional<typename Popup::Content> content) {
    Place place = Enter();
    std::optional<typename Popup::Result> result;
    std::exception_ptr failure;
    try {
        auto& popup = dynamic_cast<Popup&>(CreatePopup(popupTemplate));
        result = co_await popup.Launch(content ? &*content : nullptr);
    } catch (...) {
        failure = std::current_exception();
    }
    co_await Leave(place);
    if (failure) std::rethrow_exception(failure);
    co_return std::move(*result);
}
