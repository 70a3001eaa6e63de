#pragma once

#include <string>

#include "engine/objects/Component.h"

class Label;

/// The banner before a fight, which may repeat its text.
class TapToFightBar : public Component {
public:
    void SetText(const std::string& repeatingText);
    /// Who meets whom.
    void SetNames(const std::string& ownName, const std::string& opponentName);
    void SetDescription(const std::string& descriptionText, bool isVisible);

    static void Describe(auto& bar) {
        bar("m_plateTile", &TapToFightBar::m_plateTile);
        bar("m_ownName", &TapToFightBar::m_ownName);
        bar("m_opponentName", &TapToFightBar::m_opponentName);
        bar("m_description", &TapToFightBar::m_description);
    }

private:
    Ref<Object> m_plateTile;  // every label below it shows the text
    Ref<Label> m_ownName;
    Ref<Label> m_opponentName;
    Ref<Label> m_description;
};
