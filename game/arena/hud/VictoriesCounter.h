#pragma once

#include <vector>

#include "engine/objects/Component.h"

class Image;

/// A point of a series, won or still open.
class VictoryPointVisual : public Component {
public:
    void Set(bool complete);

    static void Describe(auto& point) {
        point("m_empty", &VictoryPointVisual::m_empty);
        point("m_complete", &VictoryPointVisual::m_complete);
    }

private:
    Ref<Image> m_empty;
    Ref<Image> m_complete;
};

/// A row of points, one for each car that the other side can lose.
class VictoriesCounter : public Component {
public:
    void Set(int points);

    void OnAuthored() override;

    static void Describe(auto& counter) {
        counter("m_points", &VictoriesCounter::m_points);
        counter("m_rightToLeft", &VictoriesCounter::m_rightToLeft);
    }

private:
    std::vector<Ref<VictoryPointVisual>> m_points;  // its children, in the order in which they are won
    bool m_rightToLeft = false;
};
