/*
 * Brings a row of stars to the wanted length and fills it from the front. Surplus stars are
 * destroyed and lacking ones copied from the prefab.
 */
#include "game/garage/screens/widgets/StarsBar.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/Rectangle.h"
#include "game/cars/assembly/ProgressionHelper.h"

static const Known<StarsBar> known("StarsBar");

void StarsBar::OnAuthored() {
    auto placed = object().GetAllBelow<StarElement>(true);
    m_stars.assign(placed.begin(), placed.end());
}

void StarsBar::Init(int stars) {
    Init(stars, ProgressionHelper::GetMaxStatValue(ProgressionHelper::StatType::Stars));
}

void StarsBar::Init(int stars, int maxStars) {
    if (m_stars.empty()) return;
    for (; std::ssize(m_stars) > std::max(maxStars, 0); m_stars.pop_back())
        Destroy(&m_stars.back()->object());
    while (std::ssize(m_stars) < maxStars) m_stars.push_back(&Copy(*m_starPrefab, &object()));
    int place = 0;
    for (auto& star : m_stars) {
        bool isFull = place++ < stars;
        star->Init(isFull);
        // Unless the bar shows full stars alone, an empty star's own object is left as it is, and
        // `StarElement` has merely hidden its full look.
        if (isFull || m_onlyFullStars) star->object().active(isFull);
    }
    if (m_onlyFullStars) FitWidth(m_stars.empty() ? 0 : stars);
}

void StarsBar::FitWidth(int stars) {
    if (stars <= 0) return object().rect()->width(0);
    auto* row = Get<RowLayout>();
    float spacing = row ? row->spacing() : 0;
    float step = m_stars.front()->object().rect()->size().x + spacing;
    // The last star has no gap after it: three stars 40 wide with a spacing of 10 take 3 * 50 - 10
    // = 140.
    object().rect()->width(step * static_cast<float>(stars) - spacing);
}
