/*
 * Leads the player from the preview through the picks to the collected prizes. Clips open each
 * phase, and a clicked card calls `OnChildClicked`, which draws its prize from `m_deal`. A pick
 * has to be paid for with `Pay` before it is drawn, either all at once or one by one. After a pick
 * the cards open again or the buttons appear, and `OnCollectPress` ends it all.
 */
#include "game/economy/screens/prizes/PrizeMachine.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/configuration/Config.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/localization/Localization.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/screens/prizes/MysteryReward.h"
#include "game/player/Player.h"

static const Known<PrizeMachine> known("PrizeMachine");

void PrizeMachine::OnCreate() {
    // Both flags are read first: `InitTexts` chooses a text by `m_allowPickAll`, and `InitPreview`
    // needs `m_flipAll` as well as the deal.
    m_allowPickAll = Player::ads().noAdsPurchased;
    m_flipAll = Config::AdSettings()->flipAllCards;
    InitTexts();
    m_deal = std::make_shared<PrizeDeal>(static_cast<int>(m_mysteryVisuals.size()), m_maxCards);
    InitPreview();
}

void PrizeMachine::OnFirstRun() {
    AndroidPerformanceTunerManager::Annotate(k::Scenes::PRIZE_MACHINE, context::WinnersLottry);
}

void PrizeMachine::InitTexts() {
    auto write = [](Label* label, const LocalizationKey& key) {
        if (label) label->text(Localization::GetText(key));
    };
    write(m_title, LocalizationAlias::PRIZE_MACHINE_TITLE);
    write(m_topPrize, LocalizationAlias::PRIZE_MACHINE_TOP_PRIZE);
    write(m_pick, m_allowPickAll ? LocalizationAlias::PRIZE_MACHINE_PICK_ALL
                                 : LocalizationAlias::PRIZE_MACHINE_PICK_ONE);
    write(m_pickButtonText, LocalizationAlias::PRIZE_MACHINE_PICK_ANOTHER);
    write(m_collectButtonText, LocalizationAlias::PRIZE_MACHINE_COLLECT_PRIZES);
    write(m_collectOneButtonText, LocalizationAlias::PRIZE_MACHINE_COLLECT_PRIZES);
}

void PrizeMachine::InitPreview() {
    MysteryReward* top = FindTopPrizeCard();
    if (top) top->Init(RewardsManager::GetReward(Config::AdSettings()->topPrize), true);
    // Otherwise `ShowTopPrize` turns only the top card, so the others need no face yet.
    if (!m_flipAll) return;
    const std::vector<PrizeDeal::Prize> others = m_deal->OthersThanTop();
    auto next = others.begin();
    // When the prizes run out, the remaining cards get none: with six cards and four other prizes,
    // the last card is blank and `Init` logs an error.
    for (MysteryReward* card : m_mysteryVisuals)
        if (card && card != top) card->Init(next == others.end() ? std::nullopt : *next++, true);
}

MysteryReward* PrizeMachine::FindTopPrizeCard() const {
    // The location counts from 1: with six cards, 2 gives index 1, while 0 and 7 are logged and
    // give null. A valid location may still hold an empty slot, so callers test the result.
    if (m_topPrizeDefaultLocation < 1)
        Log::Error("Top Prize Default Location {0} < 1", m_topPrizeDefaultLocation);
    else if (m_topPrizeDefaultLocation > std::ssize(m_mysteryVisuals))
        Log::Error("Top prize default location {0} > {1}", m_topPrizeDefaultLocation,
                   m_mysteryVisuals.size());
    else
        return m_mysteryVisuals[static_cast<size_t>(m_topPrizeDefaultLocation - 1)];
    return nullptr;
}

void PrizeMachine::OnInitialCardsPlaced() {
    // `ShowTopPrize` does nothing for these players, so the picking starts as soon as the cards
    // lie there.
    if (m_allowPickAll) LetPick();
}

void PrizeMachine::ShowTopPrize() {
    if (m_allowPickAll) return;
    if (m_tmpRewardsContainer && !m_tmpRewardsContainer->active()) Log::Error("rewards container not active");
    if (m_flipAll) {
        for (MysteryReward* card : m_mysteryVisuals)
            if (card) card->Flip();
    } else if (MysteryReward* top = FindTopPrizeCard()) {
        top->Flip();
    } else {
        Log::Error("can't find top prize element");
    }
}

void PrizeMachine::OnChildClicked(MysteryReward& card) {
    // Paid once, while no card is flipped: six at a time for a player who may pick all of six
    // cards, otherwise the single free one.
    if (m_deal->cardsFlipped() == 0) m_deal->Pay(m_allowPickAll ? maxPicks() : 1);
    card.Init(m_deal->ProvideNextReward(), false);
    // The clicked card is already marked as selected, so `LetPick` opens only the others.
    if (m_allowPickAll && areCardsLeft()) return LetPick();
    SetElementsClickable(false);
    if (m_animator) m_animator->SetTrigger("Chosen");
    ShowButtons();
}

int PrizeMachine::maxPicks() const {
    // Empty slots do not count: a limit of 6 with five cards present gives 5 picks. Otherwise
    // `areCardsLeft` would promise a card that is not there.
    auto cards = std::ranges::count_if(m_mysteryVisuals, [](auto& card) { return card.get() != nullptr; });
    return std::min(m_maxCards, static_cast<int>(cards));
}

void PrizeMachine::ShowButtons() {
    if (m_singleButton) m_singleButton->active(!areCardsLeft());
    if (m_doubleButtons) m_doubleButtons->active(areCardsLeft());
}

void PrizeMachine::OnPickAnother() {
    m_deal->Pay(1);
    // The service may tell so late of a video that the player is on the way out.
    if (!m_isCollected) LetPick();
}

AdPrize PrizeMachine::LatePrize() const {
    // The callback holds the deal and not this screen, so it can still pay after the screen is
    // gone.
    return [deal = m_deal] { deal->Pay(1); };
}

void PrizeMachine::LetPick() {
    if (m_animator) m_animator->SetTrigger("Restart");
    SetElementsClickable(true);
}

void PrizeMachine::SetElementsClickable(bool value) {
    for (MysteryReward* card : m_mysteryVisuals) {
        if (!card) continue;
        card->SetCanClick(value);
        card->EnableShakeAnim(value);
    }
}

void PrizeMachine::OnCollectPress() {
    // The flag is set last in the chain, so a press refused for one of the first two reasons does
    // not use up the only collect. A second valid press finds it set and returns.
    if (m_deal->cardsFlipped() == 0 || m_deal->hasHiddenPrizes() || std::exchange(m_isCollected, true))
        return;
    SetElementsClickable(false);
    // Kept in a local, because after the change of scene nothing here may rely on this component's
    // members.
    const Rewards::Reward total = m_deal->Report();
    // The menu comes first, since it closes every opening.
    ScenesManager::OpenMainMenu();
    RewardsManager::ShowReward(total, "prize_machine", false, true);
}
