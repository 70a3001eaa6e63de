/*
 * Paints a plate and a label for a rarity, either of which may be absent.
 */
#include "game/garage/screens/widgets/RarityVisualBlock.h"

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/cars/assembly/CarHelper.h"

static const Known<RarityVisualBlock> known("RarityVisualBlock");

void RarityVisualBlock::Init(Cars::Rarity rarity) {
    Color color = CarHelper::GetRarityColor(rarity);
    // The plate comes before the label's test, so a block without text is still coloured.
    if (m_back) m_back->color(color);
    if (!m_rarityText) return;
    if (m_tintsText) m_rarityText->color(color);
    m_rarityText->text(CarHelper::GetRarityLocalization(rarity, true));
}
