/*
 * Shows the text or picture of a key and refreshes it when the language changes.
 * `BasicLocalizeValue` listens to the manager's event while enabled and calls the virtual
 * `Localize`, in which the derived classes look up their value and hand it to a label or an image.
 */
#include "game/core/localization/LocalizedValues.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/core/localization/LocalizationManager.h"

namespace VLocalizationSystem {

static const Known<LocalizeGUIText> knownGuiText("LocalizeGUIText");
static const Known<LocalizeText> knownText("LocalizeText");
static const Known<LocalizeSprite> knownSprite("LocalizeSprite");

void BasicLocalizeValue::SetLocalizationKey(const LocalizationKey& value) {
    m_key = value;
    Localize();
}

void BasicLocalizeValue::OnEnable() {
    LocalizationManager::OnLanguageWasChanged.Add(this, &BasicLocalizeValue::Localize);
    // The language may have changed while the component was off and not listening.
    Localize();
}

void BasicLocalizeValue::OnDisable() {
    LocalizationManager::OnLanguageWasChanged.Remove(this, &BasicLocalizeValue::Localize);
}

std::string LocalizeGUIText::GetLocalizedTextForKey() const {
    return LocalizationManager::instance().GetLocalizedTextForKey(m_key);
}

void LocalizeGUIText::Localize() {
    // An empty key leaves the label as it is and avoids a lookup that would log a warning.
    if (m_key.GetLocalizationKey().empty()) return;
    // Looked up on first use and then kept; a label given in the data takes precedence.
    if (!textMesh) textMesh = Get<Label>();
    if (!textMesh) return Log::Error("Problem With text Localization ->{0}", object().name());
    textMesh->text(GetLocalizedTextForKey());
}

void LocalizeSprite::Localize() {
    if (m_key.GetLocalizationKey().empty()) return;
    if (!m_sprite) m_sprite = Get<Image>();
    if (!m_sprite) return Log::Error("Problem With sprite Localization ->{0}", object().name());
    m_sprite->sprite(Load<Sprite>(LocalizationManager::instance().GetLocalizedSpriteInfoForKey(m_key)));
}

}  // namespace VLocalizationSystem
