/*
 * Fills the wheel with the configured age groups, keeps the latest valid choice as the result and
 * lets the button through once.
 */
#include "game/services/screens/consent/CoppaPopup.h"

#include "engine/objects/Known.h"
#include "game/configuration/Config.h"

namespace Coppa {

static const Known<CoppaPopup> known("CoppaPopup");

void CoppaPopup::InitVisual(const Content*) {
    m_coppaScroller->Init(Config::coppa() ? Config::coppa()->ageGroups : std::vector<std::string>());
}

void CoppaPopup::OnAgeChanged(const CoppaScroller::Age& age) {
    // The press fixes the answer, even if the wheel still turns afterwards.
    if (m_buttonPressed) return;
    if (Button* button = m_baseVisualController->singleButton()) button->interactable(age.isValid);
    if (!age.isValid) return;
    m_result.playerAgeRange = age.text;
    m_result.inited = true;
}

void CoppaPopup::OnButton(BasePopupButtonType buttonType) {
    if (m_buttonPressed || !m_result.inited) return;
    m_buttonPressed = true;
    UnmanagedPopup::OnButton(buttonType);
}

}  // namespace Coppa
