#include "game/arena/hud/TapToFightBar.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<TapToFightBar> known("TapToFightBar");

void TapToFightBar::OnAuthored() {
    if (!m_plateTile) return;
    auto labels = m_plateTile->GetAllBelow<Label>(true);
    m_texts.assign(labels.begin(), labels.end());
}

void TapToFightBar::SetText(const std::string& repeatingText) {
    for (auto& label : m_texts) label->text(repeatingText);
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
