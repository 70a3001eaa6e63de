/*
 * Declares a marker of the road: a label for its threshold and two objects for its state.
 */
#pragma once

#include "engine/objects/Component.h"

class Label;

/// Where a player level begins on the road.
class LevelPoint : public Component {
public:
    Ref<Label> experienceText;

    void SetRep(int threshold);
    void SetReached(bool isReached);

    static void Describe(auto& point) {
        point.Needed("experienceText", &LevelPoint::experienceText);
        point.Needed("m_ahead", &LevelPoint::m_ahead);
        point.Needed("m_reached", &LevelPoint::m_reached);
    }

private:
    // Once SetReached has run, exactly one of these two is active.
    Ref<Object> m_ahead;
    Ref<Object> m_reached;
};
