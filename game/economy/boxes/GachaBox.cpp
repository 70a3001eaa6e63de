/*
 * Turns a row of balance data into a box, then answers what it costs, when it is ready and what a
 * roll of it gives. The box holds only the rules; the last opening and the skipped time lie in the
 * player's data under the box's id, so they outlive a rebuilt box. `TryOpen` ties the parts
 * together: it checks `progress`, takes the price, restarts the timer and rolls with
 * `ChooseReward`. It hands the reward back without applying it.
 */
#include "game/economy/boxes/GachaBox.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/EnumNames.h"
#include "game/configuration/Config.h"
#include "game/core/RandomUtilities.h"
#include "game/economy/rewards/RewardRange.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/network/ServerTime.h"
#include "game/player/Player.h"

namespace Gacha {

using Rewards::Reward;

// Building

Box GachaBox::FromRaw(const ConfigLoader::Gacha& row, GachaVisualSettings::Visual visual) {
    Box box = std::make_shared<GachaBox>();
    box->m_id = row.id;
    box->m_analyticsType = row.analyticsType;
    box->m_analyticsReason = row.analyticsReason;
    // A negative timer counts as 0, which makes the box ready at once.
    box->m_openingDurationInSeconds = std::max(0, row.timer);
    if (row.hasDifferentChancesToAvailableCarShards)
        box->m_chanceToAvailableCarShards = row.chanceToAvailableCarShards;
    // `price` takes any count other than 0 for a real price, so a negative one must become 0 here.
    // With both counts at 0 the box is free and goes by its timer.
    box->m_keysPrice = std::max(0, row.keys);
    box->m_specialKeysPrice = std::max(0, row.specialKeys);
    box->AddStaticRewards(row.staticRewards);
    // Each of the three lists becomes a group of its own, and a roll takes one range from each
    // group, so a box gives up to three dynamic rewards beside its static ones.
    for (const auto* ids : {&row.dynamicRewards0, &row.dynamicRewards1, &row.dynamicRewards2})
        box->AddDynamicReward(*ids);
    box->m_place = ParsePlace(row.place, row.id);
    box->m_placePriority = row.placePriority;
    box->m_visual = std::move(visual);
    box->m_hasCompetitiveLeagueMultiplier = row.hasCompetitiveLeagueMultiplier;
    box->m_reopenPriceSequence = row.reopenPriceSequence;
    box->m_maxAdditionalRewards = row.additionalRewardCount;
    box->m_infoReward = row.infoReward;
    box->m_infoChances = row.infoRarityChances;
    return box;
}

GachaPlace GachaBox::ParsePlace(std::string_view value, std::string_view gachaId) {
    if (auto place = EnumNamed<GachaPlace>(value)) return *place;
    if (value.empty())
        Log::Error("Can't parse empty gacha place for '{0}'", gachaId);
    else
        Log::Error("Can't parse gacha place '{0}' for '{1}'", value, gachaId);
    return GachaPlace::MainMenu;
}

void GachaBox::AddStaticRewards(const std::vector<std::string>& ids) {
    for (const std::string& id : ids)
        if (Rewards::Range range = GetReward(id)) m_staticRewards.push_back(range);
}

void GachaBox::AddDynamicReward(const std::vector<std::string>& ids) {
    DynamicReward group;
    for (const std::string& id : ids) {
        Rewards::Range range = GetReward(id);
        // This only reports the mix-up: the range still joins the group if its chance is above 0.
        if (range && !range->isDynamic()) LogError(Format("Using static reward {0} as dynamic", id));
        if (!range || range->chance() <= 0) continue;
        group.rewards.push_back(range);
        group.summaryChance += range->chance();
    }
    // A group without a usable range is dropped, because `DynamicReward::ChooseReward`
    // dereferences its pick and needs something to choose from.
    if (group.summaryChance > 0) m_dynamicRewards.push_back(std::move(group));
}

Rewards::Range GachaBox::GetReward(const std::string& id) const {
    Rewards::Range range = RewardsManager::GetRewardRange(id);
    if (!range) LogError(Format("Invalid reward {0}", id));
    return range;
}

void GachaBox::LogError(std::string_view message) const {
    Log::In("gacha").Error("{0} in gacha {1}", message, m_id);
}

// Price and timer

void GachaBox::Progress::ChangeCurrencyValue(int newCurrencyValue) {
    currencyValue = newCurrencyValue;
    // With 7 keys and a price of 3 this gives 2 boxes and a progress of 1. The price is 0 for a
    // free box, which would otherwise divide by zero.
    availableBoxesCount = maxProgress == 0 ? 0 : currencyValue / maxProgress;
    progress = maxProgress == 0 ? 0 : currencyValue % maxProgress;
}

SinglePrice GachaBox::price() const {
    // Regular keys go first: a box with both prices set asks for these alone.
    if (m_keysPrice != 0) return {Currency::GachaRegularKey, m_keysPrice};
    if (m_specialKeysPrice != 0) return {Currency::GachaSpecialKey, m_specialKeysPrice};
    return SinglePrice::free();
}

double GachaBox::timeToOpenInSeconds() const {
    GachaData* data = Player::gachas().GetData(m_id);
    // No record means that the timer was never started, so the box is ready.
    if (!data) return 0;
    const double now = ServerTime::GetSecondsTimestamp();
    // The clock may have been ahead once.
    data->m_lastOpeningTimeInSeconds = std::min(data->m_lastOpeningTimeInSeconds, now);
    // With a duration of 3600, an opening 600 seconds ago and 1000 seconds skipped, 2000 seconds
    // are left.
    return std::max(
        0.0, data->m_lastOpeningTimeInSeconds + m_openingDurationInSeconds - now - data->m_skippedTime);
}

void GachaBox::AddSkippedTime(float seconds) {
    GachaData* data = Player::gachas().GetData(m_id);
    // Without a record there is no wait to shorten.
    if (!data) return;
    data->m_skippedTime += seconds;
    Player::Save();
}

void GachaBox::RestartTimer() {
    GachaData& data = Player::gachas().CreateAndGetData(m_id);
    data.m_lastOpeningTimeInSeconds = ServerTime::GetSecondsTimestamp();
    // Skipped time belongs to the wait that just ended; left in place, it would shorten the next
    // one too.
    data.m_skippedTime = 0;
    Player::Save();
}

GachaBox::Progress GachaBox::progress() const {
    Progress now;
    now.timeToOpenInSeconds = timeToOpenInSeconds();
    // A free box is counted by its timer, as 1 or 0, and names no currency. For a priced box the
    // currency alone decides the count, and the remaining time is merely reported.
    if (isFree()) {
        now.availableBoxesCount = now.timeToOpenInSeconds <= 0 ? 1 : 0;
        return now;
    }
    now.currency = price().currency;
    now.maxProgress = price().count;
    now.ChangeCurrencyValue(CurrencyManager::GetCurrency(*now.currency));
    return now;
}

size_t GachaBox::ReopenIndex(int gemsReopenAttempt) const {
    // For three prices, attempt -1 gives index 0 and attempt 5 gives index 2. The sequence must
    // not be empty, since `size() - 1` would wrap around; both callers check that first.
    return std::min(static_cast<size_t>(std::max(0, gemsReopenAttempt)), m_reopenPriceSequence.size() - 1);
}

SinglePrice GachaBox::GetReopenPrice(int gemsReopenAttempt) const {
    if (m_reopenPriceSequence.empty()) return SinglePrice::free();
    return {Currency::Gems, m_reopenPriceSequence[ReopenIndex(gemsReopenAttempt)]};
}

SinglePrice GachaBox::GetPreviousDifferentOpenPrice(int gemsReopenAttempt) const {
    if (!m_reopenPriceSequence.empty()) {
        const size_t now = ReopenIndex(gemsReopenAttempt);
        // Walks back from the entry before the current one down to index 0 and stops at the
        // nearest higher price. With prices 50, 30, 30 and attempt 2 it passes the equal 30 and
        // returns 50.
        for (size_t before = now; before-- > 0;) {
            int earlier = m_reopenPriceSequence[before];
            if (earlier <= m_reopenPriceSequence[now]) continue;
            if (earlier != 0) return {Currency::Gems, earlier};
            break;
        }
    }
    // No earlier reopening cost more, so a store box is compared with its price in the shop.
    return m_place == GachaPlace::Store ? StorePrice() : SinglePrice::free();
}

SinglePrice GachaBox::StorePrice() const {
    // The first in-game item whose goods hold this box decides. If its price can't be looked up,
    // the answer is 0 gems.
    for (const auto& item : Config::storeItems()) {
        if (!item.isGameInApp) continue;
        auto goods = RewardsManager::GetReward(item.rewardId);
        if (!goods || !goods->HasGacha(m_id)) continue;
        auto price = RewardsManager::GetReward(item.inGamePrice);
        return {Currency::Gems, price ? price->GetCurrency(Currency::Gems) : 0};
    }
    return SinglePrice::free();
}

// Opening

const Rewards::Range& GachaBox::DynamicReward::ChooseReward() const {
    // Each range weighs as much as its chance, and `summaryChance` is the sum of these, so the
    // chances of a group need not add up to 1 or 100.
    return *RandomUtilities::WeightedRandom(rewards, summaryChance,
                                            [](const Rewards::Range& range) { return range->chance(); });
}

Reward GachaBox::ChooseReward(bool shardsOnly) const {
    std::vector<Rewards::Range> ranges = m_staticRewards;
    for (const DynamicReward& group : m_dynamicRewards) ranges.push_back(group.ChooseReward());
    Reward reward = Reward::FromRanges(ranges, m_id, m_chanceToAvailableCarShards, shardsOnly);
    // The bonus comes on top of the whole: 0.5 multiplies the reward by 1.5.
    if (m_hasCompetitiveLeagueMultiplier)
        reward.ApplyMultiplier(1 + CompetitiveLeagueController::extraGachaRewardBonus());
    return reward;
}

std::optional<Reward> GachaBox::GetAdditionalParts() const {
    // Rolls the whole box anew and keeps one lot of its shards; the rest of that roll is dropped.
    const std::vector<Shard> shards = ChooseReward().shards();
    if (shards.empty()) return std::nullopt;
    Reward extra;
    extra.gachaId(m_id);
    extra.AddParts(Random::Game().Among(shards));
    return extra;
}

Task<std::optional<Reward>> GachaBox::TryOpen(bool alreadyClaimed, SinglePrice specialPrice, bool isReopen) {
    // The wait for the next free one began with the claim, which may be a day ago.
    if (alreadyClaimed) co_return ChooseReward();
    // New balance data may replace this box while the lack popup is open.
    const Box alive = shared_from_this();
    // A special price skips this check, so a reopening can be paid while the player lacks keys or
    // the timer still runs.
    if (specialPrice.isFree() && progress().availableBoxesCount <= 0) co_return std::nullopt;
    const SinglePrice toPay = specialPrice.isFree() ? price() : specialPrice;
    std::string reason = isReopen ? m_id + "_reopen" : CurrencyManager::Reason::openingGachaBox;
    // Payment may wait for the player. The timer and the roll come after it, so a refusal leaves
    // both untouched.
    if (!co_await CurrencyManager::TrySpendCurrency(toPay.currency, toPay.count, reason))
        co_return std::nullopt;
    RestartTimer();
    co_return ChooseReward();
}

}  // namespace Gacha
