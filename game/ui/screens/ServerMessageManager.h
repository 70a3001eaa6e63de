#pragma once

#include "engine/objects/Component.h"

namespace GameEvents {
struct ShowServerMessage;
}
namespace ProtocolMeta {
class ServerPopup;
}

/// Puts the messages that the server has sent into the queue of windows. What has not been shown when the
/// main menu closes is lost with it.
class ServerMessageManager : public Component {
public:
    /// Texts as they are shown; an empty caption is no button.
    struct PopupInfo {
        std::string title;
        std::string description;
        std::string leftButtonText;
        std::string rightButtonText;
        std::string leftButtonAction;
        std::string rightButtonAction;
        bool closeButton = false;  ///< Only `forced` decides.
        bool forced = false;       ///< It has no cross.
    };

    void AddPopup(PopupInfo info);
    void AddPopup(std::string title, std::string description, std::string leftButtonText,
                  std::string rightButtonText, std::string leftButtonAction, std::string rightButtonAction,
                  bool closeButton);

    void OnEnable() override;

private:
    void OnShowServerMessage(const GameEvents::ShowServerMessage&) { ShowPopups(); }
    void ShowPopups();
    static PopupInfo CreatePopupInfo(const ProtocolMeta::ServerPopup& popup);
};
