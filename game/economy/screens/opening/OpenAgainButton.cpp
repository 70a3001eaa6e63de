/*
 * Fills a reopen button with the box's picture and either a count of free openings or a gem price
 * with the earlier price beside it.
 */
#include "game/economy/screens/opening/OpenAgainButton.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/economy/boxes/GachaBox.h"
#include "game/economy/screens/boxes/GachaBoxVisual.h"

static const Known<OpenAgainButton> known("OpenAgainButton");

void OpenAgainButton::Init(const Gacha::GachaBox& box, int freeBoxes, int gemsReopenAttempt) {
    GachaBoxVisual::Fill(box, *m_gachaContainer);
    // A free button stops here, before the price labels, which need not be bound for it.
    if (m_isFree) return m_gachaBadgeCounter->text(std::to_string(freeBoxes));
    const int price = box.GetReopenPrice(gemsReopenAttempt).count;
    const int oldPrice = box.GetPreviousDifferentOpenPrice(gemsReopenAttempt).count;
    m_priceText->text(GetGemsText(price));
    m_oldPriceText->text(GetGemsText(oldPrice));
    // The old price appears only beside a lower one: with 80 now and 100 before it shows, with 100
    // and 100 it does not.
    m_oldPriceText->object().active(price < oldPrice && !box.reopenPriceSequence().empty());
}

std::string OpenAgainButton::GetGemsText(int price) {
    return Rewards::Reward::FromCurrencies({{Currency::Gems, price}})
        .GetTextRepresentation("", false, true, true);
}
