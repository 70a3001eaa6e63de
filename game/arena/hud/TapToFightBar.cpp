#include "game/arena/hud/TapToFightBar.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<TapToFightBar> known("TapToFightBar");

void TapToFightBar::SetText(const std::string& repeatingText) {
    for (Label* label : m_plateTile->GetAllBelow<Label>(true)) label->text(repeatingText);
}

void TapToFightBar::SetNames(const std::string& ownName, const std::string& opponentName) {
    m_ownName->text(Label::Escape(ownName));
    m_opponentName->text(Label::Escape(opponentName));
}

void TapToFightBar::SetDescription(const std::string& descriptionText, bool isVisible) {
    if (!m_description) return;
    m_description->object().active(isVisible);
    m_description->text(descriptionText);
}
