#pragma once

#include "engine/objects/Component.h"
#include "game/core/localization/LocalizationKey.h"

class Label;

/// Shows a text with one ending after the other, such as the dots of "Searching...".
class TextAnimation : public Component {
public:
    void OnFirstRun() override;
    void OnFrame() override;

    static void Describe(auto& animation) {
        animation("m_stringId", &TextAnimation::m_stringId);
        animation("m_postfixes", &TextAnimation::m_postfixes);
        animation("m_label", &TextAnimation::m_label);
        animation("m_frameTime", &TextAnimation::m_frameTime);
    }

private:
    void Show();

    LocalizationKey m_stringId{"NONE"};  // which stands for no text
    std::vector<std::string> m_postfixes;
    Ref<Label> m_label;  // the own object's unless given
    float m_frameTime = 0.5f;

    std::vector<std::string> m_texts;  // one for each ending
    float timer = 0;
    size_t currentString = 0;
};
