/*
 * Declares the popup's binding to the scene and the ids it was last opened with, which others can
 * read back through CarId and ItemId.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class Label;
class PartVisual;
class WeaponsPanel;

/// Tells what a weapon of the slot garage can do.
class ItemPopup : public Component {
public:
    // One row of the list, with its value already formatted as text.
    struct StatData {
        std::string name;
        std::string value;
    };

    // Can be called again for another weapon. The machine's id is only stored and does not affect
    // the stats.
    void Init(const std::string& carId, const std::string& itemId, const std::string& pictureId);
    const std::string& CarId() const { return m_carId; }
    const std::string& ItemId() const { return m_itemId; }
    void OnClose();

    static void Describe(auto& own) {
        own.Needed("statVisual", &ItemPopup::statVisual);
        own.Needed("statsList", &ItemPopup::statsList);
        own.Needed("weaponName", &ItemPopup::weaponName);
        own.Needed("partVisual", &ItemPopup::partVisual);
        own.Needed("weaponsPanel", &ItemPopup::weaponsPanel);
        own("OnClose", &ItemPopup::OnClose);
    }

private:
    void ShowRows(const std::vector<StatData>& stats);

    // Copied once for each row; it needs a StatInfo.
    Ref<Object> statVisual;
    Ref<Object> statsList;
    Ref<Label> weaponName;
    Ref<PartVisual> partVisual;
    Ref<WeaponsPanel> weaponsPanel;
    std::string m_carId;
    std::string m_itemId;
};
