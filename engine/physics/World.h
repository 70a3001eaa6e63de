#pragma once

#include <box2d/box2d.h>

#include <memory>
#include <vector>

#include "engine/physics/BodyState.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ColliderState.h"
#include "engine/physics/Touches.h"

class Joint;

/// Keeps Box2D's world in line with the scenes' objects: who is in it, and what code has changed since.
class World final : b2ContactFilter, b2ContactListener, b2DestructionListener {
public:
    static World& Shared();

    Vector2 gravity = {0, -9.81f};

    // Components tell of themselves. Nothing is built before the next step or query.
    void Follow(Body& body);  // its switches have changed
    void Remove(Body& body);
    void KindChanged(Body& body);
    void MassChanged(Body& body);
    void Add(Collider& collider);
    void Remove(Collider& collider);
    void Changed(Collider& collider);
    void Add(Joint& joint);
    void Remove(Joint& joint);
    void Changed(Joint& joint);

    /// Brings Box2D up to date with all that code has changed.
    void Refresh();
    void Step(float seconds);

    // Stages of the frame
    void StandExact();
    void StandBetween(float share);
    void BeginFixedStep();
    void EndFixedStep();

    /// False as long as nothing has ever stood in it.
    bool isOpen() const { return m_box != nullptr; }
    b2World& box() { return *m_box; }
    const b2BroadPhase& tree() const { return m_box->GetContactManager().m_broadPhase; }
    const std::vector<ColliderState*>& colliders() const { return m_colliders; }
    /// Those with an inside that Box2D doesn't see.
    const std::vector<ColliderState*>& grounds() const { return m_grounds; }
    /// Of any solid body in the last step, along one axis.
    float longestWay() const { return m_longestWay; }
    Touches& touches() { return m_touches; }

    /// The nearest body at or above an object.
    static BodyState* HomeOf(const Object& object);
    static ColliderState& Of(const Collider& collider) { return *collider.m_state; }
    /// Whether layers and joints let two colliders touch.
    static bool MayMeet(const ColliderState& a, const ColliderState& b);

private:
    World() : m_touches(*this) {}

    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
    void BeginContact(b2Contact* contact) override { m_touches.NoteBegin(*contact); }
    void SayGoodbye(b2Joint* joint) override;
    void SayGoodbye(b2Fixture*) override {}

    b2Body* CreateBox(const b2BodyDef& definition);
    void Enter(BodyState& body);
    void Leave(BodyState& body);
    void Leave(ColliderState& collider);
    void TakeOut(ColliderState& collider);
    void FindHomes();
    void TakePlaces();
    void TakePlace(BodyState& body);
    void BuildShapes();
    void Build(ColliderState& collider);
    void BuildJoints();

    std::unique_ptr<b2World> m_box;
    std::vector<BodyState*> m_bodies;  // parents first
    std::vector<ColliderState*> m_colliders;
    std::vector<ColliderState*> m_grounds;
    std::vector<Joint*> m_joints;
    Touches m_touches;
    unsigned m_order = 0;
    float m_longestWay = 0;
    float m_lastStep = 0;

    // What to look after before the next step or query
    unsigned m_treeChanges = 0;
    unsigned m_placeChanges = 0;
    bool m_areHomesStale = false;
    bool m_arePlacesStale = false;
    bool m_areShapesStale = false;
    bool m_areJointsStale = false;

    bool m_isBetween = false;  // objects are shown between two steps
    bool m_isStepping = false;
    bool m_hasStepped = false;  // in this fixed step
};
