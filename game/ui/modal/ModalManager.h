#pragma once

#include <vector>

#include "game/core/EventManager.h"
#include "game/ui/canvases/CanvasManager.h"
#include "game/ui/modal/CarUnlockAnimationStarted.h"
#include "game/ui/modal/ModalOrderingSettings.h"
#include "game/ui/popups/PopupsManager.h"

/// Opens the windows that want to open by themselves, one at a time, the most important first, and none while
/// a popup is open or a screen loads.
class ModalManager : public Component {
public:
    // Without a manager these do nothing.
    static void Register(IModalElement& element);
    static void Unregister(IModalElement& element);
    /// To be called when an element may want to show that didn't before.
    static void RequestShow();

    static bool canShowModalElement() { return !PopupsManager::hasOpenedPopups(); }
    /// One pass over the list.
    Task<> Show();
    /// For developers: a line for each element, with an arrow at the one that the pass has reached.
    std::vector<std::string> infoElements() const;

    void OnCreate() override;
    void OnEnable() override;

private:
    using Element = Ref<IModalElement>;

    void Add(IModalElement& element);
    int PriorityOf(const Element& element) const;
    void OnAllPopupsClosed(const AllPopupsClosed&) { RequestShow(); }
    void OnTopCanvasChanged(const OnCanvasChanged&) { RequestShow(); }
    void OnCarUnlockStarted(const CarUnlockAnimationStarted&) { RequestShow(); }
    Task<> ShowAll();

    std::vector<Element> m_elements;
    Ref<ModalOrderingSettings> m_orderingSettings;
    bool m_hasShowRequest = false;
    bool m_alreadyShow = false;
    int m_lastShownElementIndex = -1;

    static Ref<ModalManager> m_instance;
};
