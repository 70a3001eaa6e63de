#pragma once

#include "game/ui/popups/UnmanagedPopup.h"

struct StoreInitialized;
namespace GameEvents {
struct NoAdsPurchased;
}

/// Opens the no-ads offer, and is there for as long as it can be bought.
class NoAdsButton : public Component {
public:
    void OnPressed();

    void OnEnable() override;
    void OnFirstRun() override { UpdateButton(); }

    static void Describe(auto& button) {
        button.Needed("m_button", &NoAdsButton::m_button);
        button.Needed("m_popupTemplate", &NoAdsButton::m_popupTemplate);
        button("OnPressed", &NoAdsButton::OnPressed);
    }

private:
    void UpdateButton();
    void OnNoAdsPurchased(const GameEvents::NoAdsPurchased&) { UpdateButton(); }
    void OnStoreInitialized(const StoreInitialized&) { UpdateButton(); }

    Ref<Object> m_button;
    Ref<UnmanagedPopup<>> m_popupTemplate;
};
