/*
 * Declares the coroutines and shared state by which opened boxes and plain rewards are shown one
 * after another. `ShowGacha` and `ShowReward` take the same two flags, and `Run` takes an
 * `Opened`, which has room for either kind of start. The sequences hand on through `m_next` rather
 * than through a return value, so what follows is read from there once a sequence is over. The tap
 * is shared in the same way, through `m_onSkip`.
 */
#pragma once

#include <functional>

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "engine/time/Task.h"
#include "game/economy/rewards/Reward.h"
#include "game/economy/rewards/RewardInfluence.h"
#include "game/services/ads/IAdDelegate.h"

class AnimatedContainer;
class AnimationMachine;
class Animator;
class Canvas;
class FinalRewardsList;
class GachaButtons;
class Image;
class PreparedGachaBox;
class ShowHideController;
class SingleRewardTransition;
class SkipButton;
class Sprite;
namespace Canvases {
class Token;
}
namespace GameEvents {
struct AdditionalRewardClaimed;
}

/// Leads through the scene "RewardOpening" and closes it. All that it shows is the player's already.
class RewardsOpeningController : public Component, public IAdOffer {
public:
    /// With `openAllAvailableGachas` the boxes that wait in the save follow.
    void ShowGacha(Gacha::Box gacha, Rewards::Reward reward, bool preserveBackground,
                   bool openAllAvailableGachas);
    void ShowReward(Rewards::Reward reward, bool preserveBackground, bool openAllAvailableGachas);
    /// A tap anywhere.
    void OnSkip();
    // It is const and hands out the prize as a value, so asking for it changes no plain field
    // here.
    AdPrize LatePrize() const override;

    void OnEnable() override;
    void OnFirstRun() override;
    void OnDestroy() override;

    // Binds the templates, places and controls by name. The fields from `m_next` down are left
    // out, being the state of a run and not the wiring of the scene. Renaming a member does not
    // rename its string.
    static void Describe(auto& opening) {
        using Own = RewardsOpeningController;
        opening.Needed("m_gachaBoxTemplate", &Own::m_gachaBoxTemplate);
        opening.Needed("m_singleRewardTemplate", &Own::m_singleRewardTemplate);
        opening.Needed("m_rewardsListTemplate", &Own::m_rewardsListTemplate);
        opening.Needed("m_gachaButtonsTemplate", &Own::m_gachaButtonsTemplate);
        opening.Needed("m_animator", &Own::m_animator);
        opening.Needed("m_turnMachine", &Own::m_turnMachine);
        opening.Needed("m_gachaBoxPlace", &Own::m_gachaBoxPlace);
        opening.Needed("m_singleRewardPlace", &Own::m_singleRewardPlace);
        opening.Needed("m_rewardsListPlace", &Own::m_rewardsListPlace);
        opening.Needed("m_gachaButtonsPlace", &Own::m_gachaButtonsPlace);
        opening.Needed("m_skipButton", &Own::m_skipButton);
        opening.Needed("m_skipTitle", &Own::m_skipTitle);
        opening.Needed("m_currencyPlate", &Own::m_currencyPlate);
        opening.Needed("m_background", &Own::m_background);
        opening.Needed("m_backgroundImage", &Own::m_backgroundImage);
        opening("OnSkip", &Own::OnSkip);
    }

private:
    /// What comes next: a box with its contents, or a plain reward.
    struct Opened {
        Gacha::Box box;
        Rewards::Reward reward;
    };

    // `first` is taken by value because a coroutine outlives the call that starts it; a reference
    // could dangle after the first wait.
    Routine Run(Opened first, bool preserveBackground, bool openAllAvailableGachas);
    void PrepareController(bool preserveBackground);
    void HideOtherCanvases();
    /// The list leaves the stage to the next box.
    Routine MakeRoom();
    void Close();

    // Both leave in `m_next` what follows, if anything does.
    Routine GachaSequence(Opened opened);
    Routine RewardSequence(Rewards::Reward reward);
    // The list is the coroutine's own copy, so the caller may change or drop its vector while the
    // items are still being shown.
    Routine SinglesSequence(std::vector<Rewards::Reward> items, Ref<PreparedGachaBox> box);
    Routine ListSequence(std::vector<Rewards::Reward> items, bool hasLeagueBonus);
    Routine ButtonsSequence(Gacha::Box box);
    GachaButtons& CreateGachaButtons();
    void OpenNextGacha();

    // The event comes by reference, whereas `ReceiveExtraReward` takes its reward by value and can
    // keep it over many frames.
    void OnAdditionalRewardClaimed(const GameEvents::AdditionalRewardClaimed&);
    /// Turns the hidden tile into it.
    Routine ReceiveExtraReward(Rewards::Reward extra);
    void AddHiddenReward();

    Task<> WaitSkip();
    // Whatever `action` captures by pointer or reference has to live as long as the action is
    // kept, since `std::function` copies only the pointer.
    void AllowSkip(std::function<void()> action);
    void DisallowSkip();
    void ClearScreen();

    Ref<PreparedGachaBox> m_gachaBoxTemplate;
    Ref<SingleRewardTransition> m_singleRewardTemplate;
    Ref<FinalRewardsList> m_rewardsListTemplate;
    Ref<GachaButtons> m_gachaButtonsTemplate;
    Ref<Animator> m_animator;
    Ref<AnimationMachine> m_turnMachine;  // brings in what the hidden tile turns into
    Ref<Object> m_gachaBoxPlace;
    Ref<Object> m_singleRewardPlace;
    Ref<Object> m_rewardsListPlace;
    Ref<Object> m_gachaButtonsPlace;
    Ref<SkipButton> m_skipButton;
    Ref<ShowHideController> m_skipTitle;
    Ref<ShowHideController> m_currencyPlate;
    Ref<ShowHideController> m_background;
    Ref<Image> m_backgroundImage;

    // Being optional, it tells "nothing follows" apart from an `Opened` whose fields merely have
    // their default values.
    std::optional<Opened> m_next;
    Ref<FinalRewardsList> m_finalRewardsList;
    // Calling an empty `std::function` throws, so it has to be tested before it is run.
    std::function<void()> m_onSkip;
    bool m_openAllAvailableGachas = true;
    int m_gemsReopenAttempt = 0;
    int m_keysReopenAttempt = 0;
    Rewards::RewardInfluence m_rewardInfluence;
    // Shared, so the token lives until its last holder lets go, which need not be this component.
    std::shared_ptr<Canvases::Token> m_canvasesHideToken;
    // With three videos on offer and one of them behind the hidden tile, this is 2.
    int m_extraAdsRemaining = 0;  // beyond the one that the hidden tile stands for
    Ref<AnimatedContainer> m_hiddenReward;
    Gacha::Box m_cachedGacha;
};
