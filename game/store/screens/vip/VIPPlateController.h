/*
 * Binds the labels, gold block and buttons of the VIP screen and keeps the two packs on sale. Init
 * has to be called after opening: it takes the reason, looks up the packs and fills the labels.
 * Both purchase buttons end in PurchaseElement, which differs only by the pack it is given.
 */
#pragma once

#include "game/store/purchases/StoreItemInfo.h"
#include "game/store/screens/FullScreenPlate.h"

class Button;
class Label;

/// The screen that tells what a VIP gets and sells two periods of it.
class VIPPlateController : public FullScreenPlate {
public:
    // Only the first call counts; later ones return at once and keep the first reason.
    void Init(std::string analyticsReason);

    void OnPurchase1Clicked() { PurchaseElement(m_item1).Forget(); }
    void OnPurchase2Clicked() { PurchaseElement(m_item2).Forget(); }
    void OnPressExitButton() { Close(); }

    void OnEnable() override;

    static void Describe(auto& plate) {
        using Own = VIPPlateController;
        FullScreenPlate::Describe(plate);
        plate.Needed("m_discountRewardValue", &Own::m_discountRewardValue);
        plate.Needed("m_bonusRewardValue", &Own::m_bonusRewardValue);
        plate.Needed("m_nickname", &Own::m_nickname);
        plate.Needed("m_days1", &Own::m_days1);
        plate.Needed("m_price1", &Own::m_price1);
        plate.Needed("m_days2", &Own::m_days2);
        plate.Needed("m_price2", &Own::m_price2);
        plate.Needed("m_price2Old", &Own::m_price2Old);
        plate.Needed("m_goldRewardValue", &Own::m_goldRewardValue);
        plate.Needed("m_goldBlock", &Own::m_goldBlock);
        // The one optional part of this class: InitVisual tests it before use, unlike the others.
        plate("m_goldBlockSeparator", &Own::m_goldBlockSeparator);
        plate("OnPurchase1Clicked", &Own::OnPurchase1Clicked);
        plate("OnPurchase2Clicked", &Own::OnPurchase2Clicked);
        plate("OnPressExitButton", &Own::OnPressExitButton);
    }

private:
    void InitVisual();
    void LogEvent(std::string_view name, std::string_view id) const;
    Task<> PurchaseElement(StoreItem item);

    Ref<Label> m_discountRewardValue;
    Ref<Label> m_bonusRewardValue;
    Ref<Label> m_nickname;  // the player's own, in gold
    Ref<Label> m_days1;
    Ref<Label> m_price1;  // each price lies in its button
    Ref<Label> m_days2;
    Ref<Label> m_price2;
    // Shown only when both products are known and the first period has a length.
    Ref<Label> m_price2Old;
    Ref<Label> m_goldRewardValue;
    Ref<Object> m_goldBlock;
    Ref<Object> m_goldBlockSeparator;

    std::optional<std::string> m_analyticReason;
    // Null until Init, or when the store has no such item; a press then does nothing.
    StoreItem m_item1;
    StoreItem m_item2;
};
