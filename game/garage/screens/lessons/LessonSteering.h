#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/terms/WheelControlType.h"

/// Keeps its object in a lesson's picture only for players who drive in one of these ways.
class LessonSteering : public Component {
public:
    void OnFirstRun() override;

    static void Describe(auto& steering) { steering("m_shownFor", &LessonSteering::m_shownFor); }

private:
    std::vector<WheelControlType> m_shownFor;
};
