#pragma once

#include <box2d/box2d.h>

#include <memory>
#include <vector>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Touches.h"

inline b2Vec2 ToBox(Vector2 vector) {
    return {vector.x, vector.y};
}
inline Vector2 FromBox(b2Vec2 vector) {
    return {vector.x, vector.y};
}

struct Pose {
    Vector2 position;
    float angle = 0;  // degrees; whole turns count where two poses are compared

    bool operator==(const Pose&) const = default;
};

/// What the world knows of a body.
struct BodyState {
    explicit BodyState(Body& body) : body(body) {}

    Body& body;
    b2Body* box = nullptr;  // while it is in the world
    int depth = 0;          // parents move first
    bool isMassStale = true;

    // The object and the body as they stood when they last agreed.
    unsigned version = 0;
    Pose seen;
    Vector2 scale;
    b2Vec2 boxPosition = {0, 0};
    float boxAngle = 0;
    float angle = 0;  // the same in degrees, kept as it was written

    // Between two steps the object is shown on its way from `before`.
    Pose before;
    bool isBetween = false;
    Pose exactLocal;
    Pose shownLocal;

    // At the start of the last world step
    b2Vec2 startCenter = {0, 0};
    float startAngle = 0;
    b2Vec2 startVelocity = {0, 0};
    float startSpin = 0;

    // What only touches others goes on along its way when they have heard of it.
    bool hasOnlyTriggers = false;
    bool isHalted = false;
    bool isDiverted = false;  // code gave it another way meanwhile
    b2Vec2 endPosition = {0, 0};
    float endAngle = 0;
    b2Vec2 endVelocity = {0, 0};
    size_t endJoints = 0;

    std::optional<Vector2> target;
    b2Vec2 velocityAfterMove = {0, 0};
};

/// What the world knows of a collider.
struct ColliderState {
    explicit ColliderState(Collider& collider) : collider(collider) {}

    Collider& collider;
    unsigned order = 0;  // moment of entering the world; 0 outside
    bool isListed = false;
    bool isStale = false;
    bool isTrigger = false;
    int layer = 0;
    BodyState* home = nullptr;
    b2Body* box = nullptr;  // the home's, or an own one for scenery
    std::vector<b2Fixture*> fixtures;

    unsigned version = 0;
    Pose seen;
    Matrix toBody;

    // Resting outlines are hollow for Box2D; what lies inside is answered from these.
    std::vector<Vector2> outline;
    Box outlineBounds;
};

/// Keeps Box2D's world and the scene's objects in line with each other.
class World final : b2ContactFilter, b2ContactListener, b2DestructionListener {
public:
    static World& Shared();

    /// Brings Box2D up to date with all that code has changed.
    void Refresh();
    void Step(float seconds);

    void Follow(Body& body);  // its switches have changed
    void KindChanged(Body& body);
    void MassChanged(Body& body);
    void Remove(Body& body);
    void Add(Collider& collider);
    void Remove(Collider& collider);
    void Changed(Collider& collider);
    void Add(Joint& joint);
    void Remove(Joint& joint);
    void Changed(Joint& joint);

    // Stages of the frame
    void StandExact();
    void StandBetween(float share);
    void BeginFixedStep();
    void EndFixedStep();

    /// A passing body stands where it touched something while that is told, and then goes on, unless code has
    /// given it another way.
    void Halt(BodyState& body, float time);
    bool GoOn(BodyState& body);

    static ColliderState& Of(const Collider& collider) { return *collider.m_state; }
    static BodyState* HomeOf(const Object& object);
    static ColliderState& Of(b2Fixture* fixture) {
        return *reinterpret_cast<ColliderState*>(fixture->GetUserData().pointer);
    }

    const b2BroadPhase& tree() const { return m_box->GetContactManager().m_broadPhase; }
    b2World& box() { return *m_box; }
    bool isOpen() const { return m_box != nullptr; }
    const std::vector<ColliderState*>& colliders() const { return m_colliders; }
    /// Those with an outline that is hollow for Box2D.
    const std::vector<ColliderState*>& grounds() const { return m_grounds; }
    /// Of any solid body in the last step.
    float longestWay() const { return m_longestWay; }
    /// Whether joints and layers let two colliders meet.
    static bool MayMeet(const ColliderState& a, const ColliderState& b);
    /// Of the first collider as the second sees it, before the last step.
    static Vector2 VelocityBefore(const Touch& touch);
    Touches& touches() { return m_touches; }

    Vector2 gravity = {0, -9.81f};

private:
    World();

    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
    void BeginContact(b2Contact* contact) override;
    void SayGoodbye(b2Joint* joint) override;
    void SayGoodbye(b2Fixture*) override {}

    void Enter(BodyState& body);
    void Leave(BodyState& body);
    void Leave(ColliderState& collider);
    void TakeOut(ColliderState& collider);
    b2Body* CreateBox(const b2BodyDef& definition);
    void FindHomes();
    void TakePlaces();
    void Place(BodyState& body, std::optional<Vector2> position, std::optional<float> angle);
    void TakePlace(BodyState& body);
    void TakePlace(ColliderState& collider);
    void Build(ColliderState& collider);
    void Weigh(BodyState& body);
    void BuildJoints();
    void PlaceObject(BodyState& body);
    void WriteObject(BodyState& body);

    std::unique_ptr<b2World> m_box;
    std::vector<BodyState*> m_bodies;
    std::vector<ColliderState*> m_colliders;
    std::vector<ColliderState*> m_grounds;
    std::vector<Joint*> m_joints;
    Touches m_touches;
    unsigned m_order = 0;
    float m_longestWay = 0;
    unsigned m_treeChanges = 0;
    unsigned m_placeChanges = 0;
    bool m_areHomesStale = false;
    bool m_arePlacesStale = false;
    bool m_areShapesStale = false;
    bool m_areJointsStale = false;
    bool m_isBetween = false;
    bool m_isStepping = false;
    bool m_hasStepped = false;
};
