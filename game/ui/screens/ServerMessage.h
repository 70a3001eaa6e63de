#pragma once

#include "game/ui/modal/ModalElement.h"
#include "game/ui/screens/ServerMessageManager.h"

/// One message of the server, shown once over the main menu.
class ServerMessage : public ModalElement {
public:
    const ServerMessageManager::PopupInfo& popupInfo() const { return m_popupInfo; }
    void popupInfo(ServerMessageManager::PopupInfo value) { m_popupInfo = std::move(value); }

    /// Opens a web address, or the game's page in the store for "internal://update".
    static void HandleAction(const std::string& action);

    bool needToShow() override;
    ModalType type() const override { return ModalType::ServerMessage; }

protected:
    Task<> InnerShow() override;

private:
    ServerMessageManager::PopupInfo m_popupInfo;
};
