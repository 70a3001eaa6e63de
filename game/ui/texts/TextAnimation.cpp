/*
 * Builds every variant of the text once, on the first run, then steps through them in a circle as
 * frame time adds up.
 */
#include "game/ui/texts/TextAnimation.h"

#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Label.h"
#include "game/core/localization/Localization.h"

static const Known<TextAnimation> known("TextAnimation");

void TextAnimation::OnFirstRun() {
    if (!m_label) m_label = Get<Label>();
    std::string text = m_stringId.GetLocalizationKey() == "NONE" ? "" : Localization::GetText(m_stringId);
    for (auto& postfix : m_postfixes) m_texts.push_back(text + postfix);
    // Without endings the plain text is the one entry, which keeps the modulo in OnFrame from
    // dividing by zero.
    if (m_texts.empty()) m_texts.push_back(text);
    Show();
}

void TextAnimation::OnFrame() {
    timer += Clock::frameTime();
    if (timer <= m_frameTime) return;
    timer = 0;
    currentString = (currentString + 1) % m_texts.size();
    Show();
}

void TextAnimation::Show() {
    if (m_label) m_label->text(m_texts[currentString]);
}
