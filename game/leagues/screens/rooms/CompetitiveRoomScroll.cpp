/*
 * Builds a plate for each configured room, sorts and places them in a row, and snaps to the best
 * room the player can afford. When a plate asks for a fight, the scroll stores the choice and
 * switches on the matchmaking screen, whose active state also serves as the sign of a running
 * search.
 */
#include "game/leagues/screens/rooms/CompetitiveRoomScroll.h"
#include "game/core/StableSort.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"
#include "game/configuration/Config.h"
#include "game/leagues/screens/rooms/CompetitiveRoomPlate.h"
#include "game/player/Player.h"
#include "game/ui/scrolling/SnapScroll.h"

static const Known<CompetitiveRoomScroll> known("CompetitiveRoomScroll");

void CompetitiveRoomScroll::FillContent() {
    if (!m_plateTemplate) return;
    int count = 0;
    for (const auto& room : Config::competitiveRooms()) {
        CompetitiveRoomPlate& plate = Copy(*m_plateTemplate, m_container);
        plate.Init(room, count++, this);
        m_plates.emplace_back(&plate);
    }
    // Open rooms give false and sort first, and within each group the configured order stays.
    // GetSnapTarget counts places, so it has to run after this.
    StableSort(m_plates, [](const auto& plate) { return plate->IsLocked(); });

    constexpr float secondsApart = 0.05f;
    int target = GetSnapTarget(), place = 0;
    Vector2 size = m_plateTemplate->object().rect()->size();
    std::vector<Ref<Object>> elements;
    for (auto& plate : m_plates) {
        plate->object().siblingIndex(place);
        plate->object().rect()->anchoredPosition({static_cast<float>(place) * (size.x + m_spacing), 0});
        // With target 3, places 0 to 2 get factors 0, 0 and 1, the target 2 and the next 3: delays
        // of 0, 0, 0.05, 0.1 and 0.15 seconds.
        plate->Rise(secondsApart * static_cast<float>(std::max(0, place - target + 2)));
        elements.emplace_back(&plate->object());
        ++place;
    }
    // No gap follows the last plate. Without rooms this is negative or zero, hence the clamp
    // below.
    float width = static_cast<float>(count) * (size.x + m_spacing) - m_spacing;
    m_container->rect()->size({std::max(0.0f, width), size.y});

    if (!m_snapScroll) return;
    m_snapScroll->Init(*m_container);
    m_snapScroll->SetElements(elements);
    if (count >= 2) m_snapScroll->SetSnapXElement(target, true);
}

int CompetitiveRoomScroll::GetSnapTarget() const {
    int target = 0, place = 0;
    for (auto& plate : m_plates) {
        if (plate->PlayableForGold()) target = place;
        ++place;
    }
    return target;
}

bool CompetitiveRoomScroll::OnFightPressed(int roomIndex) {
    if (m_mathmakingScreen->active()) return false;
    for (auto& plate : m_plates) plate->ForgetFee();
    Player::progress().selectedRoomId = roomIndex;
    Player::Save();
    m_mathmakingScreen->active(true);
    return true;
}

void CompetitiveRoomScroll::OnLateFrame() {
    if (!m_snapScroll) return;
    int place = 0, lit = m_snapScroll->targetItemId();
    for (auto& plate : m_plates) {
        float width = plate->object().rect()->size().x;
        // Full glow at the snap point, half at a quarter of the width away, none from half a width
        // on.
        plate->Glow(place == lit ? Clamp01(1 - 2 * m_snapScroll->DistanceTo(place) / width) : 0);
        ++place;
    }
}
