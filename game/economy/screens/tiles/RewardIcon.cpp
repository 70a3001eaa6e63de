/*
 * Draws a single picture for a reward id inside its own object. `SetReward` stores the id and the
 * pivot, and `UpdateVisual` rebuilds the picture from nothing: it looks the reward up, splits it,
 * picks one part and shows a currency sprite, the shard sprite, a box or a machine. An unknown id
 * counts as an empty reward, and a reward without parts leaves the icon empty.
 */
#include "game/economy/screens/tiles/RewardIcon.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/core/ObjectUtilities.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/screens/boxes/GachaBoxVisual.h"
#include "game/economy/wallet/CurrencyVisualSettings.h"

namespace Components {

static const KnownAsset<RewardVisualSettings> knownSettings("RewardVisualSettings");
static const Known<RewardIcon> known("RewardIcon");

void RewardIcon::SetReward(const std::string& rewardId, Vector2 pivot) {
    // The same id again changes nothing, not even the pivot. If the reward behind an id has
    // changed, call `UpdateVisual`.
    if (rewardId == m_rewardId) return;
    m_rewardId = rewardId;
    m_forcePivot = pivot;
    UpdateVisual();
}

void RewardIcon::UpdateVisual() {
    TransformExtentions::RemoveAllChildren(object());
    const auto parts = RewardsManager::GetReward(m_rewardId).value_or(Rewards::Reward()).SplitAndSort();
    if (parts.empty()) return;
    const auto boxed = std::ranges::find_if(parts, [](auto& part) { return part.HasGacha(); });
    // For a reward of gold and a box, with the gold sorted first, the box is shown if
    // `m_prefersBox` is set and the gold if not.
    const Rewards::Reward& first = m_prefersBox && boxed != parts.end() ? *boxed : parts.front();
    // Capped amounts count only where the part has no plain ones.
    const auto& amounts = first.currencies().empty() ? first.currenciesWithCap() : first.currencies();
    if (!amounts.empty()) {
        ShowImage(m_settings->currencySettings().GetSprite(amounts.front().first));
    } else if (!first.shards().empty()) {
        ShowImage(m_settings->shardIcon());
    } else if (!first.HasGacha()) {
        // `cars()` is read unchecked: a part without amounts, shards and boxes must hold a
        // machine.
        CarHelper::SpawnUiCar(object().MakeRect(), first.cars().front(), true, 0,
                              AspectFitter::Mode::FitInParent, Alignment::LowerCenter, false, false);
    } else if (GachaBoxVisual* box = GachaBoxVisual::Create(*first.gachas().front(), object())) {
        box->shadow(0);
        box->object().rect()->pivot(m_forcePivot);
        box->FitInParent();
    }
}

void RewardIcon::ShowImage(Ref<Sprite> sprite) {
    Object& picture = CreateObject("Image", &object());
    TransformExtentions::FillParent(picture);
    auto& image = picture.Add<Image>();
    image.sprite(sprite);
    image.keepsAspect(true);
    image.takesInput(false);
}

}  // namespace Components
