#pragma once

#include <cstddef>
#include <vector>

/// Notices double taps on the two direction arrows.
class DashArrowsController {
public:
    void Press(bool press, bool forward);
    /// -1 or 1 once after two taps on one arrow that lie at most so many real seconds apart, otherwise 0.
    int TakeDashDirection(float duration);

private:
    class DirectionController {
    public:
        void Press(bool press);
        bool TakeClicksInLastTime(float duration);

    private:
        void StartClick();

        static constexpr size_t m_maxClicks = 2;
        bool m_isPressed = false;
        std::vector<double> m_clickStartTimestamps;
    };

    DirectionController m_backController;
    DirectionController m_forwardController;
};
