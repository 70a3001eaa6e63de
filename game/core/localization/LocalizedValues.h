#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/localization/LocalizationKey.h"

namespace VLocalizationSystem {

/// Keeps something on its object in the current language: `"LocalizeGUIText": { "key": "TAP_TO_FIGHT" }`.
class BasicLocalizeValue : public Component {
public:
    std::string key() const { return m_key.GetLocalizationKey(); }
    /// Counts at once, also while the component is off.
    void SetLocalizationKey(const LocalizationKey& value);
    virtual void Localize() = 0;

    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& value) { value("key", &BasicLocalizeValue::key, &BasicLocalizeValue::key); }

protected:
    LocalizationKey m_key;

private:
    void key(const std::string& value) { m_key = LocalizationKey(value); }
};

/// A label of the interface.
class LocalizeGUIText : public BasicLocalizeValue {
public:
    std::string GetLocalizedTextForKey() const;
    void Localize() override;

    static void Describe(auto& text) {
        BasicLocalizeValue::Describe(text);
        text("textMesh", &LocalizeGUIText::textMesh);
    }

private:
    Ref<Label> textMesh;  // the own object's unless given
};

/// The same for a text in the world.
class LocalizeText : public LocalizeGUIText {};

/// A picture that differs between languages.
class LocalizeSprite : public BasicLocalizeValue {
public:
    void Localize() override;

    static void Describe(auto& sprite) {
        BasicLocalizeValue::Describe(sprite);
        sprite("m_sprite", &LocalizeSprite::m_sprite);
    }

private:
    Ref<Image> m_sprite;
};

}  // namespace VLocalizationSystem

using VLocalizationSystem::BasicLocalizeValue;
using VLocalizationSystem::LocalizeGUIText;
using VLocalizationSystem::LocalizeSprite;
using VLocalizationSystem::LocalizeText;
