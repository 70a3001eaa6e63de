/*
 * Fills in the texts of a popup; the setters that take a key look it up and pass the text to the
 * plain setter, so the button layout is chosen in one place.
 */
#include "game/ui/popups/BasePopupContent.h"

#include "game/core/localization/OptionalText.h"

void BasePopupContent::titleId(const LocalizationKey& key) {
    title(OptionalText(key));
}

void BasePopupContent::singleButton(std::string text) {
    m_singleButton = std::move(text);
    // The last call decides: naming the single button after a double one returns to the single
    // layout, though the other texts are kept.
    m_buttons = Buttons::Single;
}

void BasePopupContent::singleButtonId(const LocalizationKey& key) {
    singleButton(OptionalText(key));
}

void BasePopupContent::doubleLeftButton(std::string text) {
    m_doubleLeftButton = std::move(text);
    // One of the two is enough to choose this layout; the other button's text stays as it was.
    m_buttons = Buttons::Double;
}

void BasePopupContent::doubleLeftButtonId(const LocalizationKey& key) {
    doubleLeftButton(OptionalText(key));
}

void BasePopupContent::doubleRightButton(std::string text) {
    m_doubleRightButton = std::move(text);
    m_buttons = Buttons::Double;
}

void BasePopupContent::doubleRightButtonId(const LocalizationKey& key) {
    doubleRightButton(OptionalText(key));
}

void TextPopupContent::textId(const LocalizationKey& key) {
    text(OptionalText(key));
}
