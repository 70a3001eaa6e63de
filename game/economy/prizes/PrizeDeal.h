#pragma once

#include "game/core/EventManager.h"
#include "game/economy/rewards/Reward.h"

/// The player's wins have paid for a game at the prize machine.
struct PrizeMachinePlayed : GameEvent {};

namespace GameEvents {
/// A developer has added wins.
struct DebugVictoriesAdded : GameEvent {};
}  // namespace GameEvents
using GameEvents::DebugVictoriesAdded;

/// One game at the prize machine. Its prizes are decided at once and come in their order, whichever card is
/// picked. Each is the player's when its pick is paid for, and the cards only show them.
class PrizeDeal {
public:
    /// None where the balance data has nothing to give.
    using Prize = std::optional<Rewards::Reward>;

    static bool isOn();
    static int winsNeeded();
    static int wins();

    PrizeDeal(int cards, int maxCards);

    /// Hands over the prizes of so many further picks. The first one uses up the wins.
    void Pay(int picks);
    /// The prize of the next card, which is paid for.
    Prize ProvideNextReward();
    int cardsFlipped() const { return m_cardsFlipped; }
    /// Whether the player has yet to see something that is paid for.
    bool hasHiddenPrizes() const { return m_cardsFlipped < m_picksPaid; }
    /// In a random order, for a preview.
    std::vector<Prize> OthersThanTop() const;
    /// Tells analytics how it went, and gives all that was handed over.
    Rewards::Reward Report() const;

private:
    Prize GetNextReward(int index);

    int m_maxCards;
    std::vector<Prize> m_rewardsToGive;
    int m_topPrizeGivenAt = 0;
    bool m_topGiven = false;
    int m_picksPaid = 0;
    int m_cardsFlipped = 0;
    std::vector<Rewards::Reward> m_given;
};
