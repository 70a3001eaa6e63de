/*
 * Sorts a reward into one kind of tile and tells whether a tile of one kind can show another. The
 * factories start from a default object and set just the flags that matter, so whatever they leave
 * alone keeps its default. FromReward looks for the highest-ranking content and hands its first
 * entry to the matching factory. Equals checks the flags in a fixed order of precedence, and each
 * step relies on the earlier ones having settled the stronger kinds.
 */
#include "game/economy/rewards/RewardContentType.h"

#include "game/economy/boxes/GachaBox.h"
#include "game/player/Player.h"

namespace Rewards {

RewardContentType RewardContentType::Empty() {
    RewardContentType type;
    type.m_isEmpty = true;
    return type;
}

RewardContentType RewardContentType::FromCurrency(Currency currency, int value) {
    RewardContentType type;
    type.m_currency = currency;
    // Zero counts as positive here, though FromReward filters zeros out before it calls.
    type.m_sign = value >= 0 ? Sign::OnlyPositive : Sign::OnlyNegative;
    return type;
}

RewardContentType RewardContentType::FromShard(const Shard& shard, bool ignoreCarUnlock) {
    RewardContentType type;
    type.m_isShard = true;
    type.m_isNewUnlock = !ignoreCarUnlock && !Player::progress().PlayerHasUnlockedCar(shard.carId());
    return type;
}

RewardContentType RewardContentType::FromGacha(const Gacha::Box& gacha) {
    RewardContentType type;
    type.m_isGacha = true;
    // A null box still counts as a box, one with no variant flag set, and so equals any box whose
    // visual is none of the three below.
    if (!gacha) return type;
    const std::string& visualId = gacha->visual().visualId;
    type.m_isSpecial = visualId == Gacha::VisualIds::purple;
    type.m_isGolden = visualId == Gacha::VisualIds::firstPlace;
    type.m_isTimer = visualId == Gacha::VisualIds::timer;
    return type;
}

RewardContentType RewardContentType::FromCar(std::string_view) {
    RewardContentType type;
    type.m_isNewUnlock = true;
    return type;
}

RewardContentType RewardContentType::FromReward(const Reward& reward, bool ignoreCarUnlock) {
    if (!reward.cars().empty()) return FromCar(reward.cars().front());
    if (reward.HasGacha()) return FromGacha(reward.gachas().front());
    if (!reward.shards().empty()) return FromShard(reward.shards().front(), ignoreCarUnlock);
    RewardContentType type = Empty();
    // Stays empty if every amount is zero. Otherwise the last non-zero entry wins: gold 50
    // followed by gems 5 gives a gems tile.
    for (auto [currency, value] : reward.currencies())
        if (value != 0) type = FromCurrency(currency, value);
    return type;
}

bool RewardContentType::Equals(const RewardContentType& other) const {
    if (m_isEmpty || other.m_isEmpty) return m_isEmpty == other.m_isEmpty;
    if (m_isGacha != other.m_isGacha) return false;
    if (m_isGacha)
        return m_isSpecial == other.m_isSpecial && m_isGolden == other.m_isGolden &&
               m_isTimer == other.m_isTimer;
    // Must come before the shard check: shards of a machine not yet unlocked carry both flags, a
    // whole machine just this one, and the two have to match.
    if (m_isNewUnlock || other.m_isNewUnlock) return m_isNewUnlock == other.m_isNewUnlock;
    if (m_isShard || other.m_isShard) return m_isShard == other.m_isShard;
    if (m_currency != other.m_currency) return false;
    // Sign::All on either side is a wildcard, so a tile without a fixed sign takes gains and
    // losses of its currency.
    return m_sign == Sign::All || other.m_sign == Sign::All || m_sign == other.m_sign;
}

}  // namespace Rewards
