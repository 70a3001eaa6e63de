#pragma once

#include "engine/objects/Component.h"
#include "game/terms/Rarity.h"

class Image;
class Label;

/// The name of a rarity on a plate, both in its colour.
class RarityVisualBlock : public Component {
public:
    void Init(Cars::Rarity rarity);

    static void Describe(auto& block) {
        block("m_rarityText", &RarityVisualBlock::m_rarityText);
        block("m_back", &RarityVisualBlock::m_back);
        block("m_tintsText", &RarityVisualBlock::m_tintsText);
    }

private:
    Ref<Label> m_rarityText;
    Ref<Image> m_back;
    bool m_tintsText = true;  // not on a plate that is filled with the same colour
};
