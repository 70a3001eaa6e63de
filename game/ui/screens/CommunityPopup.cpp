/*
 * Passes the configured channel address to `Links::OpenInGame` on a press, and does nothing if it
 * is empty.
 */
#include "game/ui/screens/CommunityPopup.h"

#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "game/ui/Links.h"

static const Known<CommunityPopup> known("CommunityPopup");

void CommunityPopup::OnCommunityBtnPressed() {
    const std::string& address = Config::Settings()->discordChannel;
    if (!address.empty()) Links::OpenInGame(address);
}
