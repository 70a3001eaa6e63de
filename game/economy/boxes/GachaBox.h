#pragma once

#include <optional>

#include "engine/time/Task.h"
#include "game/economy/boxes/GachaVisualSettings.h"
#include "game/economy/rewards/Reward.h"
#include "game/economy/wallet/SinglePrice.h"

namespace VModules::GameConfiguration::ConfigLoader {
struct Gacha;
}

namespace Gacha {

/// Where a box is offered.
enum class GachaPlace { Store = 0, MainMenu = 1, Leagues = 2, WeeklyLeagues = 3, PowerRoad = 4, Offers = 5 };

/// A kind of box: what it costs, when it is ready and what may be inside.
class GachaBox : public std::enable_shared_from_this<GachaBox> {
public:
    /// How near the player is to opening it, at one moment.
    struct Progress {
        std::optional<Currency> currency;  // none for a free box
        int currencyValue = 0;             // what the player has of it
        int availableBoxesCount = 0;
        int progress = 0;     // towards the next one
        int maxProgress = 0;  // the price
        double timeToOpenInSeconds = 0;

        void ChangeCurrencyValue(int newCurrencyValue);
    };

    /// Looks up its rewards at once.
    static Box FromRaw(const VModules::GameConfiguration::ConfigLoader::Gacha& row,
                       GachaVisualSettings::Visual visual);
    /// `MainMenu`, with an error line, for a text that names no place.
    static GachaPlace ParsePlace(std::string_view value, std::string_view gachaId);

    const std::string& id() const { return m_id; }
    const std::string& analyticsType() const { return m_analyticsType; }
    const std::string& analyticsReason() const { return m_analyticsReason; }
    void analyticsReason(std::string reason) { m_analyticsReason = std::move(reason); }
    GachaPlace place() const { return m_place; }
    /// Smaller ones stand first.
    int placePriority() const { return m_placePriority; }
    const GachaVisualSettings::Visual& visual() const { return m_visual; }
    bool hasCompetitiveLeagueMultiplier() const { return m_hasCompetitiveLeagueMultiplier; }
    /// How often a video brings more shards.
    int GetAdditionaRewardCount() const { return m_maxAdditionalRewards; }
    // What the shop tells of its contents
    const std::string& GetInfoReward() const { return m_infoReward; }
    const std::vector<int>& GetInfoChances() const { return m_infoChances; }

    SinglePrice price() const;
    bool isFree() const { return price().isFree(); }
    /// 0 once it is ready.
    double timeToOpenInSeconds() const;
    void AddSkippedTime(float seconds);
    void RestartTimer();
    Progress progress() const;

    const std::vector<int>& reopenPriceSequence() const { return m_reopenPriceSequence; }
    /// Attempts count from 0; the last price repeats.
    SinglePrice GetReopenPrice(int gemsReopenAttempt) const;
    /// The higher price to strike out, or free.
    SinglePrice GetPreviousDifferentOpenPrice(int gemsReopenAttempt) const;

    Rewards::Reward ChooseReward(bool shardsOnly = false) const;
    /// One lot of shards out of another roll; none when that holds none.
    std::optional<Rewards::Reward> GetAdditionalParts() const;
    /// Pays its price, or the special one unless that is free, restarts the timer and rolls; a claimed one
    /// only rolls. None: it did not open and nothing changed. The caller applies the reward before it waits
    /// for anything else.
    Task<std::optional<Rewards::Reward>> TryOpen(bool alreadyClaimed, SinglePrice specialPrice = {},
                                                 bool isReopen = false);

    void LogError(std::string_view message) const;

private:
    /// Choices of which each roll takes one.
    struct DynamicReward {
        std::vector<Rewards::Range> rewards;
        float summaryChance = 0;

        const Rewards::Range& ChooseReward() const;
    };

    void AddStaticRewards(const std::vector<std::string>& ids);
    void AddDynamicReward(const std::vector<std::string>& ids);
    Rewards::Range GetReward(const std::string& id) const;
    size_t ReopenIndex(int gemsReopenAttempt) const;
    SinglePrice StorePrice() const;

    std::string m_id;
    std::string m_analyticsType;
    std::string m_analyticsReason;
    int m_openingDurationInSeconds = 0;
    std::optional<float> m_chanceToAvailableCarShards;
    int m_keysPrice = 0;
    int m_specialKeysPrice = 0;
    std::vector<Rewards::Range> m_staticRewards;
    std::vector<DynamicReward> m_dynamicRewards;
    GachaPlace m_place = GachaPlace::MainMenu;
    int m_placePriority = 0;
    GachaVisualSettings::Visual m_visual;
    bool m_hasCompetitiveLeagueMultiplier = false;
    std::vector<int> m_reopenPriceSequence;
    int m_maxAdditionalRewards = 0;
    std::string m_infoReward;
    std::vector<int> m_infoChances;
};

}  // namespace Gacha

using Gacha::GachaPlace;
