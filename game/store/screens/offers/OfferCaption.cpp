#include "game/store/screens/offers/OfferCaption.h"

#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "game/core/localization/Localization.h"

/// Watches the offer and not a span of time: the back end may move its end, and the device may sleep.
Routine Offers::KeepCaption(Label& caption, SharedOffer offer, std::string pattern, TimeFormat format,
                            std::function<void()> onExpired) {
    if (offer->isOneTimeOffer()) {
        caption.text(Localization::GetText(LocalizationAlias::OFFER_ONE_TIME));
        co_return;
    }
    while (true) {
        double shown = offer->timeToEnd();
        caption.text(Format(pattern, format(shown).value));
        if (onExpired && offer->isExpired()) break;
        co_await Until([&] { return offer->timeToEnd() != shown; });
    }
    // Whoever began this may still be busy setting itself up.
    co_await NextFrame();
    onExpired();
}
