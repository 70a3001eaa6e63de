#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class Label;

/// The banner before a fight, which may repeat its text.
class TapToFightBar : public Component {
public:
    void SetText(const std::string& repeatingText);
    /// Who meets whom.
    void SetNames(const std::string& ownName, const std::string& opponentName);
    void SetDescription(const std::string& descriptionText, bool isVisible);

    void OnAuthored() override;

    static void Describe(auto& bar) {
        bar("m_texts", &TapToFightBar::m_texts);
        bar("m_plateTile", &TapToFightBar::m_plateTile);
        bar("m_ownName", &TapToFightBar::m_ownName);
        bar("m_opponentName", &TapToFightBar::m_opponentName);
        bar("m_description", &TapToFightBar::m_description);
    }

private:
    std::vector<Ref<Label>> m_texts;  // all below the plate
    Ref<Object> m_plateTile;
    Ref<Label> m_ownName;
    Ref<Label> m_opponentName;
    Ref<Label> m_description;
};
