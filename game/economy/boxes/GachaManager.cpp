/*
 * Keeps the list of boxes built from the balance data and leads each opening from payment to
 * granted reward. The list is rebuilt at the start and whenever the configuration changes, so a
 * box may be replaced while someone still holds the old one; ids stay the way to find it. Every
 * opening here runs through `GachaBox::TryOpen` and then `HandOver`, which applies the contents
 * and collects the extras. Boxes that were paid for earlier wait in the player's progress until
 * `TakeStoredGacha` removes them.
 */
#include "game/economy/boxes/GachaManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "game/configuration/ConfigChanged.h"
#include "game/core/StableSort.h"
#include "game/economy/rewards/RewardOpening.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/player/Player.h"

namespace Gacha {

static const Known<GachaManager> known("GachaManager");

void GachaManager::OnStart() {
    // The looks must be loaded before the boxes are built, as each box copies its own. Without the
    // asset the boxes still work, with empty looks.
    m_visualSettings = Load<GachaVisualSettings>("GachaVisualSettings");
    if (!m_visualSettings)
        Log::Error(
            "Can't find GachaVisualSettings - place GachaVisualSettings asset to root of Resources folder!");
    UpdateDescriptions();
}

void GachaManager::OnEnable() {
    Listen(this, &GachaManager::OnConfigChanged);
}

void GachaManager::UpdateDescriptions() {
    m_gachaBoxes.clear();
    for (const auto& row : Config::RawGacha()) {
        Box box = GachaBox::FromRaw(row, m_visualSettings ? m_visualSettings->FindVisual(row.visualId)
                                                          : GachaVisualSettings::Visual());
        // A later row with the same id replaces the earlier box but keeps its position: rows A, B,
        // A give the second A, then B.
        auto same = std::ranges::find(m_gachaBoxes, row.id, &GachaBox::id);
        (same == m_gachaBoxes.end() ? m_gachaBoxes.emplace_back() : *same) = box;
    }
}

Box GachaManager::GetGachaBox(std::string_view gachaId) {
    const auto& boxes = Instance()->m_gachaBoxes;
    auto found = std::ranges::find(boxes, gachaId, &GachaBox::id);
    return found == boxes.end() ? nullptr : *found;
}

Box GachaManager::GetGachaBoxWithId(std::string_view gachaId, GachaPlace place) {
    Box box = GetGachaBox(gachaId);
    return box && box->place() == place ? box : nullptr;
}

Box GachaManager::GetGachaBoxForCurrency(Currency currency) {
    for (const Box& box : Instance()->m_gachaBoxes)
        if (!box->isFree() && box->price().currency == currency) return box;
    return nullptr;
}

std::vector<Box> GachaManager::GetGachaBoxesForPlace(GachaPlace place) {
    std::vector<Box> boxes = Instance()->m_gachaBoxes;
    std::erase_if(boxes, [=](const Box& box) { return box->place() != place; });
    // Boxes of equal priority keep the order of their rows.
    StableSort(boxes, &GachaBox::placePriority);
    return boxes;
}

std::vector<Box> GachaManager::GetGachaBoxes(const std::vector<std::string>& gachaIds) {
    std::vector<Box> boxes;
    for (const std::string& id : gachaIds) {
        if (Box box = GetGachaBox(id))
            boxes.push_back(box);
        else
            Log::In("gacha").Error("Unknown gacha '{0}' is left out of its reward", id);
    }
    return boxes;
}

Task<> GachaManager::TryOpenGacha(Box gachaBox, bool preserveBackground, bool alreadyClaimed,
                                  bool openAllAvailableGachas) {
    // Checked before `TryOpen`, so that nothing is paid for an opening that can't be shown.
    if (RewardOpening::isRunning()) co_return;
    auto reward = co_await gachaBox->TryOpen(alreadyClaimed);
    if (!reward) co_return;
    Task<> shown = RewardOpening::Show(gachaBox, *reward, preserveBackground, openAllAvailableGachas);
    // The reward is applied before the wait for the scene, so the player has it even if the scene
    // is cut short.
    HandOver(*reward, *gachaBox);
    co_await shown;
}

Task<> GachaManager::TryOpenAllStoredGachas(bool preserveBackground) {
    if (RewardOpening::isRunning()) co_return;
    // The box has left the save at this point, so it goes on as already claimed: no price and no
    // timer restart.
    if (Box box = TakeStoredGacha()) co_await TryOpenGacha(box, preserveBackground, true, true);
}

Task<std::optional<Rewards::Reward>> GachaManager::TryOpenAndApply(Box gachaBox, bool alreadyClaimed,
                                                                   SinglePrice specialPrice, bool isReopen) {
    auto reward = co_await gachaBox->TryOpen(alreadyClaimed, specialPrice, isReopen);
    if (reward) HandOver(*reward, *gachaBox);
    co_return reward;
}

void GachaManager::HandOver(const Rewards::Reward& reward, const GachaBox& gachaBox) {
    RewardsManager::ApplyGachaReward(reward, gachaBox);
    // Throws away extras of the previous box that nobody fetched, so the list holds those of this
    // box alone.
    TakeExtras();
    if (!Player::ads().noAdsPurchased) return;
    for (int i = 0; i < gachaBox.GetAdditionaRewardCount(); ++i)
        if (auto extra = ApplyAdditionalParts(gachaBox)) Instance()->m_extras.push_back(*extra);
}

std::vector<Rewards::Reward> GachaManager::TakeExtras() {
    return std::exchange(Instance()->m_extras, {});
}

std::optional<Rewards::Reward> GachaManager::ApplyAdditionalParts(const GachaBox& gachaBox) {
    auto extra = gachaBox.GetAdditionalParts();
    // A roll without shards returns before the counter, which therefore counts granted extras
    // only.
    if (!extra) return std::nullopt;
    ++Player::ads().additionalRewardCount;
    RewardsManager::ApplyReward(*extra, "additional_reward");
    return extra;
}

bool GachaManager::HasStoredGachas() {
    return FirstStoredGacha().has_value();
}

Box GachaManager::TakeStoredGacha() {
    auto index = FirstStoredGacha();
    if (!index) return nullptr;
    auto& stored = Player::progress().gachaStoredRewardsToOpen;
    auto entry = stored.begin() + static_cast<ptrdiff_t>(*index);
    // Not null, because `FirstStoredGacha` returns only the index of an entry whose box is known.
    Box box = GetGachaBox(entry->gachaId);
    // The reason is set on the shared box and stays there after this opening. An empty one leaves
    // the present reason alone.
    if (!entry->reason.empty()) box->analyticsReason(entry->reason);
    // Comes last, since the id and the reason are read from the entry.
    stored.erase(entry);
    return box;
}

std::optional<size_t> GachaManager::FirstStoredGacha() {
    const auto& stored = Player::progress().gachaStoredRewardsToOpen;
    for (size_t i = 0; i < stored.size(); ++i) {
        const std::string& id = stored[i].gachaId;
        if (GetGachaBox(id)) return i;
        // `insert` succeeds once per id, so repeated calls don't repeat the error. The search goes
        // on past unknown entries, and they don't block a known one behind them.
        if (Instance()->m_unknownStoredIds.insert(id).second)
            Log::In("gacha").Error("Stored gacha '{0}' is unknown and goes on waiting", id);
    }
    return std::nullopt;
}

}  // namespace Gacha
