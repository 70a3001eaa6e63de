#include "game/ui/popups/BasePopupContent.h"

#include "game/core/localization/Localization.h"

static std::string TextOf(const LocalizationKey& key) {
    return key.GetLocalizationKey().empty() ? "" : Localization::GetText(key);
}

void BasePopupContent::titleId(const LocalizationKey& key) {
    title(TextOf(key));
}

void BasePopupContent::singleButton(std::string text) {
    m_singleButton = std::move(text);
    m_buttons = Buttons::Single;
}

void BasePopupContent::singleButtonId(const LocalizationKey& key) {
    singleButton(TextOf(key));
}

void BasePopupContent::doubleLeftButton(std::string text) {
    m_doubleLeftButton = std::move(text);
    m_buttons = Buttons::Double;
}

void BasePopupContent::doubleLeftButtonId(const LocalizationKey& key) {
    doubleLeftButton(TextOf(key));
}

void BasePopupContent::doubleRightButton(std::string text) {
    m_doubleRightButton = std::move(text);
    m_buttons = Buttons::Double;
}

void BasePopupContent::doubleRightButtonId(const LocalizationKey& key) {
    doubleRightButton(TextOf(key));
}

void TextPopupContent::textId(const LocalizationKey& key) {
    text(TextOf(key));
}
