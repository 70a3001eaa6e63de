/*
 * Keeps one label's text and on/off state equal to another's. The first run settles which labels
 * are meant, and UpdateText then copies in every late frame, remembering the last source text to
 * skip needless writes.
 */
#include "game/ui/texts/TextShadow.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<TextShadow> known("TextShadow");

namespace {

std::string Replaced(std::string text, std::string_view from, std::string_view to) {
    // Goes on behind the inserted text: "<sprite tint=1" itself contains "<sprite", so searching
    // from the same place would never end.
    for (size_t at = text.find(from); at != std::string::npos; at = text.find(from, at + to.size()))
        text.replace(at, from.size(), to);
    return text;
}

std::string WithTintedIcons(const std::string& text) {
    return Replaced(Replaced(text, "tint=0", "tint=1"), "<sprite", "<sprite tint=1");
}

}  // namespace

void TextShadow::OnFirstRun() {
    if (!m_currentText) m_currentText = Get<Label>();
    // A source that is the own label would only copy itself, so it is dropped and searched for
    // anew.
    if (m_sourceText.SameAs(m_currentText)) m_sourceText = nullptr;
    if (!m_sourceText) m_sourceText = GetOtherText(object().GetAllBelow<Label>(true));
    if (!m_sourceText && object().parent()) m_sourceText = object().parent()->GetAbove<Label>();
    UpdateText();
}

Label* TextShadow::GetOtherText(const std::vector<Label*>& labels) const {
    auto other = std::ranges::find_if(labels, [this](Label* one) { return &one->object() != &object(); });
    return other == labels.end() ? nullptr : *other;
}

void TextShadow::UpdateText() {
    if (!m_currentText || !m_sourceText) return;
    m_currentText->enabled(m_sourceText->isOn());
    // Compares the source's untinted text, since the shown one may differ from it.
    if (m_copied == m_sourceText->text()) return;
    m_copied = m_sourceText->text();
    m_currentText->text(m_autoAddShadowsToIcons ? WithTintedIcons(*m_copied) : *m_copied);
}
