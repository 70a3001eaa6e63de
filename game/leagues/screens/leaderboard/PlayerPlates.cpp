/*
 * Builds the rows of a leaderboard, each in the group of its zone, and brings the player's row
 * into view. UpdateVisual clears the groups, asks the league for the zone and reward of each
 * place, and copies a plate from the template. If one of the rows is the player's, a routine
 * scrolls to it and then plays the rise or fall.
 */
#include "game/leagues/screens/leaderboard/PlayerPlates.h"

#include "engine/objects/Known.h"
#include "game/leagues/screens/leaderboard/PlayerPlate.h"
#include "game/ui/scrolling/ScrollController.h"

static const Known<PlayerPlates> known("PlayerPlates");

using CompetitiveLeaderboard::CompetitiveLeague;

void PlayerPlates::UpdateVisual(const std::vector<CompetitiveLeaguePlace>& places,
                                const CompetitiveLeague* league, int previousPlace) {
    // A routine from the last update may still be waiting to animate a row that ClearGroups is
    // about to destroy, so it is stopped first.
    Routine::StopAll(*this);
    ClearGroups();
    if (!league) return;
    Plate* own = nullptr;
    int ownPlace = 0;
    for (const CompetitiveLeaguePlace& place : places) {
        CompetitiveLeague::Zone zone = league->GetZone(place.place);
        // ClearGroups has hidden all three groups; those that receive a row are shown again, so an
        // empty zone stays hidden with its frame.
        GroupOf(zone).active(true);
        Plate& row = AddPlate(place, GroupOf(zone), zone, league->GetRewardId(place.place));
        if (!place.isCurrentPlayer) continue;
        own = &row;
        ownPlace = place.place;
    }
    if (own) MoveScrollToPlayer(own, previousPlace, ownPlace);
}

PlayerPlates::Plate& PlayerPlates::AddPlate(const CompetitiveLeaguePlace& place, Object& group,
                                            CompetitiveLeague::Zone status, const std::string& rewardId) {
    Plate& row = Copy(*m_plateTemplate, &group);
    row.Init(place, status, rewardId);
    return row;
}

void PlayerPlates::ClearGroups() {
    for (Object* group : {m_promotionGroup, m_defaultGroup, m_demotionGroup}) ClearGroup(*group);
}

void PlayerPlates::ClearGroup(Object& group) {
    for (Object* child : group.children())
        if (child != m_promotionFrame && child != m_demotionFrame) Destroy(child);
    group.active(false);
}

Object& PlayerPlates::GroupOf(CompetitiveLeague::Zone zone) const {
    if (zone == CompetitiveLeague::Zone::Default) return *m_defaultGroup;
    return zone == CompetitiveLeague::Zone::Promoted ? *m_promotionGroup : *m_demotionGroup;
}

Routine PlayerPlates::MoveScrollToPlayer(Ref<Plate> row, int previousPlace, int place) {
    // The new rows have no final position until the layout has run, so scrolling has to wait a
    // frame.
    co_await NextFrame();  // for the layout
    m_scrollController->ShowElement(row->object(), {0.5f, 0.5f});
    while (m_scrollController->inTransition()) co_await NextFrame();
    AnimatePlayerPosition(*row, previousPlace, place);
}

void PlayerPlates::AnimatePlayerPosition(Plate& row, int previousPlace, int place) {
    // A smaller number is a better place: from 7 to 4 is a rise. An unchanged place plays nothing.
    if (place < previousPlace) row.PlayPositionUpAnimation();
    if (place > previousPlace) row.PlayPositionDownAnimation();
}
