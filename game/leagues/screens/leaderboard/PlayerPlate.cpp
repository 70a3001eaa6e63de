/*
 * Fills one row of the leaderboard. Init copies the place record into fields, and UpdateVisual
 * draws from these fields alone: the zone picks the plate's colours, the place picks its icon, and
 * the player's own row gets another outline and a running animator. The three animation methods
 * just set triggers on that animator, so they are meant for a row that has been through Init.
 */
#include "game/leagues/screens/leaderboard/PlayerPlate.h"

#include "engine/animation/Animator.h"
#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/configuration/Config.h"
#include "game/core/MathUtilities.h"
#include "game/economy/screens/tiles/RewardIcon.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/store/vip/SubscriptionsController.h"

namespace CompetitiveLeaderboard {

static const Known<PlayerPlate> known("LeaderboardPlayerPlate");

void PlayerPlate::Init(const CompetitiveLeaguePlace& place, Status status, const std::string& rewardId) {
    m_status = status;
    m_isSelected = place.isCurrentPlayer;
    m_place = place.place;
    m_playerName = place.playerName;
    m_earningsValue = place.scores;
    m_rewardId = rewardId;
    // Without settings the data is stored but nothing is drawn, and the row keeps the look of its
    // template.
    if (!Config::Settings()) return;
    // The player's own mark comes from the subscription, not from the place record. For the others
    // the record decides, unless the settings hide it.
    m_isVip =
        m_isSelected ? SubscriptionsController::isVipShown() : place.isVip && !Config::Settings()->hideRooms;
    UpdateVisual();
}

void PlayerPlate::UpdateVisual() {
    DrawPlate();
    DrawName();
    m_earningsText->text(
        Format("{0} {1}", CurrencyManager::GetCurrencyIcon(Currency::Xp, false), m_earningsValue));
    m_rewardIcon->rewardId(m_rewardId);
    m_animator->enabled(m_isSelected);
}

const PlayerPlateColorScheme::PlateScheme& PlayerPlate::plateScheme() const {
    if (m_status == Status::Default) return m_colorSchemes->defaultPlate();
    return m_status == Status::Promoted ? m_colorSchemes->promotionPlate() : m_colorSchemes->demotionPlate();
}

const PlayerPlateColorScheme::IconScheme& PlayerPlate::iconScheme() const {
    return m_colorSchemes->GetPlaceIcon(m_place);
}

void PlayerPlate::DrawPlate() {
    m_background->color(plateScheme().backgroundColor);
    for (Image* outline : {m_outline, m_selectedOutline}) outline->color(plateScheme().outlineColor);
    m_outline->object().active(!m_isSelected);
    m_selectedOutline->object().active(m_isSelected);
    // Places are counted from 0, so place 0 reads "1". The sum is done in 64 bits, so even the
    // largest int cannot overflow.
    m_placeNumberText->text(std::to_string(int64_t(m_place) + 1));
    m_placeNumber->sprite(iconScheme().icon);
    m_placeNumber->color(iconScheme().iconColor);
}

void PlayerPlate::DrawName() {
    constexpr Color golden = UintExtension::ToColor(0xffcd02ff);
    m_playerNameText->color(m_isVip ? golden : Color());
    // The name is escaped before it joins the label's markup. The sprite follows the name on the
    // player's own row alone; other VIPs get just the colour.
    m_playerNameText->text(
        Format(m_isVip && m_isSelected ? "{0} <sprite name=RPGold>" : "{0}", Label::Escape(m_playerName)));
}

void PlayerPlate::PlayPositionUpAnimation() {
    m_animator->SetTrigger("Highlight");
}

void PlayerPlate::PlayPositionDownAnimation() {
    m_animator->SetTrigger("HighlightRed");
}

void PlayerPlate::PlayPositionNotChangedAnimation() {
    m_animator->SetTrigger("Shake");
}

}  // namespace CompetitiveLeaderboard
