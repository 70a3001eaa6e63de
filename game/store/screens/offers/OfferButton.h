/*
 * Declares a button that holds its offer and puts four plain calls in front of its animation
 * controller. The owner copies it, calls Init, shows it, and listens to onHidden to learn when
 * hiding has ended.
 */
#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "game/store/offers/Offer.h"

class Gradient;
class Image;
class Label;
class ShowHideController;

/// An offer in the main menu: its picture and the time that is left.
class OfferButton : public Component {
public:
    // Looks the offer up by ID and also writes that ID into the debug label, if there is one.
    void Init(const std::string& offerId);
    void Init(Offers::SharedOffer offer);

    void Show();
    void ShowNow();
    void Hide();
    void HideNow();
    Event<>& onHidden() { return m_onHidden; }

    // Both buttons need their offers first, since neither pointer is checked.
    int CompareTo(const OfferButton& other) const { return m_offer->CompareTo(*other.m_offer); }
    void OnPressed();

    void OnCreate() override;

    static void Describe(auto& button) {
        button.Needed("m_backgroundImagePlace", &OfferButton::m_backgroundImagePlace);
        button.Needed("m_gradient", &OfferButton::m_gradient);
        button("m_rays", &OfferButton::m_rays);
        button.Needed("m_subscription", &OfferButton::m_subscription);
        button("m_debugOfferId", &OfferButton::m_debugOfferId);
        button("OnPressed", &OfferButton::OnPressed);
    }

private:
    void OnHidden() { m_onHidden(); }

    Ref<Object> m_backgroundImagePlace;
    Ref<Gradient> m_gradient;
    std::vector<Ref<Image>> m_rays;
    Ref<Label> m_subscription;
    Ref<Label> m_debugOfferId;
    // Raised when m_showHideController reports that it is hidden; ShopAndOfferContainer destroys a
    // removed button then.
    Event<> m_onHidden;
    Ref<ShowHideController> m_showHideController;
    Offers::SharedOffer m_offer;
};
