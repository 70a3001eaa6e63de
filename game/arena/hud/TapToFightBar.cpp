/*
 * Fills the labels of a banner: those found below the plate share one text, while the names and
 * the description have labels of their own.
 */
#include "game/arena/hud/TapToFightBar.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<TapToFightBar> known("TapToFightBar");

void TapToFightBar::OnAuthored() {
    // Without a plate, m_texts stays as it is.
    if (!m_plateTile) return;
    auto labels = m_plateTile->GetAllBelow<Label>(true);
    m_texts.assign(labels.begin(), labels.end());
}

void TapToFightBar::SetText(const std::string& repeatingText) {
    for (auto& label : m_texts) label->text(repeatingText);
}

void TapToFightBar::SetNames(const GameModeManager::PlayerInfo& own,
                             const GameModeManager::PlayerInfo& opponent) {
    for (auto [label, driver] : {std::pair(m_ownName, &own), std::pair(m_opponentName, &opponent)}) {
        label->text(Label::Escape(driver->name));
        // The plain color is set as well, so a label that showed a VIP before loses the tint.
        label->color(driver->isVip ? m_vipColor : Color());
    }
}

void TapToFightBar::SetDescription(const std::string& descriptionText, bool isVisible) {
    if (!m_description) return;
    m_description->object().active(isVisible);
    m_description->text(descriptionText);
}
