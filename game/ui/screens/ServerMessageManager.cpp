/*
 * Takes the popups waiting in ServerAccessor and makes a ServerMessage object for each. This
 * happens when the component is enabled and again at each ShowServerMessage event, both by way of
 * ShowPopups.
 */
#include "game/ui/screens/ServerMessageManager.h"

#include "engine/objects/Known.h"
#include "game/core/localization/OptionalText.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/ui/modal/ShowServerMessage.h"
#include "game/ui/screens/ServerMessage.h"
#include "protocol_meta.pb.h"

static const Known<ServerMessageManager> known("ServerMessageManager");

void ServerMessageManager::OnEnable() {
    // Fetches what arrived before this component was listening; the event brings the rest.
    ShowPopups();
    Listen(this, &ServerMessageManager::OnShowServerMessage);
}

void ServerMessageManager::ShowPopups() {
    auto* server = ServerAccessor::Instance();
    if (!server) return;
    // The server's list is swapped for an empty one, so that a popup is queued once although two
    // paths lead here.
    for (auto& popup : std::exchange(server->serverPopups, {})) AddPopup(CreatePopupInfo(*popup));
}

ServerMessageManager::PopupInfo ServerMessageManager::CreatePopupInfo(
    const ProtocolMeta::ServerPopup& popup) {
    // The four texts go through OptionalText as keys, while the actions are copied as they are,
    // because HandleAction reads them literally.
    auto text = [](const std::string& key) { return OptionalText(LocalizationKey(key)); };
    return {.title = text(popup.title()),
            .description = text(popup.description()),
            .leftButtonText = text(popup.leftbuttontext()),
            .rightButtonText = text(popup.rightbuttontext()),
            .leftButtonAction = popup.leftbuttonaction(),
            .rightButtonAction = popup.rightbuttonaction(),
            .closeButton = popup.closebutton(),
            .forced = popup.forced()};
}

void ServerMessageManager::AddPopup(PopupInfo info) {
    Create<ServerMessage>("ServerPopup", &object()).popupInfo(std::move(info));
}

void ServerMessageManager::AddPopup(std::string title, std::string description, std::string leftButtonText,
                                    std::string rightButtonText, std::string leftButtonAction,
                                    std::string rightButtonAction, bool closeButton) {
    // The list ends before `forced`, which stays false: a popup added this way has a cross,
    // whatever closeButton says.
    AddPopup({std::move(title), std::move(description), std::move(leftButtonText), std::move(rightButtonText),
              std::move(leftButtonAction), std::move(rightButtonAction), closeButton});
}
