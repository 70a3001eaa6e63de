#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/arena/modes/GameModeManager.h"

class Label;

/// The banner before a fight, which may repeat its text.
class TapToFightBar : public Component {
public:
    void SetText(const std::string& repeatingText);
    /// Who meets whom. VIPs are written in gold.
    void SetNames(const GameModeManager::PlayerInfo& own, const GameModeManager::PlayerInfo& opponent);
    void SetDescription(const std::string& descriptionText, bool isVisible);

    void OnAuthored() override;

    static void Describe(auto& bar) {
        bar("m_texts", &TapToFightBar::m_texts);
        bar("m_plateTile", &TapToFightBar::m_plateTile);
        bar("m_ownName", &TapToFightBar::m_ownName);
        bar("m_opponentName", &TapToFightBar::m_opponentName);
        bar("m_vipColor", &TapToFightBar::m_vipColor);
        bar("m_description", &TapToFightBar::m_description);
    }

private:
    std::vector<Ref<Label>> m_texts;  // all below the plate
    Ref<Object> m_plateTile;
    Ref<Label> m_ownName;
    Ref<Label> m_opponentName;
    Color m_vipColor;
    Ref<Label> m_description;
};
