/*
 * Mirrors bodies, colliders and joints into a Box2D world and steps it. Bodies enter and leave at
 * once, while most other changes only set stale flags. Refresh works these off in the order homes,
 * places, shapes, joints, because the earlier ones can mark work for the later. Step refreshes,
 * lets Box2D move the boxes, hands the results to the bodies and then has Touches gather and tell.
 * Around the steps, the frame's stages switch objects between their exact places and those shown
 * between two steps.
 */
#include "engine/physics/World.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Layers.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"

namespace {

const FrameWork beforeSteps(Stage::BeforeSteps, [] { World::Shared().StandExact(); });
const FrameWork beforeStep(Stage::BeforeStep, [] { World::Shared().BeginFixedStep(); });
const FrameWork afterStep(Stage::AfterStep, [] { World::Shared().EndFixedStep(); });
const FrameWork afterSteps(Stage::AfterSteps, [] { World::Shared().StandBetween(Frame::betweenSteps()); });

}  // namespace

World& World::Shared() {
    static World* world = new World;  // objects leave it until the very end of the process
    return *world;
}

// Bodies

void World::Follow(Body& body) {
    BodyState& state = *body.m_state;
    bool belongs = body.isOn() && body.simulated() && body.isAlive();
    if (belongs && !state.box) Enter(state);
    if (!belongs && state.box) Leave(state);
    m_areHomesStale = true;
}

void World::Enter(BodyState& state) {
    if (!Pose::Of(state.body.object()).isFinite()) {
        Log::Error("{0} stands nowhere and stays out of the physics world", state.body.object().path());
        return;
    }
    b2BodyDef definition = state.Definition();
    state.Enter(CreateBox(definition));
    m_bodies.push_back(&state);
    m_areJointsStale = true;
    m_arePlacesStale = true;
}

b2Body* World::CreateBox(const b2BodyDef& definition) {
    // A world that starts empty is a new one, so that a repeated fight runs the same.
    if (!m_box || m_box->GetBodyCount() == 0) {
        // Nothing can still point into the old world here, since fixtures and joints go with their
        // bodies. World itself is filter and listener, so Box2D calls ShouldCollide, BeginContact
        // and SayGoodbye on it.
        m_box = std::make_unique<b2World>(ToBox(gravity));
        m_box->SetAllowSleeping(false);
        m_box->SetContactFilter(this);
        m_box->SetContactListener(this);
        m_box->SetDestructionListener(this);
    }
    return m_box->CreateBody(&definition);
}

// Colliders go first, as they take their shapes off a box that must still be there. Destroying the
// box also ends its joints, of which Box2D tells SayGoodbye.
void World::Leave(BodyState& state) {
    for (ColliderState* collider : m_colliders)
        if (collider->home == &state) Leave(*collider);
    state.body.m_velocity = FromBox(state.box->GetLinearVelocity());
    state.body.m_angularVelocity = state.box->GetAngularVelocity() * toDegrees;
    m_box->DestroyBody(state.box);
    state.box = nullptr;
    std::erase(m_bodies, &state);
}

void World::Remove(Body& body) {
    BodyState& state = *body.m_state;
    if (state.box) Leave(state);
    // No collider may keep a pointer to the state of a body that goes; FindHomes looks for the
    // next one up.
    for (ColliderState* collider : m_colliders)
        if (collider->home == &state) collider->home = nullptr;
    m_areHomesStale = true;
}

void World::KindChanged(Body& body) {
    BodyState& state = *body.m_state;
    if (!state.box) return;
    state.box->SetType(state.kind());
    state.isMassStale = true;
    // Resting outlines are made of other shapes than moving ones.
    for (ColliderState* collider : m_colliders)
        if (collider->home == &state) collider->isStale = true;
    m_areShapesStale = true;
}

void World::MassChanged(Body& body) {
    body.m_state->isMassStale = true;
    m_areShapesStale = true;
}

// Colliders

void World::Add(Collider& collider) {
    ColliderState& state = Of(collider);
    state.home = nullptr;
    m_colliders.push_back(&state);
    m_areHomesStale = true;
}

void World::Remove(Collider& collider) {
    ColliderState& state = Of(collider);
    Leave(state);
    std::erase(m_colliders, &state);
}

void World::Changed(Collider& collider) {
    Of(collider).isStale = true;
    m_areShapesStale = true;
}

// Unlike TakeOut, this ends its touches and gives up its order, so that it comes back as a
// newcomer.
void World::Leave(ColliderState& collider) {
    if (!collider.box) return;
    m_touches.Leave(collider);
    TakeOut(collider);
    collider.order = 0;
}

void World::TakeOut(ColliderState& collider) {
    collider.RemoveShapes();
    // Without a home the box is the collider's own; otherwise it belongs to the body and stays.
    if (!collider.home) m_box->DestroyBody(collider.box);
    collider.box = nullptr;
    m_areShapesStale = true;
}

// Compares the exact class, so the cast below holds. A body that is switched off still counts: its
// colliders stay out of the world instead of falling to a body further up.
BodyState* World::HomeOf(const Object& object) {
    static const Class* bodyClass = &Class::Of(typeid(Body));
    for (const Object* at = &object; at; at = at->parent())
        for (auto& component : at->components())
            if (&component->ownClass() == bodyClass && component->isAlive())
                return static_cast<Body&>(*component).m_state.get();
    return nullptr;
}

bool World::MayMeet(const ColliderState& a, const ColliderState& b) {
    if (!Layers::Meet(a.layer, b.layer) || a.box == b.box) return false;
    if (!a.home || !b.home) return true;
    for (b2JointEdge* edge = a.box->GetJointList(); edge; edge = edge->next)
        if (edge->other == b.box && !edge->joint->GetCollideConnected()) return false;
    return true;
}

// Triggers are refused because TriggerSweep finds their touches. Joints need no look here: Box2D
// checks them before it asks.
bool World::ShouldCollide(b2Fixture* a, b2Fixture* b) {
    ColliderState& first = ColliderState::Of(a);
    ColliderState& second = ColliderState::Of(b);
    return !first.isTrigger && !second.isTrigger && Layers::Meet(first.layer, second.layer);
}

// Joints

void World::Add(Joint& joint) {
    m_joints.push_back(&joint);
    Changed(joint);
}

void World::Remove(Joint& joint) {
    if (joint.m_joint) m_box->DestroyJoint(joint.m_joint);
    joint.m_joint = nullptr;
    std::erase(m_joints, &joint);
}

void World::Changed(Joint& joint) {
    if (joint.m_joint) m_box->DestroyJoint(joint.m_joint);
    joint.m_joint = nullptr;
    m_areJointsStale = true;
    if (BodyState* own = HomeOf(joint.object())) own->Tie();
}

// Box2D calls this for joints that die with a body, not for those given to DestroyJoint. Clearing
// the pointer keeps Remove and Changed from destroying the joint a second time.
void World::SayGoodbye(b2Joint* joint) {
    reinterpret_cast<Joint*>(joint->GetUserData().pointer)->m_joint = nullptr;
    m_areJointsStale = true;
}

// Catching up with what code has changed

void World::Refresh() {
    if (m_areHomesStale || m_treeChanges != Object::treeChanges()) FindHomes();
    if (m_arePlacesStale || m_placeChanges != Object::placeChanges()) TakePlaces();
    if (m_areShapesStale) BuildShapes();
    if (m_areJointsStale) BuildJoints();
}

void World::FindHomes() {
    m_treeChanges = Object::treeChanges();
    m_areHomesStale = false;
    // Depth counts the parents above, and sorting by it puts a parent's body before those of its
    // children. Depths of 0, 2, 1 need a single swap.
    for (BodyState* body : m_bodies) {
        body->depth = 0;
        for (Object* at = body->body.object().parent(); at; at = at->parent()) ++body->depth;
    }
    // Nearly always in order already
    for (size_t i = 1; i < m_bodies.size(); ++i)
        for (size_t j = i; j > 0 && m_bodies[j - 1]->depth > m_bodies[j]->depth; --j)
            std::swap(m_bodies[j - 1], m_bodies[j]);

    for (ColliderState* collider : m_colliders) {
        Object& object = collider->collider.object();
        BodyState* home = HomeOf(object);
        bool isIn = !home || home->box;
        // Its touches go on if it still touches from its new body.
        if (home != collider->home && collider->box) isIn ? TakeOut(*collider) : Leave(*collider);
        // Set only now, as TakeOut has to see the old home to know whose box it was.
        collider->home = home;
        if (isIn && !collider->box) Changed(collider->collider);
        if (collider->layer != object.layer()) {
            collider->layer = object.layer();
            for (b2Fixture* fixture : collider->fixtures) fixture->Refilter();
        }
    }
}

void World::TakePlaces() {
    // If code has written to a body while objects stand between steps, all go back to their exact
    // places before these are taken, and return afterwards.
    bool isBetween = m_isBetween && std::any_of(m_bodies.begin(), m_bodies.end(),
                                                [](BodyState* body) { return body->isWritten(); });
    if (isBetween) StandExact();
    for (BodyState* body : m_bodies) TakePlace(*body);
    if (isBetween) StandBetween(Frame::betweenSteps());
    for (ColliderState* collider : m_colliders) {
        collider->TakePlace();
        if (collider->isStale) m_areShapesStale = true;
    }
    m_arePlacesStale = false;
    // Read last, so that whatever this work adds to the counter doesn't call for another round.
    m_placeChanges = Object::placeChanges();
}

void World::TakePlace(BodyState& body) {
    // On false the new scale is taken over, and what was built from the old one is made anew: the
    // colliders at home here and the joints at either end.
    if (body.TakePlace()) return;
    body.scale = body.body.object().scale();
    for (ColliderState* collider : m_colliders)
        if (collider->home == &body) Changed(collider->collider);
    for (Joint* joint : m_joints)
        if (joint->body() == &body.body || joint->connected() == &body.body) Changed(*joint);
}

void World::BuildShapes() {
    m_areShapesStale = false;
    m_grounds.clear();
    for (ColliderState* collider : m_colliders) {
        if (collider->isStale) Build(*collider);
        if (!collider->outline.empty()) m_grounds.push_back(collider);
    }
    bool isAnyNew = false;
    // Weighing waits until the shapes are built. Joints are renewed after it, because settings
    // such as a wheel's stiffness are worked out from the masses.
    for (BodyState* body : m_bodies) {
        if (!body->isMassStale) continue;
        body->Weigh();
        isAnyNew = true;
    }
    if (!isAnyNew) return;
    for (Joint* joint : m_joints)
        if (joint->m_joint) joint->Renew();
}

void World::Build(ColliderState& collider) {
    collider.isStale = false;
    Object& object = collider.collider.object();
    if (collider.home) {
        collider.box = collider.home->box;
    } else if (!Pose::Of(object).isFinite()) {
        Log::Error("{0} stands nowhere and touches nothing", object.path());
        return;
    } else if (!collider.box) {
        collider.box = CreateBox({});
    }
    if (!collider.box) return;
    // Kept by a collider that only changed bodies: with m_order at 7 a newcomer gets 8, but one
    // that has 3 stays 3.
    if (!collider.order) collider.order = ++m_order;
    collider.Build();
}

void World::BuildJoints() {
    m_areJointsStale = false;
    for (Joint* joint : m_joints) {
        if (joint->m_joint || !joint->connected()) continue;
        BodyState* own = HomeOf(joint->object());
        BodyState* other = joint->connected()->m_state.get();
        // A joint skipped here gets another try when a body enters, which sets the flag again.
        if (!own || !own->box || !other->box || own == other) continue;
        Vector2 place = joint->m_place * other->scale;
        // A mirrored body turns the other way round: a scale of (-1, 1) makes 30 into -30.
        float turn = other->scale.x * other->scale.y < 0 ? -joint->m_turn : joint->m_turn;
        // A negative part means that the body has changed sides since the joint was last built.
        // Going from (1, 1) to (-1, 1) gives -1 in x; staying at (-1, 1) gives 1.
        Vector2 change = joint->m_scale * other->scale;
        joint->m_scale = other->scale;
        if ((change.x < 0 || change.y < 0) && joint->isRigid()) {
            // What is fixed to a body changes sides with it.
            own->SetPlace(FromBox(other->box->GetWorldPoint(ToBox(place))), other->exact().angle + turn);
            own->WriteObject();
        }
        joint->m_joint = joint->Make(*own->box, *other->box, place, turn);
        joint->m_joint->GetUserData().pointer = reinterpret_cast<uintptr_t>(joint);
        joint->Renew();
    }
}

// Time

void World::Step(float seconds) {
    // Written as a negation so that NaN is turned away too.
    if (!(seconds > 0) || !std::isfinite(seconds)) return;
    if (m_isStepping) {
        Log::Error("the physics world can't be stepped by those it tells of a step");
        return;
    }
    StandExact();
    Refresh();
    if (!m_box) return;
    m_isStepping = true;
    m_hasStepped = true;
    m_box->SetGravity(ToBox(gravity));
    for (BodyState* body : m_bodies) body->BeginStep(seconds);
    // Box2D starts from the forces of the step before, of which a far shorter one knows only noise.
    m_box->SetWarmStarting(seconds <= 10 * m_lastStep);
    m_lastStep = seconds;
    m_box->Step(seconds, 8, 3);
    // Must be known before Gather, since TriggerSweep widens its search by it. A body that went
    // (0.3, -0.5) counts with 0.5.
    m_longestWay = 0;
    for (BodyState* body : m_bodies) {
        body->EndStep(seconds);
        // In a fixed step, BeginFixedStep has remembered the place before the move; elsewhere the
        // place just reached is remembered.
        if (!Clock::isInFixedStep()) body->Remember();
        if (body->hasOnlyTriggers) continue;
        b2Vec2 way = b2Abs(body->way().c - body->way().c0);
        m_longestWay = std::max({m_longestWay, way.x, way.y});
    }
    m_touches.Gather();
    // Code that is told here can't start another step, as m_isStepping is still set.
    m_touches.Tell();
    m_isStepping = false;
}

void World::StandExact() {
    if (!m_isBetween) return;
    m_isBetween = false;
    for (BodyState* body : m_bodies) body->StandExact();
}

void World::StandBetween(float share) {
    // Takes in what code has moved before the shown places are written over it.
    for (BodyState* body : m_bodies) TakePlace(*body);
    m_isBetween = true;
    for (BodyState* body : m_bodies) body->StandBetween(share);
}

void World::BeginFixedStep() {
    m_hasStepped = false;
    for (BodyState* body : m_bodies) {
        TakePlace(*body);
        body->Remember();
    }
}

void World::EndFixedStep() {
    // Pushes that no step has used would pile up while the fight is paused.
    if (!m_hasStepped && m_box) m_box->ClearForces();
}
