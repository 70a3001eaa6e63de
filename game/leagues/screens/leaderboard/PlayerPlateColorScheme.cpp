/*
 * Finds the icon of a place, counted from 0, with a default for places beyond the list.
 */
#include "game/leagues/screens/leaderboard/PlayerPlateColorScheme.h"

#include "engine/graphics/Sprite.h"

static const KnownAsset<PlayerPlateColorScheme> known("PlayerPlateColorScheme");

const PlayerPlateColorScheme::IconScheme& PlayerPlateColorScheme::GetPlaceIcon(int place) const {
    // A negative place becomes a huge index, so it gets the default too.
    auto index = static_cast<size_t>(place);
    return index < m_places.size() ? m_places[index] : m_defaultPlace;
}
