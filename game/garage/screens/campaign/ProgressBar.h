#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/objects/Component.h"

class Image;

/// A bar of wins in a row, with the present streak in its middle, the records, and the rewards to come.
class ProgressBar : public Component {
public:
    void Init(int winstreak, int bestWinStreak, int worldBest, bool won, bool updatedPersonalRecord,
              bool updatedWorldRecord);
    /// The steps between rewards, from the next `Init` on.
    void SetRefills(int min, int intervalInc, int max);
    /// Whether the present streak has just earned one.
    bool HasReward() const { return m_hasCurrentReward; }
    /// Of that reward, in the world.
    std::optional<Vector3> RewardPosition() const;

    static void Describe(auto& own) {
        own("_minInterval", &ProgressBar::_minInterval);
        own("_intervalInc", &ProgressBar::_intervalInc);
        own("_maxInterval", &ProgressBar::_maxInterval);
        own("_distance", &ProgressBar::_distance);
        own.Needed("_pointPrefab", &ProgressBar::_pointPrefab);
        own.Needed("_bar", &ProgressBar::_bar);
        own.Needed("_barContainer", &ProgressBar::_barContainer);
    }

private:
    void Fill();
    /// None when the steps would never get there.
    std::optional<std::vector<int>> LabelledStreaks(int64_t first, int64_t last) const;
    void AddPoint(int pos, bool hasReward, bool hasNumber);

    int _minInterval = 0;  // the first step; each is `_intervalInc` longer, up to `_maxInterval`
    int _intervalInc = 0;
    int _maxInterval = 0;
    float _distance = 0;  // from one win to the next
    Ref<Object> _pointPrefab;
    Ref<Image> _bar;
    Ref<Object> _barContainer;
    int m_currentWinstreak = 0;
    float m_currentX = 0;
    bool m_won = false;
    bool m_updatedPersonalRecord = false;
    bool m_updatedWorldRecord = false;
    bool m_hasCurrentReward = false;
    float m_barShift = 0;  // where the first streak on the bar would be on one that begins at 0
    int m_yourBestWinStreak = 0;
    int m_worldBestWinStreak = 0;
    Ref<Object> m_rewardAnchor;
};
