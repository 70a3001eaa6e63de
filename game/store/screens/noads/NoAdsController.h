#pragma once

#include "game/ui/modal/ModalElement.h"
#include "game/ui/popups/UnmanagedPopup.h"

/// Offers no-ads by itself in the main menu: never to a new player, once a run at most, and only after a
/// pause.
class NoAdsController : public ModalElement {
public:
    bool needToShow() override;
    ModalType type() const override { return ModalType::NoAds; }

    static void Describe(auto& controller) {
        ModalElement::Describe(controller);
        controller.Needed("m_popupTemplate", &NoAdsController::m_popupTemplate);
    }

protected:
    Task<> InnerShow() override;

private:
    Ref<UnmanagedPopup<>> m_popupTemplate;

    /// Something that lives as long as the run in which the offer was considered.
    static inline Ref<Component> m_checkedThisSession;
};
