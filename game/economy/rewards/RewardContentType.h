#pragma once

#include <optional>

#include "game/economy/rewards/Reward.h"

namespace Rewards {

/// What kind of tile a single reward needs, or which kind a tile shows.
class RewardContentType {
public:
    enum class Sign { All = 0, OnlyPositive = 1, OnlyNegative = 2 };

    static RewardContentType Empty();
    static RewardContentType FromCurrency(Currency currency, int value);
    /// Those of a machine that the player lacks count as a new machine, unless that is ignored.
    static RewardContentType FromShard(const Shard& shard, bool ignoreCarUnlock);
    static RewardContentType FromGacha(const Gacha::Box& gacha);
    static RewardContentType FromCar(std::string_view carId);
    /// Machines outrank boxes, boxes shards, and shards amounts.
    static RewardContentType FromReward(const Reward& reward, bool ignoreCarUnlock);

    /// Also true for a new machine.
    bool isCurrency() const { return !m_isGacha && !m_isShard && !m_isEmpty; }
    Sign sign() const { return isCurrency() ? m_sign : Sign::All; }
    std::optional<Currency> currency() const {
        return isCurrency() ? std::optional(m_currency) : std::nullopt;
    }
    bool isShard() const { return m_isShard && !m_isNewUnlock && !m_isEmpty; }
    bool isNewUnlock() const { return m_isNewUnlock && !m_isEmpty; }
    bool isGacha() const { return m_isGacha && !m_isEmpty; }

    /// Whether a tile of this type may show a reward of the other.
    bool Equals(const RewardContentType& other) const;

    static void Describe(auto& type) {
        type("m_currency", &RewardContentType::m_currency);
        type("m_sign", &RewardContentType::m_sign);
        type("m_isShard", &RewardContentType::m_isShard);
        type("m_isNewUnlock", &RewardContentType::m_isNewUnlock);
        type("m_isGacha", &RewardContentType::m_isGacha);
        type("m_isSpecial", &RewardContentType::m_isSpecial);
        type("m_isGolden", &RewardContentType::m_isGolden);
        type("m_isTimer", &RewardContentType::m_isTimer);
        type("m_isEmpty", &RewardContentType::m_isEmpty);
    }

private:
    Currency m_currency = Currency::Gold;
    Sign m_sign = Sign::All;
    bool m_isShard = false;
    bool m_isNewUnlock = false;
    bool m_isGacha = false;
    bool m_isSpecial = false;
    bool m_isGolden = false;
    bool m_isTimer = false;
    bool m_isEmpty = false;
};

}  // namespace Rewards
