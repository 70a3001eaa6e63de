#pragma once

#include <optional>

#include "engine/objects/Component.h"

class Label;

/// Makes its label say what another one says, as that one's shadow. Without a given source it takes the first
/// label below itself, or else above.
class TextShadow : public Component {
public:
    void UpdateText();
    /// The first one that is not on the own object, or none.
    Label* GetOtherText(const std::vector<Label*>& labels) const;

    void OnFirstRun() override;
    void OnLateFrame() override { UpdateText(); }

    static void Describe(auto& shadow) {
        shadow("m_currentText", &TextShadow::m_currentText);
        shadow("m_sourceText", &TextShadow::m_sourceText);
        shadow("m_autoAddShadowsToIcons", &TextShadow::m_autoAddShadowsToIcons);
    }

private:
    Ref<Label> m_currentText;
    Ref<Label> m_sourceText;
    bool m_autoAddShadowsToIcons = true;
    std::optional<std::string> m_copied;  // as the source had it
};
