/*
 * Rebuilds a row of pictures from a reward and can fit the row's width to its tiles.
 * `UpdateRewards` splits the reward and makes a box picture for each part with a box and a
 * `RewardVisual` for the others. Only the latter go into `m_cachedRewards`, which
 * `GetCachedReward` searches and `UpdateSize` measures. The width is set at once and again on the
 * next frame.
 */
#include "game/economy/screens/tiles/RewardsContainer.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/Rectangle.h"
#include "game/core/ObjectUtilities.h"
#include "game/core/StableSort.h"
#include "game/economy/screens/boxes/GachaBoxVisual.h"
#include "game/economy/screens/tiles/RewardVisual.h"
#include "game/economy/screens/tiles/RewardsVisualStorage.h"

using Rewards::Reward;

static const Known<RewardsContainer> known("RewardsContainer");

void RewardsContainer::UpdateRewards(Reward& reward, Applied applied, bool isLeveledUp) {
    TransformExtentions::RemoveAllChildren(object());
    m_cachedRewards.clear();
    // This changes the caller's reward. It comes before the split, so that capped amounts that fit
    // are shown among the plain ones.
    reward.ApplyCurrencyWithCap();
    std::vector<Reward> parts = reward.SplitAndSort();
    // False sorts before true and equal parts keep their order, so gold, key, shards becomes gold,
    // shards, key.
    if (m_keysLast)
        StableSort(parts, [](const Reward& part) { return part.HasCurrency(Currency::GachaRegularKey); });
    for (const Reward& part : parts) {
        if (part.HasGacha()) {
            AddBox(part);
        } else if (RewardVisual* tile = m_rewardsVisualStorage->Create(part, object())) {
            tile->object().localScale({m_rewardScale, m_rewardScale});
            tile->IsLevelUp(isLeveledUp);
            tile->InitReceivingAnim(applied == Applied::Yes);
            m_cachedRewards.push_back(tile);
        }
    }
    UpdateSize();
    // Tiles may take their final size only after this call, so `OnFrame` measures them once more.
    m_needRealignOnNextFrame = true;
}

void RewardsContainer::AddBox(const Reward& part) {
    GachaBoxVisual* picture = GachaBoxVisual::Create(*part.gachas().front(), object());
    if (!picture) return;
    picture->object().rect()->pivot({0.5f, 0.5f});
    picture->object().localScale({m_gachaScale, m_gachaScale});
    picture->shadow(1);
    picture->glow(0);
}

RewardVisual* RewardsContainer::GetCachedReward(Currency currency) const {
    // A tile may have been destroyed since the row was built, hence the null test.
    for (RewardVisual* tile : m_cachedRewards)
        if (tile && tile->content().HasCurrency(currency)) return tile;
    return nullptr;
}

void RewardsContainer::OnFrame() {
    if (std::exchange(m_needRealignOnNextFrame, false)) UpdateSize();
}

void RewardsContainer::UpdateSize() {
    if (!m_controlWidth) return;
    // What content leaves unset is taken from this object once and kept for later calls.
    if (!m_selfRectTransform) m_selfRectTransform = &object();
    if (!m_selfHorizontalLayoutGroup) m_selfHorizontalLayoutGroup = Get<RowLayout>();
    const RowLayout* layout = m_selfHorizontalLayoutGroup;
    if (!m_selfRectTransform->rect()) return Log::Error("self rect transform not assigned");
    if (!layout) return Log::Error("self layout group not existing");
    // Starts one spacing short, because the loop adds one for each tile though there is one gap
    // fewer. Two tiles 176 wide with a spacing of 10 and a side offset of 10 give 20 - 10 + 186 +
    // 186 = 382. An empty row has just the offsets, which `m_minWidth` then raises if it is
    // larger.
    float width = 2 * m_sideOffset - (m_cachedRewards.empty() ? 0 : layout->spacing());
    for (RewardVisual* tile : m_cachedRewards)
        if (tile) width += tile->object().rect()->size().x + layout->spacing();
    width = std::max(m_minWidth, width);
    m_selfRectTransform->rect()->width(width);
    if (!m_controlParentSize) return Log::Error("control parent false");
    m_selfRectTransform->parent()->MakeRect().width(width);
}
