/*
 * Fills one line of a box's contents with a name, a count and an icon or colour. The three ways in
 * choose these for a currency, for parts or for a rarity, and all of them leave the wording of the
 * count to SetRange.
 */
#include "game/store/screens/shop/ShopItemInfoLine.h"

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/core/localization/Localization.h"
#include "game/economy/screens/tiles/RewardSprites.h"
#include "game/economy/wallet/CurrencyManager.h"

static const Known<ShopItemInfoLine> known("ShopItemInfoLine");

void ShopItemInfoLine::Init(Currency currency, int min, int max, bool asPercent) {
    // A currency without a sprite leaves the icon as it was.
    if (Ref<Sprite> icon = m_rewardSprites->GetCurrencySprite(currency)) m_icon->sprite(icon);
    m_name->text(CurrencyManager::GetCurrencyName(currency));
    SetRange(min, max, asPercent);
}

void ShopItemInfoLine::InitForParts(int min, int max) {
    if (Ref<Sprite> icon = m_rewardSprites->GetPartsSprite()) m_icon->sprite(icon);
    m_name->text(Localization::GetText(LocalizationAlias::PARTS));
    SetRange(min, max, false);
}

// The icon keeps its sprite here and takes on the rarity's colour, as do name and count. The
// percentage is passed as both ends of the range, so 25 reads "25%".
void ShopItemInfoLine::Init(Cars::Rarity rarity, int percent) {
    m_name->text(CarHelper::GetRarityLocalization(rarity, true));
    SetRange(percent, percent, true);
    Color color = CarHelper::GetRarityColor(rarity);
    m_icon->color(color);
    m_name->color(color);
    m_count->color(color);
}

void ShopItemInfoLine::SetRange(int min, int max, bool asPercent) {
    // Equal ends or a negative max print min alone: 5 and 5 give "5", while 5 and 10 give "5 -
    // 10", or "5% - 10%" as percentages.
    m_count->text(
        Format(min == max || max < 0 ? "{0}{2}" : "{0}{2} - {1}{2}", min, max, asPercent ? "%" : ""));
}
