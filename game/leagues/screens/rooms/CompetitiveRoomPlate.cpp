/*
 * Draws one room's plate and runs the payment for its fight. Init stores the room and settles the
 * lock, then draws the fixed parts once and the changing ones through Redraw, which also runs when
 * the VIP status changes. A press checks the gold and asks the scroll to begin a search, but the
 * fee is only remembered in m_goldToSpendOnFight. It is spent when MatchmakingFinished arrives, so
 * a search that is given up costs nothing.
 */
#include "game/leagues/screens/rooms/CompetitiveRoomPlate.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/configuration/Config.h"
#include "game/core/localization/Localization.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/screens/tiles/RewardVisual.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/screens/widgets/ReputationUnlockCondition.h"
#include "game/leagues/LeagueEvents.h"
#include "game/leagues/RoomStakes.h"
#include "game/leagues/screens/rooms/CompetitiveRoomScroll.h"
#include "game/player/Player.h"
#include "game/store/vip/SubscriptionsController.h"

static const Known<CompetitiveRoomPlate> known("CompetitiveRoomPlate");

static bool IsVip() {
    return SubscriptionsController::IsActive(Subscription::VipStatus);
}

// Lets callers pass parts that the template has left out; Write does the same for labels.
static void Show(Object* part, bool isShown) {
    if (part) part->active(isShown);
}

static void Write(Label* label, const std::string& text) {
    if (label) label->text(text);
}

CompetitiveRoomPlate::PlateState CompetitiveRoomPlate::GetState(const Room* room) {
    return RoomStakes::IsOpen(room) ? PlateState::Active : PlateState::Locked;
}

std::vector<int> CompetitiveRoomPlate::GetAvailableRooms() {
    return RoomStakes::openRooms();
}

void CompetitiveRoomPlate::OnEnable() {
    Listen(this, &CompetitiveRoomPlate::OnSubscriptionStatusChanged);
    Listen(this, &CompetitiveRoomPlate::OnMatchmakingFinished);
}

void CompetitiveRoomPlate::Init(const Room& room, int roomIndex, CompetitiveRoomScroll* scroll) {
    const Log::In log("configs");
    const Room* played = Config::Instance()->GetCompetitiveRoomByIndex(roomIndex);
    // Rooms are counted from 0 in code and from 1 in this message, so index 0 is reported as room
    // 1.
    if (!played) log.Error("there is no room {0}, its plate is locked", roomIndex + 1);
    // An empty id is accepted as no reward. An unknown one is only logged, and the plate is still
    // set up.
    for (const std::string& id : {room.entryFee, room.winReward, room.loseReward})
        if (!id.empty() && !RewardsManager::GetRewardRange(id))
            log.Error("room {0} names the unknown reward '{1}', which counts as nothing", room.roomId, id);

    m_room = room;
    m_roomId = roomIndex;
    m_scroll = scroll;
    // The room, its index and this state must be set before the drawing below, which reads them.
    m_state = played ? GetState(&room) : PlateState::Locked;
    DrawConst();
    Redraw();
}

// What is seen

void CompetitiveRoomPlate::DrawConst() {
    const Config& config = *Config::Instance();
    const auto* background = config.GetArenaBackgroundById(m_room->background);
    // Without a background or a header picture the template's own picture stays.
    if (m_plateBack && background && background->headerSprite) m_plateBack->sprite(background->headerSprite);
    if (m_lineSeparator) m_lineSeparator->color(config.GetBackgroundColor(m_room->background));
    Write(m_roadName, Localization::GetText(LocalizationKey(m_room->name)));
}

void CompetitiveRoomPlate::OnSubscriptionStatusChanged(const SubscriptionStatusChanged& change) {
    // The event can come before Init, when m_room is still empty and Redraw would read through it.
    if (change.subscription == Subscription::VipStatus && m_room) Redraw();
}

void CompetitiveRoomPlate::Redraw() {
    // The full price decides here, so a discount down to 0 does not make a room free. A template
    // without a free button shows a free room with the ordinary buttons.
    bool isVip = IsVip(), isFree = m_freeButtonPlace && GetFightPrice(false) == 0;
    for (Object* part : {m_lockIcon, m_infoCover, m_inactiveButtonPlace}) Show(part, IsLocked());
    Show(m_activeInfo, IsActive());
    // An open room passes exactly one of the next three conditions: free, paid without VIP, or
    // paid with VIP. A locked room passes none.
    Show(m_freeButtonPlace, IsActive() && isFree);
    Show(m_twoButtonsPlace, IsActive() && !isFree && !isVip);
    Show(m_activeButtonPlace, IsActive() && !isFree && isVip);
    DrawPrize();
    SetRewards();
    Write(IsLocked() ? m_lockedButtonText
          : isVip    ? m_activeSoloButtonText
                     : m_activeButtonText,
          Format(Localization::GetText(LocalizationAlias::ROOM_PLATE_BUTTON_TEXT), GetFightPrice(isVip)));
}

void CompetitiveRoomPlate::DrawPrize() {
    if (m_rewardCanvasGroup) m_rewardCanvasGroup->alpha(IsLocked() ? m_inactivePrizeAlpha : 1);
    if (IsLocked() && m_unlockPlayerRep) m_unlockPlayerRep->Set(m_room->unlockReputation);
    auto prize = RewardsManager::GetReward(m_room->winReward);
    if (!prize) return;
    for (const Rewards::Reward& part : prize->Split(true)) {
        // Experience has its own tiles in SetRewards, so the text shows the first part that is not
        // experience: a prize of experience and gold is written as the gold.
        if (part.HasCurrency(Currency::Xp)) continue;
        Write(IsLocked() ? m_rewardTextLocked : m_rewardText,
              part.GetTextRepresentation(" ", false, true, true));
        return;
    }
}

void CompetitiveRoomPlate::SetRewards() {
    // The two tiles are a pair: if one piece is absent, neither is touched.
    if (!m_winRewardPlate || !m_winRewardItem || !m_loseRewardPlate || !m_loseRewardItem) return;
    m_winRewardPlate->active(true);
    m_loseRewardPlate->active(true);
    auto show = [](RewardVisual& tile, int reputation) {
        tile.content(Rewards::Reward::FromCurrencies({{Currency::Xp, reputation}}));
    };
    show(*m_winRewardItem, RoomStakes::reputationWon());
    show(*m_loseRewardItem, RoomStakes::reputationLost());
}

Routine CompetitiveRoomPlate::Rise(float delay) {
    // Hidden at once, before the wait, or the plate would be seen standing there until its clip
    // begins. Nothing here raises the alpha again, so the clip has to do it.
    m_rising->Get<CanvasGroup>()->alpha(0);
    co_await Seconds(delay);
    m_rising->Play();
}

void CompetitiveRoomPlate::Glow(float strength) {
    m_glow->alpha(strength);
}

// The fee

int CompetitiveRoomPlate::GetFightPrice(bool discount) const {
    return RoomStakes::GetFee(m_roomId, discount);
}

bool CompetitiveRoomPlate::PlayableForGold() const {
    return IsActive() && CurrencyManager::HasCurrency(Currency::Gold, GetFightPrice(IsVip()));
}

Routine CompetitiveRoomPlate::TryStartFight(bool discount) {
    // Taken before the wait, so the sum checked is also the sum charged later, even if the VIP
    // status changes meanwhile.
    int price = GetFightPrice(discount);
    bool canPay = co_await CurrencyManager::TryOpenLackPopup(Currency::Gold, price);
    if (!canPay || !m_scroll || !m_scroll->OnFightPressed(m_roomId)) co_return;
    // Must come after OnFightPressed, which makes each plate forget its fee, this one included.
    m_goldToSpendOnFight = price;
    // Adds a zero entry for a room not yet played and leaves an existing count alone.
    Player::analytics().rooms_played.try_emplace(m_roomId, 0);
}

void CompetitiveRoomPlate::OnMatchmakingFinished(const MatchmakingFinished&) {
    // Each enabled plate hears this event, but only the one whose search began holds a fee. Taking
    // and clearing it in one step keeps a second event from charging again.
    int fee = std::exchange(m_goldToSpendOnFight, 0);
    if (fee > 0)
        CurrencyManager::TrySpendCurrency(Currency::Gold, fee, CurrencyManager::Reason::fightFee).Forget();
}
