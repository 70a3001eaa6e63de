/*
 * Adds a text and the pressed button to the base popup; without content the label keeps what the
 * template has.
 */
#include "game/ui/popups/TextPopup.h"

#include "engine/objects/Known.h"

static const Known<TextPopup> known("TextPopup");

void TextPopup::OnButton(BasePopupButtonType buttonType) {
    m_result.pressedButton = buttonType;
    BasePopup::OnButton(buttonType);
}

void TextPopup::InitVisual(const TextPopupContent* content) {
    BasePopup::InitVisual(content);
    if (content && m_text) m_text->text(content->text());
}
