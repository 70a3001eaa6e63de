/*
 * Builds a row of reward tiles, each inside a copy of an animated container template, and brings
 * them in one at a time or all at once. `Init` clears the row, lets `AddReward` fill
 * `m_containers`, then has `EqualiseSizes` give the tiles one height. `ShowWithDurationAsync`
 * stores a `Wait` on the last unseen container and starts `ShowRoutine`. That wait ends through
 * `EndWaits` when its container is shown or removed, or when the row is built anew or destroyed.
 */
#include "game/economy/screens/tiles/OffersRewardContainer.h"

#include <algorithm>
#include <limits>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/core/ObjectUtilities.h"
#include "game/economy/screens/tiles/RewardVisual.h"
#include "game/economy/screens/tiles/RewardsVisualStorage.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/garage/screens/widgets/StarsBar.h"
#include "game/ui/animation/AnimatedContainer.h"

using Rewards::Reward;

static const Known<OffersRewardContainer> known("OffersRewardContainer");

namespace {

void Resize(AnimatedContainer& container, Vector2 size) {
    container.baseSize(size);
    container.rectTransform().size(size);
}

}  // namespace

void OffersRewardContainer::Init(const Reward& reward) {
    std::vector<Reward> parts = reward.SplitAndSort();
    std::ranges::reverse(parts);
    Init(parts);
}

void OffersRewardContainer::Init(const std::vector<Reward>& rewards) {
    TransformExtentions::RemoveAllChildren(object());
    m_containers.clear();
    for (const Reward& reward : rewards) {
        // Tiles added before a machine with a level stay. With gold, a machine of level 3 and
        // shards, in this order, the row has one tile for the gold, and the plate stands for the
        // rest.
        if (TryShowEvolution(reward)) break;
        AddReward(&reward, false);
    }
    EqualiseSizes();
    // The old containers are gone and can't report that they are shown, so whoever waited for one
    // is released here.
    EndWaits(nullptr);
}

bool OffersRewardContainer::TryShowEvolution(const Reward& reward) {
    if (!m_evolvePlate || reward.cars().empty()) return false;
    const int level = CarHelper::GetCarSettingsInfo(reward.cars().front()).level;
    if (level <= 0) return false;
    m_evolvePlate->active(true);
    m_evolvePlate->GetBelow<StarsBar>(true)->Init(UpgradeManager::GetCarTier(level));
    return true;
}

AnimatedContainer* OffersRewardContainer::AddReward(const Reward* reward, bool isHidden) {
    Ref<RewardVisual> tile;
    if (!isHidden)
        tile = reward ? m_rewardsVisualStorage->Create(*reward, object()) : nullptr;
    else if (RewardVisual* hidden = m_rewardsVisualStorage->GetHidden())
        tile = &Copy(*hidden, &object());
    else
        Log::Error("no tile for a hidden reward");
    if (!tile) return nullptr;

    AnimatedContainer& container = Copy(*m_containerTemplate, &object());
    container.child(&tile->object());
    // The container must take the tile's size before the tile begins to follow the size of its
    // parent.
    Resize(container, tile->object().rect()->size());
    tile->FitInParent();
    m_containers.push_back(&container);
    // `isNew` lives in the callback and is cleared at the first showing, whether or not the
    // animation is wanted, so the shard bar fills at most once per tile.
    container.onShown().Add({this, [this, tile, shown = &container, isNew = true]() mutable {
                                 if (std::exchange(isNew, false) && m_showReceivingAnimation)
                                     tile->InitReceivingAnim(true);
                                 EndWaits(shown);
                             }});
    return &container;
}

// Shrinks every tile to the lowest height and keeps its proportions: beside a tile 180 high, one
// of 176 by 216 becomes about 147 by 180. A tile added later by `AddExtraReward` keeps its own
// size.
void OffersRewardContainer::EqualiseSizes() {
    float height = std::numeric_limits<float>::max();
    for (AnimatedContainer* container : m_containers) height = std::min(height, container->baseSize().y);
    for (AnimatedContainer* container : m_containers)
        Resize(*container, {height * container->baseSize().x / container->baseSize().y, height});
}

void OffersRewardContainer::RemoveReward(AnimatedContainer* container) {
    if (!container) return;
    // This comes before the waits end, because a resumed caller may show the row again, and
    // `ShowWithDurationAsync` copies this list.
    std::erase(m_containers, container);
    // Whoever waits goes on with the tiles that stay.
    Object* removed = &container->object();
    removed->active(false);
    EndWaits(container);
    Destroy(removed);
}

Task<> OffersRewardContainer::ShowWithDurationAsync() {
    std::vector<Ref<AnimatedContainer>> coming = m_containers;
    std::erase_if(coming, [](AnimatedContainer* container) { return container->IsShown(); });
    if (coming.empty()) return Task<>::Done();
    // The containers come in list order, so waiting for the last is enough. The task is taken
    // before the routine starts, since `EndWaits` may already empty `m_waits` while it runs.
    Task<> shown = m_waits.emplace_back(Wait{coming.back(), {}}).done.task();
    ShowRoutine(std::move(coming));
    return shown;
}

// Works on its own list of references, so a change to `m_containers` during a pause doesn't
// disturb the loop. A container that is gone by its turn is passed over but still takes its pause.
Routine OffersRewardContainer::ShowRoutine(std::vector<Ref<AnimatedContainer>> containers) {
    for (AnimatedContainer* container : containers) {
        if (container) container->Show();
        co_await Seconds(m_showItemDuration);
    }
}

void OffersRewardContainer::ShowNow() {
    // A routine still running would go on to call `Show` on containers that are already up.
    Routine::StopAll(*this);
    for (AnimatedContainer* container : m_containers) container->ShowNow();
}

void OffersRewardContainer::EndWaits(const AnimatedContainer* container) {
    // Those who waited may begin to wait anew.
    for (Wait& wait : std::exchange(m_waits, {})) {
        // Null ends all waits. Otherwise those for other containers go back into the list: with
        // waits for B and C, showing B completes the first and keeps the second.
        if (!container || wait.last == container)
            wait.done.Complete();
        else
            m_waits.push_back(std::move(wait));
    }
}
