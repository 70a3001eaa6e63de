/*
 * Shows one weapon: its name, its picture and a list of stat rows built anew on each Init. Closing
 * is passed on to the weapons panel, which decides what to show next.
 */
#include "game/garage/screens/slots/ItemPopup.h"

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/configuration/Config.h"
#include "game/core/ObjectUtilities.h"
#include "game/garage/screens/slots/WeaponsPanel.h"
#include "game/garage/screens/widgets/PartVisual.h"
#include "game/garage/screens/widgets/StatInfo.h"

static const Known<ItemPopup> known("ItemPopup");

void ItemPopup::Init(const std::string& carId, const std::string& itemId, const std::string& pictureId) {
    m_carId = carId;
    m_itemId = itemId;
    auto* weapon = Config::Instance()->GetWeaponConfig(itemId);
    // The ids are already stored by now, but the name, picture and rows of the last weapon stay.
    if (!weapon) return;
    weaponName->text(CarHelper::GetWeaponName(itemId));
    partVisual->updateVisual(pictureId, true);
    partVisual->object().localScale({1, 1});

    float damage = CarHelper::GetWeaponDamage(itemId, 0, CarHelper::StatType::Weapon);
    std::vector<StatData> stats = {{"damage", Format("{0}", damage)}};
    // Damage always has a row; these two appear only for weapons that have the trait.
    if (weapon->reloadTime > 0) stats.push_back({"reload time", Format("{0}", weapon->reloadTime)});
    if (weapon->autoAim) stats.push_back({"auto aim", "on"});
    ShowRows(stats);
}

void ItemPopup::ShowRows(const std::vector<StatData>& stats) {
    constexpr float gap = 10;
    TransformExtentions::RemoveAllChildren(*statsList);
    // Starts at the top edge, with y as the lower edge of the last row. In a list 400 high with
    // rows of 50, y goes from 200 to 140 and the row's center lies at 165, which leaves a gap of
    // 10 above it.
    float y = statsList->rect()->size().y / 2;
    for (const StatData& stat : stats) {
        Object& row = Copy(*statVisual, statsList);
        row.Get<StatInfo>()->Init(stat.name, stat.value);
        float height = row.rect()->size().y * row.localScale().y;
        y -= height + gap;
        row.localPosition(Vector2{0, y + height / 2});
    }
}

void ItemPopup::OnClose() {
    weaponsPanel->OnInfoPopupClosed();
}
