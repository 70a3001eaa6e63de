/*
 * Plays one game at the prize machine on a list of prizes fixed at the start. The constructor
 * draws the list, Pay hands over its next entries and updates the saved player data, and
 * ProvideNextReward reveals paid entries in the same order. So m_cardsFlipped never passes
 * m_picksPaid, which never passes the length of the list. Report comes last, since it sums up what
 * Pay has collected in m_given.
 */
#include "game/economy/prizes/PrizeDeal.h"

#include "engine/base/Log.h"
#include "game/configuration/Config.h"
#include "game/core/RandomUtilities.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"

bool PrizeDeal::isOn() {
    return Config::AdSettings() && Config::AdSettings()->prizeMachineOn;
}

int PrizeDeal::winsNeeded() {
    return Config::AdSettings()->prizeMachineFightsToWin;
}

int PrizeDeal::wins() {
    return Player::progress().m_fightsWonSinceLastCollect;
}

PrizeDeal::PrizeDeal(int cards, int maxCards) : m_maxCards(maxCards) {
    ++Player::ads().prize_machine_used;
    for (int i = 0; i < cards; ++i) m_rewardsToGive.push_back(GetNextReward(i));
}

PrizeDeal::Prize PrizeDeal::GetNextReward(int index) {
    if (index >= m_maxCards) return std::nullopt;
    const auto& settings = *Config::AdSettings();
    // The top prize falls at most once, and the last allowed index forces it: with m_maxCards at
    // 6, index 5 gets it for certain if 0 to 4 have missed.
    if (!m_topGiven && (Random::Game().Value() <= settings.topPrizeChance || index == m_maxCards - 1)) {
        m_topGiven = true;
        m_topPrizeGivenAt = index;
        Log::In("ads").Info("{0} top prize {1}", index, settings.topPrize);
        Prize top = RewardsManager::GetReward(settings.topPrize);
        if (!top) Log::Error("top prize null");
        return top;
    }
    const bool isMid = Random::Game().Value() <= settings.midTierChance;
    const char* tier = isMid ? "mid" : "low";
    const std::vector<std::string>& pool = isMid ? settings.prizePoolMidTier : settings.prizePool;
    if (pool.empty()) {
        Log::In("ads").Error("the {0} prize pool is empty", tier);
        return std::nullopt;
    }
    const std::string& id = Random::Game().Among(pool);
    Log::In("ads").Info("{0} {2} reward {1}", index, id, tier);
    return RewardsManager::GetReward(id);
}

std::vector<PrizeDeal::Prize> PrizeDeal::OthersThanTop() const {
    std::vector<Prize> others = m_rewardsToGive;
    if (!others.empty()) others.erase(others.begin() + m_topPrizeGivenAt);
    return IListExtensions::Shuffle(others);
}

void PrizeDeal::Pay(int picks) {
    const bool isFirst = m_picksPaid == 0;
    // A request beyond the end is cut short. With 1 pick paid, 3 more wanted and 6 cards, last is
    // 4 and entries 1 to 3 are handed over.
    const int last = std::min({m_picksPaid + picks, m_maxCards, static_cast<int>(m_rewardsToGive.size())});
    while (m_picksPaid < last) {
        const Prize& prize = m_rewardsToGive[static_cast<size_t>(m_picksPaid++)];
        // The index was incremented just above, so 1 here means entry 0.
        if (m_picksPaid == 1)
            Player::progress().m_fightsWonSinceLastCollect = 0;
        else
            ++Player::ads().prizeMachineCount;
        // An empty prize still uses up its pick, which keeps paid picks and flipped cards in step.
        if (!prize) continue;
        const bool isFree = m_given.empty() || Player::ads().noAdsPurchased;
        ++Player::ads().prize_machine_rewards;
        m_given.push_back(*prize);
        RewardsManager::ApplyReward(*prize, isFree ? "mystery_box_free" : "mystery_box_video");
    }
    Player::Save();
    // Raised after the reset and the save, so listeners already find the wins at 0.
    if (isFirst) EventManager::Raise(PrizeMachinePlayed());
}

PrizeDeal::Prize PrizeDeal::ProvideNextReward() {
    if (m_cardsFlipped < m_picksPaid) return m_rewardsToGive[static_cast<size_t>(m_cardsFlipped++)];
    Log::Error("trying to give reward {0} of {1}", m_cardsFlipped, m_picksPaid);
    return std::nullopt;
}

Rewards::Reward PrizeDeal::Report() const {
    // The first pick costs no ad, so 4 paid picks report 3 ads.
    ValueMap parameters = {{"reason", "prize_machine"},
                           {"ads_watched", Player::ads().noAdsPurchased ? 0 : m_picksPaid - 1},
                           {"value", m_picksPaid},
                           {"top_prize", m_topGiven ? 1 : 0}};
    // All six keys are sent, blank where there is no prize. Empty prizes are not in m_given, so
    // the numbers follow what was handed over, not the cards.
    for (size_t i = 0; i < 6; ++i)
        parameters[Format("reward{0}", i + 1)] = i < m_given.size() ? m_given[i].GetTextType() : "";
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "ADS_REWARD_GAINED", parameters);
    return Rewards::Reward::Merge(m_given);
}
