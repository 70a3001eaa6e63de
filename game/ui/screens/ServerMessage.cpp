/*
 * Turns one PopupInfo into a text popup, waits for the pressed button and runs the action that
 * belongs to it. The answer names only the kind of button, so ContentOf and ActionOf have to agree
 * on which side a single button came from.
 */
#include "game/ui/screens/ServerMessage.h"

#include "engine/objects/Known.h"
#include "game/ui/Links.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<ServerMessage> known("ServerMessage");

namespace {

using PopupInfo = ServerMessageManager::PopupInfo;

TextPopupContent ContentOf(const PopupInfo& info) {
    TextPopupContent content;
    content.title(info.title);
    content.text(info.description);
    content.hasCloseButton = !info.forced;
    // With one caption empty the sum is simply the other: "" and "OK" give a single button "OK".
    if (info.leftButtonText.empty() || info.rightButtonText.empty()) {
        content.singleButton(info.leftButtonText + info.rightButtonText);
    } else {
        content.doubleLeftButton(info.leftButtonText);
        content.doubleRightButton(info.rightButtonText);
    }
    return content;
}

std::string ActionOf(const PopupInfo& info, BasePopupButtonType button) {
    switch (button) {
        case BasePopupButtonType::Single:
            // The single button may stand for either side, so the side with a caption gives the
            // action; without captions there is none.
            if (!info.leftButtonText.empty()) return info.leftButtonAction;
            return info.rightButtonText.empty() ? "" : info.rightButtonAction;
        case BasePopupButtonType::DoubleLeft:
            return info.leftButtonAction;
        case BasePopupButtonType::DoubleRight:
            return info.rightButtonAction;
        case BasePopupButtonType::Close:
            break;
    }
    return "";
}

}  // namespace

bool ServerMessage::needToShow() {
    return IsMainMenuOnTop();
}

Task<> ServerMessage::InnerShow() {
    m_showOnce = true;
    PopupInfo info = m_popupInfo;  // the menu may close under the popup
    auto answer = co_await PopupsManager::ShowTextPopup(ContentOf(info));
    HandleAction(ActionOf(info, answer.pressedButton));
}

void ServerMessage::HandleAction(const std::string& action) {
    // Only the beginning has to match. An empty action, as after the cross, opens nothing.
    if (action.starts_with("internal://update"))
        Links::OpenStorePage();
    else if (!action.empty())
        Links::OpenInBrowser(action);
}
