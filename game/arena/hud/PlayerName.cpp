/*
 * Writes a driver's name with its VIP and rarity marks.
 */
#include "game/arena/hud/PlayerName.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/ui/states/TextFader.h"

static const Known<PlayerName> known("PlayerName");

void PlayerName::SetIsVIP(bool vip) {
    m_isVIP = vip;
    if (vip && m_textFader) m_textFader->SetDefaultColor(m_nameVIPColor);
}

// Reads m_isVIP, so SetIsVIP has to come first. Only the name is escaped; the sprite tag must
// remain markup.
void PlayerName::SetPlayerName(const std::string& name) {
    m_name->text((m_isVIP ? "<sprite name=RPGold>" : "") + Label::Escape(name));
}

void PlayerName::SetShadow(Cars::Rarity rarity) {
    m_name->ownMaterial().Set("_UnderlayColor", CarHelper::GetRarityColor(rarity));
}
