/*
 * Shows one medal when a reward goes to a single place and two when it spans a range. Places come
 * counted from 1 and the icons take them from 0, so 4 to 10 gives 3 and 9.
 */
#include "game/leagues/screens/leaderboard/MedalPodium.h"

#include "engine/objects/Known.h"
#include "game/leagues/screens/icons/RankIconWrapper.h"

static const Known<MedalPodium> known("MedalPodium");

void MedalPodium::Init(int first, int last) {
    if (m_singleGroup) m_singleGroup->active(first == last);
    if (m_doubleGroup) m_doubleGroup->active(first != last);
    if (first == last) return m_signleIcon->position(first - 1);
    m_doubleLeft->position(first - 1);
    m_doubleRight->position(last - 1);
}
