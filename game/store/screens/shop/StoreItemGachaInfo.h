/*
 * Holds the templates and places for a list that folds out of a box's plate. SetInfoList fills the
 * content and makes the list available, after which OnInfoButton flips between list and picture.
 * The plate with the list is shown exactly when the picture and the info button are hidden.
 */
#pragma once

#include "engine/objects/Component.h"

class ShopItemInfoLine;
namespace Rewards {
class RewardRange;
}

/// The list of what a box may hold, which folds out in place of its picture.
class StoreItemGachaInfo : public Component {
public:
    /// Chances are percentages, from the common rarity upward.
    void SetInfoList(const Rewards::RewardRange& range, const std::vector<int>& chances,
                     std::string analyticsId);
    void OnInfoButton();

    static void Describe(auto& info) {
        using Own = StoreItemGachaInfo;
        info.Needed("m_rewardElement", &Own::m_rewardElement);
        info.Needed("m_infoButton", &Own::m_infoButton);
        info.Needed("m_infoPlate", &Own::m_infoPlate);
        info.Needed("m_infoContent", &Own::m_infoContent);
        info.Needed("m_infoLine", &Own::m_infoLine);
        info.Needed("m_infoLineGroup", &Own::m_infoLineGroup);
        info.Needed("m_infoGroupElement", &Own::m_infoGroupElement);
        info("OnInfoButton", &Own::OnInfoButton);
    }

private:
    Ref<Object> m_rewardElement;
    Ref<Object> m_infoButton;
    Ref<Object> m_infoPlate;
    Ref<Object> m_infoContent;
    // Copied once per currency. The group template below is copied once, for the parts, and the
    // element template once per rarity, into the group's container.
    Ref<ShopItemInfoLine> m_infoLine;
    Ref<ShopItemInfoLine> m_infoLineGroup;
    Ref<ShopItemInfoLine> m_infoGroupElement;
    // Nothing sets this back to false, so the list remains available once it has been filled.
    bool m_infoAvailable = false;
    bool m_infoShown = false;
    std::string m_analyticsId;
};
