#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

/// Counts the frames of a fight, a sample for every few seconds.
class FPSMeter : public Component {
public:
    void Clear();
    /// Frames a second of each sample, such as "59,60,58".
    std::string GetData();

    void OnFrame() override;

private:
    void RecordData();

    static constexpr float m_timeInterval = 5;

    std::vector<int> m_fpsList;
    int m_frames = 0;
    float m_timer = m_timeInterval;
};
