#pragma once

#include "engine/objects/Component.h"

/// A point of a series, won or still open.
class VictoryPointVisual : public Component {
public:
    void Set(bool complete);

    static void Describe(auto& point) {
        point("m_empty", &VictoryPointVisual::m_empty);
        point("m_complete", &VictoryPointVisual::m_complete);
    }

private:
    Ref<Object> m_empty;
    Ref<Object> m_complete;
};

/// A row of points, one for each car that the other side can lose.
class VictoriesCounter : public Component {
public:
    void Set(int points);

    static void Describe(auto& counter) { counter("m_rightToLeft", &VictoriesCounter::m_rightToLeft); }

private:
    bool m_rightToLeft = false;
};
