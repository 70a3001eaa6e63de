#pragma once

#include <map>

#include "game/store/offers/ActiveOffersDiff.h"

class OfferButton;
class ShowHideController;

/// Keeps one button in the main menu for each offer that is running out, the one that lasts longest first.
class ShopAndOfferContainer : public Component {
public:
    void ChangeOffers(const ActiveOffersDiff::Ids& removed, const ActiveOffersDiff::Ids& added,
                      bool withoutAnimations);

    void OnEnable() override;
    void OnFirstRun() override;

    static void Describe(auto& container) {
        container.Needed("m_buttonTemplate", &ShopAndOfferContainer::m_buttonTemplate);
        container.Needed("m_offersPlate", &ShopAndOfferContainer::m_offersPlate);
        container.Needed("m_backShowHideController", &ShopAndOfferContainer::m_backShowHideController);
    }

private:
    void OnOffersChanged(const ActiveOffersChanged& change) {
        ChangeOffers(change.removed, change.added, false);
    }
    void RemoveButton(const std::string& id, bool atOnce);
    void AddButton(const std::string& id, bool atOnce);
    void SortButtons();

    Ref<OfferButton> m_buttonTemplate;
    Ref<Object> m_offersPlate;
    Ref<ShowHideController> m_backShowHideController;
    std::map<std::string, Ref<OfferButton>> m_buttons;
    std::vector<Ref<OfferButton>> m_sortedVisualButtons;  // also those that are leaving
};
