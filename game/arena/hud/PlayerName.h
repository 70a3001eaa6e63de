#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"
#include "game/terms/Rarity.h"

class Label;
class TextFader;

/// The name beside a health bar, with a crown for VIPs.
class PlayerName : public Component {
public:
    void SetIsVIP(bool vip);
    void SetPlayerName(const std::string& name);
    /// Behind the letters lies the colour of the car's rarity.
    void SetShadow(Cars::Rarity rarity);

    static void Describe(auto& name) {
        name("m_textFader", &PlayerName::m_textFader);
        name("m_name", &PlayerName::m_name);
        name("m_nameVIPColor", &PlayerName::m_nameVIPColor);
    }

private:
    Ref<TextFader> m_textFader;
    Ref<Label> m_name;
    Color m_nameVIPColor;
    bool m_isVIP = false;
};
