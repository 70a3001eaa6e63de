/*
 * Presents one offer on a full-screen plate, sells it, and closes after a purchase, at expiry or
 * on the exit button. Init stores the offer before it calls its helpers, since they read picture,
 * rewards and texts from m_offer. The buy button follows CheckAvailability, which runs on
 * enabling, in Init, on profile and disconnect events and once more before buying. The purchase
 * and the exit warning wait for answers, and both check afterwards that the plate still exists.
 */
#include "game/store/screens/offers/OffersPlateController.h"

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/ObjectUtilities.h"
#include "game/core/localization/Localization.h"
#include "game/core/localization/LocalizedValues.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/economy/rewards/Reward.h"
#include "game/economy/screens/tiles/OffersRewardContainer.h"
#include "game/network/ServerEvents.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/store/screens/Connection.h"
#include "game/store/screens/offers/OfferCaption.h"
#include "game/store/screens/offers/OffersVisualSettings.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<OffersPlateController> known("OffersPlateController");

void OffersPlateController::OnEnable() {
    Listen(this, &OffersPlateController::OnProfile);
    Listen(this, &OffersPlateController::OnDisconnected);
    CheckAvailability();
    ServerAccessor::CheckConnection().Forget();
}

bool OffersPlateController::CheckAvailability() {
    // Before Init has set an offer only the connection counts; after that an invalid offer
    // disables the button too.
    bool isAvailable = ServerAccessor::connected() && (!m_offer || m_offer->isValid());
    m_buyButton->interactable(isAvailable);
    return isAvailable;
}

void OffersPlateController::Init(Offers::SharedOffer offer, std::string analyticsReason) {
    // A second call is ignored and the first offer stays. A null offer closes the plate, and
    // m_offer then remains null.
    if (m_offer) return;
    if (!offer) return Close();
    AndroidPerformanceTunerManager::Annotate(k::Scenes::OFFERS_PLATE, context::OfferPlate);
    m_offer = std::move(offer);
    m_analyticReason = std::move(analyticsReason);
    Show();
    InitVisual();
    InitRewards(m_offer->reward());
    InitTexts();
    CheckAvailability();
    m_offer->OnSeenByUser(m_analyticReason);
}

void OffersPlateController::InitVisual() {
    m_offer->visual().style().Paint(*m_horisontalGradient, m_rays);
    if (auto* picture = m_offer->visual().backgroundImage())
        TransformExtentions::FillParent(Copy(picture->object(), m_backgroundImageWrapper));
    CrossLineRoutine();
}

void OffersPlateController::InitRewards(const std::optional<Rewards::Reward>& reward) {
    if (reward) m_rewards->Init(*reward);
}

void OffersPlateController::InitTexts() {
    m_title->SetLocalizationKey(m_offer->titleId());
    m_description->SetLocalizationKey(m_offer->descriptionId());
    m_price->text(m_offer->product() ? m_offer->price() : "");
    auto oldPrice = m_offer->oldPrice();
    m_oldPriceContainer->active(oldPrice.has_value());
    m_oldPrice->text(oldPrice.value_or(""));
    m_badge->active(m_offer->hasBadge());
    m_badgeText->text(m_offer->badgeRichText());
    // An offer that has already expired does not close the plate in the middle of Init, for
    // KeepCaption waits for the next frame before it calls back. One-time offers get a fixed text
    // and never trigger the callback.
    Offers::KeepCaption(*m_subscription, m_offer, Localization::GetText(LocalizationAlias::OFFER_TIMEOUT),
                        TimeFormatter::ShortFormat, [this] { Close(); });
}

Routine OffersPlateController::CrossLineRoutine() {
    // InitVisual starts this before InitTexts has run, so measuring at the end of the frame sees
    // the texts that are set there. With bounds of 120 by 40 and margins of 0 by 10 the diagonal
    // is (120, 50), and the line gets a width of 130.
    co_await EndOfFrame();
    Vector2 diagonal = m_crossLineParent->textBounds().Size() + m_crossLineParentMargins;
    m_crossLine->rect()->width(diagonal.Length());
    m_crossLine->localAngle(diagonal.Angle());
}

void OffersPlateController::OnShowRewards() {
    m_rewards->ShowWithDuration();
}

Task<> OffersPlateController::OnPressBuyButton() {
    if (m_closing || m_buying) co_return;
    Ref<OffersPlateController> self = this;
    auto purchase = m_buying.Begin();
    m_offer->OnPurchaseClicked(m_analyticReason);
    co_await Store::AwaitConnection();
    // The wait may outlast the plate or the offer, so both are checked again, self first because
    // the other terms read members.
    bool isBought = self && !m_closing && CheckAvailability() && (co_await m_offer->Buy()).success;
    if (self && isBought) Close();
}

Task<> OffersPlateController::OnPressExitButton() {
    if (!m_offer || !m_offer->isOneTimeOffer()) co_return Close();
    Ref<OffersPlateController> self = this;
    TextPopupContent warning;
    warning.titleId(LocalizationAlias::ONE_TIME_OFFER_CLOSE_WARNING_TITLE);
    warning.textId(LocalizationAlias::ONE_TIME_OFFER_CLOSE_WARNING);
    warning.singleButtonId(LocalizationAlias::OK);
    auto answer = co_await PopupsManager::ShowTextPopup(warning);
    // Any answer other than the single button leaves the plate open.
    if (self && answer.pressedButton == BasePopupButtonType::Single) Close();
}
