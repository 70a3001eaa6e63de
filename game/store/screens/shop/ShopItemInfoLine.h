/*
 * Declares a line that stands for a currency, for parts or for a rarity, depending on which
 * initialiser is called. Currencies and parts carry a range, a rarity a single percentage. A line
 * can also head a group and take further lines into its container.
 */
#pragma once

#include "engine/objects/Component.h"
#include "game/terms/Currency.h"
#include "game/terms/Rarity.h"

class Image;
class Label;
class RewardSprites;

/// One line in the list of what a box may hold.
class ShopItemInfoLine : public Component {
public:
    void Init(Currency currency, int min, int max, bool asPercent);
    void InitForParts(int min, int max);
    void Init(Cars::Rarity rarity, int percent);
    /// For the lines below a group's head.
    Object* GetContainer() const { return m_container; }

    static void Describe(auto& line) {
        line("m_container", &ShopItemInfoLine::m_container);
        line.Needed("m_icon", &ShopItemInfoLine::m_icon);
        line.Needed("m_name", &ShopItemInfoLine::m_name);
        line.Needed("m_count", &ShopItemInfoLine::m_count);
        line.Needed("m_rewardSprites", &ShopItemInfoLine::m_rewardSprites);
    }

private:
    void SetRange(int min, int max, bool asPercent);

    // Not marked as needed: StoreItemGachaInfo asks for it on its group line alone.
    Ref<Object> m_container;
    Ref<Image> m_icon;
    Ref<Label> m_name;
    Ref<Label> m_count;
    Ref<RewardSprites> m_rewardSprites;
};
