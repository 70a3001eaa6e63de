/*
 * Shows the player's name and its first letter, on enabling and again at each profile update.
 */
#include "game/garage/screens/menu/PlayerPlate.h"

#include "engine/base/Utf8.h"
#include "engine/objects/Known.h"
#include "game/player/Player.h"

static const Known<PlayerPlate> known("PlayerPlate");

void PlayerPlate::OnEnable() {
    Listen(this, &PlayerPlate::OnProfileUpdated);
    UpdateUI();
}

void PlayerPlate::UpdateUI() {
    const std::string& name = Player::passport().name;
    m_playerName->text(Label::Escape(name));
    // The letter is cut from the raw name and escaped afterwards, so that no escape sequence is
    // split.
    m_initial->text(Label::Escape(Utf8::Utf16Start(name, 1)));
}
