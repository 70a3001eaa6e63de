#pragma once

#include "engine/objects/Component.h"
#include "game/economy/prizes/PrizeDeal.h"
#include "game/services/ads/IAdDelegate.h"

class Animator;
class Label;
class MysteryReward;

/// The screen on which the cards of a `PrizeDeal` are picked: the first for free, each further one for a
/// video.
class PrizeMachine : public Component, public IAdOffer {
public:
    void OnChildClicked(MysteryReward& card);
    void OnChildFlipped(MysteryReward&) {}
    /// After its video, which has paid for the next prize.
    void OnPickAnother();
    AdPrize LatePrize() const override;
    /// Leaves and shows what was won. It acts once, and only when every prize that is paid for was seen.
    void OnCollectPress();

    // Called by the clips
    void OnInitialCardsPlaced();
    void ShowTopPrize();
    void OnInitialShowFinished() { SetElementsClickable(true); }
    // Clips may call these too; the cards turn back and show their prizes by themselves.
    void HideTopPrize() {}
    void Reveal() {}

    void OnCreate() override;
    void OnFirstRun() override;

    static void Describe(auto& machine) {
        machine("m_singleButton", &PrizeMachine::m_singleButton);
        machine("m_doubleButtons", &PrizeMachine::m_doubleButtons);
        machine("m_mysteryVisuals", &PrizeMachine::m_mysteryVisuals);
        machine("m_topPrizeDefaultLocation", &PrizeMachine::m_topPrizeDefaultLocation);
        machine("m_title", &PrizeMachine::m_title);
        machine("m_topPrize", &PrizeMachine::m_topPrize);
        machine("m_pick", &PrizeMachine::m_pick);
        machine("m_pickButtonText", &PrizeMachine::m_pickButtonText);
        machine("m_collectButtonText", &PrizeMachine::m_collectButtonText);
        machine("m_collectOneButtonText", &PrizeMachine::m_collectOneButtonText);
        machine("m_tmpRewardsContainer", &PrizeMachine::m_tmpRewardsContainer);
        machine("m_animator", &PrizeMachine::m_animator);
        machine("m_maxCards", &PrizeMachine::m_maxCards);
        machine("OnPickAnother", &PrizeMachine::OnPickAnother);
        machine("OnCollectPress", &PrizeMachine::OnCollectPress);
        machine.Awaited("OnInitialCardsPlaced", &PrizeMachine::OnInitialCardsPlaced);
        machine.Awaited("ShowTopPrize", &PrizeMachine::ShowTopPrize);
        machine.Awaited("OnInitialShowFinished", &PrizeMachine::OnInitialShowFinished);
        machine("HideTopPrize", &PrizeMachine::HideTopPrize);
        machine("Reveal", &PrizeMachine::Reveal);
    }

private:
    void InitTexts();
    void InitPreview();
    /// None, with an error line, when its location is wrong.
    MysteryReward* FindTopPrizeCard() const;
    void LetPick();
    void SetElementsClickable(bool value);
    int maxPicks() const;
    bool areCardsLeft() const { return m_deal->cardsFlipped() < maxPicks(); }
    void ShowButtons();

    Ref<Object> m_singleButton;   // when no card is left
    Ref<Object> m_doubleButtons;  // while some are
    std::vector<Ref<MysteryReward>> m_mysteryVisuals;
    int m_topPrizeDefaultLocation = 2;  // counted from 1
    Ref<Label> m_title;
    Ref<Label> m_topPrize;
    Ref<Label> m_pick;
    Ref<Label> m_pickButtonText;
    Ref<Label> m_collectButtonText;
    Ref<Label> m_collectOneButtonText;
    Ref<Object> m_tmpRewardsContainer;  // holds the cards
    Ref<Animator> m_animator;
    int m_maxCards = 6;
    std::shared_ptr<PrizeDeal> m_deal;
    bool m_flipAll = false;
    bool m_allowPickAll = false;
    bool m_isCollected = false;
};
