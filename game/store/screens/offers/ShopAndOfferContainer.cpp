/*
 * Keeps the offer buttons in line with the active offers, taking them from the manager on the
 * first run and from change events later. m_buttons holds the current button for each ID, while
 * m_sortedVisualButtons also keeps the leaving ones in order until they are destroyed.
 * ChangeOffers removes, adds, shows or hides the backing, and sorts last, when the new buttons are
 * in place.
 */
#include "game/store/screens/offers/ShopAndOfferContainer.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "game/store/offers/OffersManager.h"
#include "game/store/screens/offers/OfferButton.h"
#include "game/ui/widgets/ShowHideController.h"

static const Known<ShopAndOfferContainer> known("ShopAndOfferContainer");

void ShopAndOfferContainer::OnEnable() {
    Listen(this, &ShopAndOfferContainer::OnOffersChanged);
}

void ShopAndOfferContainer::OnFirstRun() {
    if (!OffersManager::isOffersAvailable()) return;
    auto ids = OffersManager::activeOfferIds();
    ChangeOffers({}, {ids.begin(), ids.end()}, true);
}

void ShopAndOfferContainer::ChangeOffers(const ActiveOffersDiff::Ids& removed,
                                         const ActiveOffersDiff::Ids& added, bool withoutAnimations) {
    // Removal comes first, so an ID in both lists can get a fresh button instead of losing the one
    // just added.
    for (const auto& id : removed) RemoveButton(id, withoutAnimations);
    for (const auto& id : added) AddButton(id, withoutAnimations);
    ShowHideController& back = *m_backShowHideController;
    if (m_buttons.empty())
        withoutAnimations ? back.HideNow() : back.Hide();
    else
        withoutAnimations ? back.ShowNow() : back.Show();
    SortButtons();
}

void ShopAndOfferContainer::RemoveButton(const std::string& id, bool atOnce) {
    // Taken out of the map at once, though the button may still be animating. The backing can then
    // hide along with the last button, and the same ID can be added again meanwhile.
    auto entry = m_buttons.extract(id);
    if (!entry) return;
    OfferButton* button = entry.mapped();
    // Added before hiding starts, so that it is already in place if hiding ends at once.
    button->onHidden().Add(Handler<>(button, [button] { Destroy(&button->object()); }));
    atOnce ? button->HideNow() : button->Hide();
}

void ShopAndOfferContainer::AddButton(const std::string& id, bool atOnce) {
    auto offer = OffersManager::GetOffer(id);
    if (!offer || offer->isOneTimeOffer() || m_buttons.contains(id)) return;
    OfferButton& button = Copy(*m_buttonTemplate, m_offersPlate);
    button.object().name(m_buttonTemplate->object().name());
    button.Init(id);
    atOnce ? button.ShowNow() : button.Show();
    m_buttons[id] = &button;
    m_sortedVisualButtons.push_back(&button);
}

void ShopAndOfferContainer::SortButtons() {
    std::erase_if(m_sortedVisualButtons, [](auto& button) { return !button; });
    std::ranges::sort(m_sortedVisualButtons, [](auto& a, auto& b) { return a->CompareTo(*b) < 0; });
    int last = static_cast<int>(m_offersPlate->children().size()) - 1;
    // Each button in turn moves to the end: from the children X, C, A, B the sorted A, B, C give
    // X, A, B, C. Children that are not offer buttons therefore end up in front.
    for (auto& button : m_sortedVisualButtons) button->object().siblingIndex(last);
}
