/*
 * Declares the plate for one competitive room, made and placed by CompetitiveRoomScroll. Init has
 * to come first, since the room is empty and the state locked until then. The scroll then reads
 * the lock and the affordability to order the plates and pick a target, and drives Rise and Glow.
 * Button presses go the other way, from the plate to the scroll, and the fee waits in the plate
 * until matchmaking ends.
 */
#pragma once

#include <optional>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "game/configuration/document/LeagueSections.h"

class CanvasGroup;
class ClipPlayer;
class CompetitiveRoomScroll;
class Graphic;
class Image;
class Label;
class ReputationUnlockCondition;
class RewardVisual;
struct MatchmakingFinished;
struct SubscriptionStatusChanged;

/// One room: what it looks like, brings and costs. Takes its fee when an opponent is found. A template may
/// leave out any picture, text or button.
class CompetitiveRoomPlate : public Component {
public:
    using Room = VModules::GameConfiguration::ConfigLoader::CompetitiveRooms;
    enum class PlateState { Active = 0, Locked = 1 };

    // Does not depend on a plate, so a room's state can be asked for without drawing one.
    static PlateState GetState(const Room* room);
    /// The `roomId` of every open room.
    static std::vector<int> GetAvailableRooms();

    /// Whether it is locked is decided here, once.
    void Init(const Room& room, int roomIndex, CompetitiveRoomScroll* scroll);
    bool IsLocked() const { return m_state == PlateState::Locked; }
    bool IsActive() const { return m_state == PlateState::Active; }
    // False for a locked room whatever the player owns. A VIP is measured against the discounted
    // price.
    bool PlayableForGold() const;
    int GetFightPrice(bool discount) const;

    // The routine is started and not awaited, so the handler returns while a popup may still be
    // open.
    void OnFightPressed() { TryStartFight(false); }
    void OnVIPFightPressed() { TryStartFight(true); }
    /// A press beside the buttons begins nothing.
    void OnFullButtonPressed() {}
    // Called by the scroll on its plates before a new search, so a fee left from an abandoned one
    // is not charged with the next.
    void ForgetFee() { m_goldToSpendOnFight = 0; }

    Routine Rise(float delay);
    /// From 0 to 1.
    void Glow(float strength);

    void OnEnable() override;

    static void Describe(auto& plate) {
        using Own = CompetitiveRoomPlate;
        plate("m_plateBack", &Own::m_plateBack);
        plate("m_lineSeparator", &Own::m_lineSeparator);
        plate("m_roadName", &Own::m_roadName);
        plate("m_activeInfo", &Own::m_activeInfo);
        plate("m_infoCover", &Own::m_infoCover);
        plate("m_lockIcon", &Own::m_lockIcon);
        plate("m_unlockPlayerRep", &Own::m_unlockPlayerRep);
        plate("m_twoButtonsPlace", &Own::m_twoButtonsPlace);
        plate("m_activeButtonPlace", &Own::m_activeButtonPlace);
        plate("m_freeButtonPlace", &Own::m_freeButtonPlace);
        plate("m_inactiveButtonPlace", &Own::m_inactiveButtonPlace);
        plate("m_rewardText", &Own::m_rewardText);
        plate("m_rewardTextLocked", &Own::m_rewardTextLocked);
        plate("m_rewardCanvasGroup", &Own::m_rewardCanvasGroup);
        plate("m_lockedButtonText", &Own::m_lockedButtonText);
        plate("m_activeButtonText", &Own::m_activeButtonText);
        plate("m_activeSoloButtonText", &Own::m_activeSoloButtonText);
        plate("m_winRewardPlate", &Own::m_winRewardPlate);
        plate("m_loseRewardPlate", &Own::m_loseRewardPlate);
        plate("m_winRewardItem", &Own::m_winRewardItem);
        plate("m_loseRewardItem", &Own::m_loseRewardItem);
        plate("m_inactivePrizeAlpha", &Own::m_inactivePrizeAlpha);
        // Glow and Rise use these two without a null check, which is why they are needed while the
        // other parts are optional.
        plate.Needed("m_glow", &Own::m_glow);
        plate.Needed("m_rising", &Own::m_rising);
        plate("OnFullButtonPressed", &Own::OnFullButtonPressed);
        plate("OnFightPressed", &Own::OnFightPressed);
        plate("OnVIPFightPressed", &Own::OnVIPFightPressed);
    }

private:
    void DrawConst();
    void Redraw();
    void DrawPrize();
    void SetRewards();
    Routine TryStartFight(bool discount);
    void OnSubscriptionStatusChanged(const SubscriptionStatusChanged& change);
    void OnMatchmakingFinished(const MatchmakingFinished& record);

    Ref<Image> m_plateBack;
    Ref<Graphic> m_lineSeparator;
    Ref<Label> m_roadName;
    Ref<Object> m_activeInfo;
    Ref<Object> m_infoCover;
    Ref<Object> m_lockIcon;
    Ref<ReputationUnlockCondition> m_unlockPlayerRep;
    Ref<Object> m_twoButtonsPlace;
    Ref<Object> m_activeButtonPlace;  // a VIP's single button
    Ref<Object> m_freeButtonPlace;    // where there is no fee, and nothing for a VIP to save
    Ref<Object> m_inactiveButtonPlace;
    Ref<Label> m_rewardText;
    Ref<Label> m_rewardTextLocked;
    Ref<CanvasGroup> m_rewardCanvasGroup;
    Ref<Label> m_lockedButtonText;
    Ref<Label> m_activeButtonText;
    Ref<Label> m_activeSoloButtonText;
    Ref<Object> m_winRewardPlate;
    Ref<Object> m_loseRewardPlate;
    Ref<RewardVisual> m_winRewardItem;
    Ref<RewardVisual> m_loseRewardItem;
    // Applied to the prize of a locked room; an open one is drawn at 1.
    float m_inactivePrizeAlpha = 0.5f;
    Ref<CanvasGroup> m_glow;
    Ref<ClipPlayer> m_rising;

    // May be empty: TryStartFight checks it and then begins no fight.
    Ref<CompetitiveRoomScroll> m_scroll;
    // Empty until Init. The drawing methods read it unchecked, so anything that can run earlier
    // must test it first, as the subscription handler does.
    std::optional<Room> m_room;
    // The index passed to Init, not the roomId inside m_room. Prices, the chosen room and the
    // analytics go by this number.
    int m_roomId = 0;  // from 0
    PlateState m_state = PlateState::Locked;
    // 0 means that nothing is owed, either because no search was begun from this plate or because
    // the fight is free.
    int m_goldToSpendOnFight = 0;
};
