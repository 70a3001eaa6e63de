/*
 * Shows one offer as a small button with its picture, colours and remaining time, and opens that
 * offer when pressed. OnCreate must come first, because the show and hide calls go through the
 * controller it finds. Init must come before a press or a comparison, as both use the offer. The
 * end of hiding is passed on through onHidden, where the owner can clean up.
 */
#include "game/store/screens/offers/OfferButton.h"

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/localization/Localization.h"
#include "game/store/offers/OffersManager.h"
#include "game/store/screens/offers/OfferCaption.h"
#include "game/store/screens/offers/OffersVisualSettings.h"
#include "game/ui/widgets/ShowHideController.h"

static const Known<OfferButton> known("OfferButton");

void OfferButton::OnCreate() {
    m_showHideController = Get<ShowHideController>();
    m_showHideController->onHidden().Add(this, &OfferButton::OnHidden);
}

void OfferButton::Init(const std::string& offerId) {
    Init(OffersManager::GetOffer(offerId));
    if (m_debugOfferId) m_debugOfferId->text(offerId);
}

// Meant for one call per button, as each call can add a copy of the picture and starts another
// caption routine. The offer must not be null.
void OfferButton::Init(Offers::SharedOffer offer) {
    m_offer = std::move(offer);
    if (auto* picture = m_offer->visual().backgroundImage())
        Copy(*picture, m_backgroundImagePlace).LayoutToSmallIcon();
    m_offer->visual().style().Paint(*m_gradient, m_rays);
    // No expiry callback is given, so the caption stays when the time is up and the button's owner
    // has to take it away.
    Offers::KeepCaption(*m_subscription, m_offer,
                        Localization::GetText(LocalizationAlias::OFFER_SMALL_BUTTON_TIMER),
                        TimeFormatter::ShortestFormat);
}

void OfferButton::Show() {
    m_showHideController->Show();
}

void OfferButton::ShowNow() {
    m_showHideController->ShowNow();
}

void OfferButton::Hide() {
    m_showHideController->Close();
}

void OfferButton::HideNow() {
    m_showHideController->HideNow();
}

void OfferButton::OnPressed() {
    OffersManager::ShowOffer(m_offer->id(), "screen").Forget();
}
