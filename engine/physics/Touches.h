#pragma once

#include <vector>

#include "engine/physics/Touch.h"
#include "engine/physics/TriggerSweep.h"

class b2Contact;
class World;

/// Finds out after each step which colliders touch, and tells the components on their objects.
class Touches {
public:
    explicit Touches(World& world) : m_world(world), m_triggers(world) {}

    /// Called within the step: a touch may begin and end there.
    void NoteBegin(b2Contact& contact);
    void Gather();
    void Tell();

    /// A collider leaves the world; whoever touched it hears of the end after the next step.
    void Leave(const ColliderState& collider);
    /// Its memory goes: the last moment to tell of an end.
    void Forget(const ColliderState& collider);

    void ContactsOf(const ColliderState& collider, std::vector<Contact>& found, size_t most) const;

private:
    enum class Moment { Begin, Stay, End };

    void Merge();
    void Compare();
    void TellBegin(Touch& touch);
    static void Tell(const Touch& touch, Moment moment);
    static void Tell(const Contact& contact, bool isTrigger, Moment moment);

    World& m_world;
    TriggerSweep m_triggers;
    // Sorted by the order in which the colliders entered the world
    std::vector<Touch> m_now;
    std::vector<Touch> m_before;
    std::vector<Touch> m_brief;
    std::vector<size_t> m_begins;
    std::vector<size_t> m_stays;
};
