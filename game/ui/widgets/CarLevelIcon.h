#pragma once

#include "engine/objects/Component.h"
#include "game/terms/Rarity.h"

class Label;

/// The level badge of a machine, counted from 1 for people.
class CarLevelIcon : public Component {
public:
    void InitLevelIcon(int level, Cars::Rarity rarity);

    static void Describe(auto& icon) { icon.Needed("m_text", &CarLevelIcon::m_text); }

private:
    Ref<Label> m_text;
};
