/*
 * Declares what the no-ads offer, its thank-you popup and its shop plate bind by name in Describe.
 * Only the offer keeps state that changes: the item found in OnCreate, a mark for a running
 * purchase and a mark for closing, which together decide whether a press may start a purchase.
 */
#pragma once

#include "game/store/purchases/StoreItemInfo.h"
#include "game/store/screens/Buying.h"
#include "game/ui/popups/UnmanagedPopup.h"

/// Offers to buy the ads off. All its texts are optional.
class NoAdsPopup : public Component {
public:
    void OnBuyPressed();
    void Close();

    void OnCreate() override;
    void OnFirstRun() override;

    static void Describe(auto& popup) {
        popup.Needed("m_noAdsPopup", &NoAdsPopup::m_noAdsPopup);
        popup("m_popupTitle", &NoAdsPopup::m_popupTitle);
        popup("m_firstDescriptionLine", &NoAdsPopup::m_firstDescriptionLine);
        popup("m_secondDescriptionLine", &NoAdsPopup::m_secondDescriptionLine);
        popup("m_buyButton", &NoAdsPopup::m_buyButton);
        popup("OnBuyPressed", &NoAdsPopup::OnBuyPressed);
        popup("Close", &NoAdsPopup::Close);
    }

private:
    void InitPrice();
    Task<> PurchaseElement();

    // The popup that Close shuts. It is used without a null check, and so bound as needed, unlike
    // the labels.
    Ref<UnmanagedPopup<>> m_noAdsPopup;
    Ref<Label> m_popupTitle;
    Ref<Label> m_firstDescriptionLine;
    Ref<Label> m_secondDescriptionLine;
    Ref<Label> m_buyButton;
    // Set by Close and never reset; from then on no new purchase starts.
    bool m_isClosing = false;
    Buying m_buying;
    // Null until InitPrice finds the item; no purchase can start without it.
    StoreItem m_item;
};

/// Thanks the player for it.
class NoAdsResultPopup : public Component {
public:
    void OnCreate() override;

    static void Describe(auto& popup) {
        popup("m_title", &NoAdsResultPopup::m_title);
        popup("m_description", &NoAdsResultPopup::m_description);
        popup("m_button", &NoAdsResultPopup::m_button);
    }

private:
    Ref<Label> m_title;
    Ref<Label> m_description;
    Ref<Label> m_button;
};

/// What its plate in the shop says of it.
class NoAdsShopPlate : public Component {
public:
    void OnCreate() override;

    static void Describe(auto& plate) { plate("m_description", &NoAdsShopPlate::m_description); }

private:
    Ref<Label> m_description;
};
