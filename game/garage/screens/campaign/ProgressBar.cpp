/*
 * Lays out a window of win streaks around the present one and puts a point on each streak that
 * needs marking. Init stores the numbers, clears the old points and runs Fill, which picks the
 * window, asks LabelledStreaks for the numbered streaks and calls AddPoint for each. Fill must set
 * m_barShift and m_currentX before the first AddPoint, which turns streaks into positions with
 * them. HasReward and RewardPosition answer from what the latest Init left.
 */
#include "game/garage/screens/campaign/ProgressBar.h"

#include <algorithm>
#include <climits>
#include <cmath>

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "game/core/Amounts.h"
#include "game/core/ObjectUtilities.h"
#include "game/garage/screens/campaign/ProgressPoint.h"

static const Known<ProgressBar> known("ProgressBar");

void ProgressBar::Init(int winstreak, int bestWinStreak, int worldBest, bool won, bool updatedPersonalRecord,
                       bool updatedWorldRecord) {
    m_currentWinstreak = winstreak;
    m_yourBestWinStreak = bestWinStreak;
    m_worldBestWinStreak = worldBest;
    m_won = won;
    m_updatedPersonalRecord = updatedPersonalRecord;
    m_updatedWorldRecord = updatedWorldRecord;
    m_hasCurrentReward = false;
    m_rewardAnchor = nullptr;
    TransformExtentions::RemoveAllChildren(*_barContainer);
    // Fill divides by this distance, so zero or less leaves the bar without points.
    if (_distance > 0) Fill();
}

// A min of zero or less makes LabelledStreaks give up at once, and the next Init then adds no
// points.
void ProgressBar::SetRefills(int min, int intervalInc, int max) {
    _minInterval = min;
    _intervalInc = intervalInc;
    _maxInterval = max;
}

std::optional<Vector3> ProgressBar::RewardPosition() const {
    if (!m_rewardAnchor) return std::nullopt;
    return m_rewardAnchor->position();
}

void ProgressBar::Fill() {
    constexpr float reach = 1100;  // to either side of the present streak
    int64_t half = Amounts::Round(std::floor(reach / _distance));
    // With a distance of 100, half is 11: streak 20 gives 9 to 31, while streak 5 gives 0 to 22,
    // as the window keeps its full length at the start.
    int64_t first = std::max<int64_t>(0, m_currentWinstreak - half);
    int64_t last = std::min<int64_t>(first + 2 * half, INT_MAX);
    auto streaks = LabelledStreaks(first, last);
    if (!streaks) return;

    m_barShift = _distance * static_cast<float>(first);
    m_currentX = _distance * static_cast<float>(m_currentWinstreak) - m_barShift;
    for (int pos : *streaks)
        AddPoint(pos, pos > m_currentWinstreak || (pos == m_currentWinstreak && m_won), true);
    // These need a point even between labels. Each is added to the list as it goes, so a streak
    // that is both present and best gets one point.
    for (int pos : {m_currentWinstreak, m_yourBestWinStreak, m_worldBestWinStreak}) {
        if (std::ranges::count(*streaks, pos) > 0) continue;
        streaks->push_back(pos);
        AddPoint(pos, false, false);
    }

    Rectangle& bar = *_bar->object().rect();
    bar.width(_distance * static_cast<float>(last - first));
    bar.anchoredPosition({-m_currentX, bar.anchoredPosition().y});
}

std::optional<std::vector<int>> ProgressBar::LabelledStreaks(int64_t first, int64_t last) const {
    std::vector<int> streaks;
    // Steps are counted from 0, not from first, so labels stay put as the window moves. With 2, 1
    // and 4 they are 0, 2, 5, 9, 13. The 64-bit position can pass INT_MAX without overflow.
    for (int64_t pos = 0, step = _minInterval; pos <= last;) {
        if (step <= 0) return std::nullopt;
        if (pos >= first) streaks.push_back(static_cast<int>(pos));
        pos += step;
        if (step < _maxInterval) step = std::min<int64_t>(step + _intervalInc, _maxInterval);
    }
    return streaks;
}

void ProgressBar::AddPoint(int pos, bool hasReward, bool hasNumber) {
    constexpr float beyondWindow = 10, pointScale = 0.25f;
    float x = _distance * static_cast<float>(pos) - m_barShift;
    float edge = m_currentX + object().rect()->size().x / 2 + beyondWindow;
    bool isCurrent = pos == m_currentWinstreak;
    ProgressPoint::Facts facts = {
        .pos = pos,
        .isCurrent = isCurrent,
        .hasReward = hasReward,
        .hasNumber = hasNumber && !isCurrent,
        .isYourBest = pos > 0 && pos == m_yourBestWinStreak,
        .isWorldBest = pos > 0 && pos == m_worldBestWinStreak,
        .isOutOfScreen = m_currentX >= 0 && x > m_currentX && x > edge,
        .distanceToScreenSide = edge - x,
        .updatedPersonalRecord = m_updatedPersonalRecord,
        .updatedWorldRecord = m_updatedWorldRecord,
    };
    // Past the right edge only records are kept, and they are drawn at the edge instead of at
    // their own place.
    if (facts.isOutOfScreen && !facts.isYourBest && !facts.isWorldBest) return;

    auto& point = *Copy(*_pointPrefab, _barContainer).Get<ProgressPoint>();
    point.object().rect()->anchoredPosition({facts.isOutOfScreen ? edge : x, 0});
    point.object().localScale({pointScale, pointScale});
    point.Init(facts);
    if (!isCurrent || !hasReward) return;
    m_hasCurrentReward = true;
    m_rewardAnchor = point.reward();
}
