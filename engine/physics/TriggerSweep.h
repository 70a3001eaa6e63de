#pragma once

#include <vector>

#include "engine/physics/Gap.h"
#include "engine/physics/Touch.h"

class World;

/// Finds what triggers touched in the last step. Box2D only looks where things stand in the end, so each
/// trigger is followed along its way, as the other saw it.
class TriggerSweep {
public:
    explicit TriggerSweep(World& world) : m_world(world) {}

    /// `before` holds the touches of the step before; new ones are added to `found`.
    void Run(const std::vector<Touch>& before, std::vector<Touch>& found);

    // For Box2D's tree
    bool QueryCallback(int proxy);

private:
    struct Encounter {
        ColliderState* other;
        bool wasTouching;
        std::optional<Meeting> meeting;  // the first touch in this step
        std::optional<Gap> end;          // how they touch at its end
    };

    void Follow(ColliderState& trigger);
    Encounter& With(ColliderState& other);
    void LookInside(ColliderState& ground);
    void Add(const Encounter& encounter);

    World& m_world;
    const std::vector<Touch>* m_before = nullptr;
    std::vector<Touch>* m_found = nullptr;

    // The trigger that is being followed, and all that it meets
    ColliderState* m_trigger = nullptr;
    b2Fixture* m_piece = nullptr;
    b2Sweep m_way;
    std::vector<Encounter> m_encounters;
};
