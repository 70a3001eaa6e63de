#include "game/services/screens/consent/CoppaPopup.h"

#include "engine/objects/Known.h"

namespace Coppa {

static const Known<CoppaPopup> known("CoppaPopup");

void CoppaPopup::OnAgeChanged(const std::string& text, bool isValid) {
    if (m_buttonPressed) return;
    if (Button* button = m_baseVisualController->singleButton()) button->interactable(isValid);
    if (!isValid) return;
    m_result.playerAgeRange = text;
    m_result.inited = true;
}

void CoppaPopup::OnButton(BasePopupButtonType buttonType) {
    if (m_buttonPressed || !m_result.inited) return;
    m_buttonPressed = true;
    UnmanagedPopup::OnButton(buttonType);
}

}  // namespace Coppa
