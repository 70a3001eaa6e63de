#include "engine/physics/World.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/physics/Layers.h"
#include "engine/physics/Shapes.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"

namespace {

const FrameWork beforeSteps(Stage::BeforeSteps, [] { World::Shared().StandExact(); });
const FrameWork beforeStep(Stage::BeforeStep, [] { World::Shared().BeginFixedStep(); });
const FrameWork afterStep(Stage::AfterStep, [] { World::Shared().EndFixedStep(); });
const FrameWork afterSteps(Stage::AfterSteps, [] { World::Shared().StandBetween(Frame::betweenSteps()); });

bool IsFinite(Vector2 vector) {
    return std::isfinite(vector.x) && std::isfinite(vector.y);
}

/// Position and angle without scale, as Box2D places its bodies.
Matrix Rigid(const Object& object) {
    Vector2 right = object.right();
    return {right, right.Left(), object.position().flat()};
}

bool IsNear(const Matrix& a, const Matrix& b) {
    constexpr float tolerance = 1e-4f;
    auto isNear = [](Vector2 a, Vector2 b) {
        return std::abs(a.x - b.x) <= tolerance && std::abs(a.y - b.y) <= tolerance;
    };
    return isNear(a.xAxis, b.xAxis) && isNear(a.yAxis, b.yAxis) && isNear(a.origin, b.origin);
}

b2BodyType TypeOf(Body::Kind kind) {
    return kind == Body::Kind::Dynamic     ? b2_dynamicBody
           : kind == Body::Kind::Kinematic ? b2_kinematicBody
                                           : b2_staticBody;
}

}  // namespace

World& World::Shared() {
    static World* world = new World;  // objects leave it until the very end of the process
    return *world;
}

World::World() : m_touches(*this) {}

// Entering and leaving

void World::Follow(Body& body) {
    BodyState& state = *body.m_state;
    bool belongs = body.isOn() && body.simulated() && body.isAlive();
    if (belongs && !state.box) Enter(state);
    if (!belongs && state.box) Leave(state);
    m_areHomesStale = true;
}

void World::Enter(BodyState& state) {
    Body& body = state.body;
    Object& object = body.object();
    Vector2 position = object.position().flat();
    if (!IsFinite(position) || !std::isfinite(object.angle())) {
        Log::Error("{0} stands nowhere and stays out of the physics world", object.path());
        return;
    }
    b2BodyDef definition;
    definition.type = TypeOf(body.kind());
    definition.position = ToBox(position);
    definition.angle = object.angle() * toRadians;
    definition.linearVelocity = ToBox(body.m_velocity);
    definition.angularVelocity = body.m_angularVelocity * toRadians;
    definition.linearDamping = body.drag();
    definition.angularDamping = body.angularDrag();
    definition.gravityScale = body.gravityScale();
    definition.fixedRotation = body.fixedRotation();
    definition.bullet = body.detection() == Body::Detection::Continuous;
    state.box = CreateBox(definition);
    state.isMassStale = true;
    state.isBetween = false;
    state.version = 0;
    state.seen = {position, object.angle()};
    state.scale = object.scale();
    state.angle = object.angle();
    state.boxAngle = definition.angle;
    state.boxPosition = definition.position;
    state.before = {position, state.angle};
    state.startVelocity = {0, 0};
    state.startSpin = 0;
    state.target.reset();
    Weigh(state);
    m_bodies.push_back(&state);
    m_areJointsStale = true;
    m_arePlacesStale = true;
}

void World::KindChanged(Body& body) {
    BodyState& state = *body.m_state;
    if (!state.box) return;
    state.box->SetType(TypeOf(body.kind()));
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

b2Body* World::CreateBox(const b2BodyDef& definition) {
    // A world that starts empty is a new one, so that a repeated fight runs the same.
    if (!m_box || m_box->GetBodyCount() == 0) {
        m_box = std::make_unique<b2World>(ToBox(gravity));
        m_box->SetAllowSleeping(false);
        m_box->SetContactFilter(this);
        m_box->SetContactListener(this);
        m_box->SetDestructionListener(this);
    }
    return m_box->CreateBody(&definition);
}

void World::Leave(BodyState& state) {
    for (ColliderState* collider : m_colliders)
        if (collider->home == &state) Leave(*collider);
    Body& body = state.body;
    body.m_velocity = FromBox(state.box->GetLinearVelocity());
    body.m_angularVelocity = state.box->GetAngularVelocity() * toDegrees;
    m_box->DestroyBody(state.box);
    state.box = nullptr;
    std::erase(m_bodies, &state);
}

void World::Remove(Body& body) {
    BodyState& state = *body.m_state;
    if (state.box) Leave(state);
    for (ColliderState* collider : m_colliders)
        if (collider->home == &state) collider->home = nullptr;
    m_areHomesStale = true;
}

void World::Add(Collider& collider) {
    ColliderState& state = Of(collider);
    state.isListed = true;
    state.home = nullptr;
    m_colliders.push_back(&state);
    m_areHomesStale = true;
}

void World::Remove(Collider& collider) {
    ColliderState& state = Of(collider);
    if (!state.isListed) return;
    state.isListed = false;
    Leave(state);
    std::erase(m_colliders, &state);
}

void World::Changed(Collider& collider) {
    Of(collider).isStale = true;
    m_areShapesStale = true;
}

void World::Leave(ColliderState& collider) {
    if (!collider.box) return;
    m_touches.Leave(collider);
    TakeOut(collider);
    collider.order = 0;
}

void World::TakeOut(ColliderState& collider) {
    if (collider.home) {
        for (b2Fixture* fixture : collider.fixtures) collider.box->DestroyFixture(fixture);
        collider.home->isMassStale = true;
        m_areShapesStale = true;
    } else {
        m_box->DestroyBody(collider.box);
    }
    collider.fixtures.clear();
    collider.outline.clear();
    collider.box = nullptr;
}

void World::Add(Joint& joint) {
    m_joints.push_back(&joint);
    m_areJointsStale = true;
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
}

void World::SayGoodbye(b2Joint* joint) {
    reinterpret_cast<Joint*>(joint->GetUserData().pointer)->m_joint = nullptr;
    m_areJointsStale = true;
}

// Who belongs to whom

BodyState* World::HomeOf(const Object& object) {
    static const Class* bodyClass = &Class::Of(typeid(Body));
    for (const Object* at = &object; at; at = at->parent())
        for (auto& component : at->components())
            if (&component->ownClass() == bodyClass && component->isAlive())
                return static_cast<Body&>(*component).m_state.get();
    return nullptr;
}

void World::FindHomes() {
    m_treeChanges = Object::treeChanges();
    m_areHomesStale = false;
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
        collider->home = home;
        if (isIn && !collider->box) {
            collider->isStale = true;
            m_areShapesStale = true;
        }
        if (collider->layer != object.layer()) {
            collider->layer = object.layer();
            for (b2Fixture* fixture : collider->fixtures) fixture->Refilter();
        }
    }
}

bool World::MayMeet(const ColliderState& a, const ColliderState& b) {
    if (!Layers::Meet(a.layer, b.layer) || a.box == b.box) return false;
    if (!a.home || !b.home) return true;
    for (b2JointEdge* edge = a.box->GetJointList(); edge; edge = edge->next)
        if (edge->other == b.box && !edge->joint->GetCollideConnected()) return false;
    return true;
}

bool World::ShouldCollide(b2Fixture* a, b2Fixture* b) {
    ColliderState& first = Of(a);
    ColliderState& second = Of(b);
    return !first.isTrigger && !second.isTrigger && Layers::Meet(first.layer, second.layer);
}

void World::BeginContact(b2Contact* contact) {
    m_touches.NoteBegin(*contact);
}

// Places

void World::Refresh() {
    if (m_areHomesStale || m_treeChanges != Object::treeChanges()) FindHomes();
    if (m_arePlacesStale || m_placeChanges != Object::placeChanges()) TakePlaces();
    if (m_areShapesStale) {
        m_areShapesStale = false;
        m_grounds.clear();
        for (ColliderState* collider : m_colliders) {
            if (collider->isStale) Build(*collider);
            if (!collider->outline.empty()) m_grounds.push_back(collider);
        }
        bool isAnyNew = false;
        for (BodyState* body : m_bodies) {
            if (!body->isMassStale) continue;
            Weigh(*body);
            isAnyNew = true;
        }
        if (isAnyNew)
            for (Joint* joint : m_joints)
                if (joint->m_joint) joint->Renew();
    }
    if (m_areJointsStale) BuildJoints();
}

void World::TakePlaces() {
    bool isBetween = m_isBetween && std::any_of(m_bodies.begin(), m_bodies.end(), [](BodyState* body) {
                         return body->version != body->body.object().placeVersion();
                     });
    if (isBetween) StandExact();
    for (BodyState* body : m_bodies) TakePlace(*body);
    if (isBetween) StandBetween(Frame::betweenSteps());
    for (ColliderState* collider : m_colliders) TakePlace(*collider);
    m_arePlacesStale = false;
    m_placeChanges = Object::placeChanges();
}

void World::TakePlace(BodyState& state) {
    Object& object = state.body.object();
    if (state.isBetween || state.version == object.placeVersion()) return;
    Pose pose = {object.position().flat(), object.angle()};
    Vector2 scale = object.scale();
    state.version = object.placeVersion();
    if (scale != state.scale) {
        state.scale = scale;
        state.isMassStale = true;
        m_areShapesStale = true;
        for (ColliderState* collider : m_colliders)
            if (collider->home == &state) collider->isStale = true;
        for (Joint* joint : m_joints)
            if (joint->m_joint && (joint->body() == &state.body || joint->connected() == &state.body))
                Changed(*joint);
    }
    std::optional<Vector2> position;
    std::optional<float> angle;
    if (pose.position != state.seen.position) position = pose.position;
    if (pose.angle != state.seen.angle) angle = pose.angle;
    if (!position && !angle) return;
    if (!IsFinite(pose.position) || !std::isfinite(pose.angle)) {
        Log::Error("{0} was put nowhere and stays where it was", object.path());
        WriteObject(state);
        return;
    }
    state.seen = pose;
    Place(state, position, angle);
}

void World::Place(BodyState& state, std::optional<Vector2> position, std::optional<float> angle) {
    if (position) {
        state.boxPosition = ToBox(*position);
        state.before.position = *position;
    }
    if (angle) {
        // Joints count whole turns.
        state.angle = *angle + 360 * std::round((state.angle - *angle) / 360);
        state.boxAngle = state.angle * toRadians;
        state.before.angle = state.angle;
    }
    state.box->SetTransform(state.boxPosition, state.boxAngle);
}

void World::TakePlace(ColliderState& state) {
    Object& object = state.collider.object();
    if (!state.box || state.isStale || state.version == object.placeVersion()) return;
    if (state.home && &state.home->body.object() == &object) return;  // the body sees its scale
    Matrix toBody = Rigid(state.home ? state.home->body.object() : object).Inverse() * object.toWorld();
    state.version = object.placeVersion();
    if (!IsNear(toBody, state.toBody)) {
        state.isStale = true;
        m_areShapesStale = true;
    }
    Pose pose = {object.position().flat(), object.angle()};
    if (state.home || pose == state.seen || !IsFinite(pose.position)) return;
    state.seen = pose;
    state.box->SetTransform(ToBox(pose.position), pose.angle * toRadians);
}

// Shapes and masses

void World::Build(ColliderState& state) {
    state.isStale = false;
    if (state.home && !state.home->box) return;
    Object& object = state.collider.object();
    if (state.box)
        for (b2Fixture* fixture : state.fixtures) state.box->DestroyFixture(fixture);
    state.fixtures.clear();
    state.outline.clear();
    state.outlineBounds = {};
    state.isTrigger = state.collider.isTrigger();
    state.layer = object.layer();
    if (!state.order) state.order = ++m_order;

    bool isResting = true;
    Vector2 scale = object.scale();
    if (BodyState* home = state.home) {
        state.box = home->box;
        home->isMassStale = true;
        isResting = home->body.kind() == Body::Kind::Static;
    } else {
        state.seen = {object.position().flat(), object.angle()};
        if (!IsFinite(state.seen.position) || !std::isfinite(state.seen.angle)) {
            Log::Error("{0} stands nowhere and touches nothing", object.path());
            return;
        }
        if (!state.box) state.box = CreateBox({});
        state.box->SetTransform(ToBox(state.seen.position), state.seen.angle * toRadians);
    }
    Object& frame = state.home ? state.home->body.object() : object;
    if (&frame == &object)
        state.toBody = {{scale.x, 0}, {0, scale.y}, {0, 0}};
    else
        state.toBody = Rigid(frame).Inverse() * object.toWorld();
    state.version = object.placeVersion();
    Shapes shapes(state, isResting);
    state.collider.Shape(state.toBody, shapes);
}

void World::Weigh(BodyState& state) {
    state.isMassStale = false;
    Body& body = state.body;
    if (body.kind() != Body::Kind::Dynamic) return;
    // Triggers weigh nothing, unless there is nothing else.
    float area = 0;
    b2Vec2 center = {0, 0};
    float inertia = 0;
    for (bool triggers : {false, true}) {
        for (b2Fixture* fixture = state.box->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
            if (Of(fixture).isTrigger != triggers) continue;
            b2MassData data;
            fixture->GetShape()->ComputeMass(&data, 1);
            area += data.mass;
            center += data.mass * data.center;
            inertia += data.I;
        }
        state.hasOnlyTriggers = triggers && area > 0;
        if (area > 0) break;
    }
    // A mass of 0 nails a body down.
    float mass = std::max(body.mass(), 0.001f);
    float ownInertia = mass / 2;  // a disc of radius 1
    if (area > 0) {
        center *= 1 / area;
        ownInertia = mass / area * (inertia - area * b2Dot(center, center));
    }
    if (body.m_centerOfMass) center = ToBox(*body.m_centerOfMass * state.scale);
    float shift = mass * b2Dot(center, center);
    // Box2D wants the inertia about the body's origin and takes the shift off again.
    b2MassData data;
    data.mass = mass;
    data.center = center;
    data.I = std::max(ownInertia, 1e-5f * (mass + shift)) + shift;
    b2Vec2 velocity = state.box->GetLinearVelocity();
    state.box->SetMassData(&data);
    state.box->SetLinearVelocity(velocity);
}

// Joints

void World::BuildJoints() {
    m_areJointsStale = false;
    for (Joint* joint : m_joints) {
        if (joint->m_joint || !joint->connected()) continue;
        BodyState* own = HomeOf(joint->object());
        BodyState* other = joint->connected()->m_state.get();
        if (!own || !own->box || !other->box || own == other) continue;
        Vector2 place = joint->m_place * other->scale;
        float turn = other->scale.x * other->scale.y < 0 ? -joint->m_turn : joint->m_turn;
        Vector2 change = joint->m_scale * other->scale;
        joint->m_scale = other->scale;
        if ((change.x < 0 || change.y < 0) && joint->isRigid()) {
            // What is fixed to a body changes sides with it.
            Place(*own, FromBox(other->box->GetWorldPoint(ToBox(place))), other->angle + turn);
            WriteObject(*own);
        }
        joint->m_joint = joint->Make(*own->box, *other->box, place, turn);
        joint->m_joint->GetUserData().pointer = reinterpret_cast<uintptr_t>(joint);
        joint->Renew();
    }
}

// Time

void World::Step(float seconds) {
    if (!(seconds > 0) || !std::isfinite(seconds)) return;
    if (m_isStepping) {
        Log::Error("the physics world can't be stepped by what it tells");
        return;
    }
    StandExact();
    Refresh();
    if (!m_box) return;
    m_box->SetGravity(ToBox(gravity));
    static bool hasWarned = false;
    for (BodyState* state : m_bodies) {
        b2Body& box = *state->box;
        if (state->target) {
            state->velocityAfterMove = box.GetLinearVelocity();
            box.SetLinearVelocity((1 / seconds) * (ToBox(*state->target) - box.GetPosition()));
        }
        state->startCenter = box.GetWorldCenter();
        state->startAngle = box.GetAngle();
        state->startVelocity = box.GetLinearVelocity();
        state->startSpin = box.GetAngularVelocity();
        state->isDiverted = false;
        if (!hasWarned && state->startVelocity.Length() * seconds > b2_maxTranslation) {
            hasWarned = true;
            Log::Warning("{0} is faster than physics allows: {1} units in a step instead of {2}",
                         state->body.object().path(), b2_maxTranslation,
                         state->startVelocity.Length() * seconds);
        }
    }
    m_isStepping = true;
    m_hasStepped = true;
    m_box->Step(seconds, 8, 3);
    m_longestWay = 0;
    for (BodyState* state : m_bodies) {
        if (!state->hasOnlyTriggers) {
            b2Vec2 way = state->box->GetWorldCenter() - state->startCenter;
            m_longestWay = std::max({m_longestWay, std::abs(way.x), std::abs(way.y)});
        }
        if (state->target) {
            state->target.reset();
            state->box->SetLinearVelocity(state->velocityAfterMove);
        }
        PlaceObject(*state);
        if (!Clock::isInFixedStep()) state->before = {FromBox(state->boxPosition), state->angle};
    }
    m_touches.Gather();
    m_touches.Tell();
    m_isStepping = false;
}

Vector2 World::VelocityBefore(const Touch& touch) {
    b2Vec2 point = ToBox(touch.contact.point());
    b2Vec2 velocity = {0, 0};
    if (const BodyState* body = touch.first->home)
        velocity += body->startVelocity + b2Cross(body->startSpin, point - body->startCenter);
    if (const BodyState* body = touch.second->home)
        velocity -= body->startVelocity + b2Cross(body->startSpin, point - body->startCenter);
    return FromBox(velocity);
}

void World::Halt(BodyState& state, float time) {
    if (!state.box || !state.hasOnlyTriggers || time >= 1) return;
    b2Sweep way;
    way.localCenter = state.box->GetLocalCenter();
    way.c0 = state.startCenter;
    way.c = state.box->GetWorldCenter();
    way.a0 = state.startAngle;
    way.a = state.box->GetAngle();
    if (way.c0 == way.c) return;
    b2Transform place;
    way.GetTransform(&place, time);
    state.isHalted = true;
    state.endPosition = state.box->GetPosition();
    state.endAngle = way.a;
    state.endVelocity = state.box->GetLinearVelocity();
    state.endJoints = m_joints.size();
    state.box->SetTransform(place.p, Lerp(way.a0, way.a, time));
    PlaceObject(state);
}

bool World::GoOn(BodyState& state) {
    if (!state.isHalted) return true;
    state.isHalted = false;
    state.isDiverted = !state.box || state.version != state.body.object().placeVersion() ||
                       !(state.box->GetLinearVelocity() == state.endVelocity) ||
                       m_joints.size() != state.endJoints;
    if (state.isDiverted) return false;
    state.box->SetTransform(state.endPosition, state.endAngle);
    PlaceObject(state);
    return true;
}

void World::PlaceObject(BodyState& state) {
    Object& object = state.body.object();
    b2Vec2 position = state.box->GetPosition();
    float angle = state.box->GetAngle();
    if (position == state.boxPosition && angle == state.boxAngle && state.version == object.placeVersion())
        return;
    if (angle != state.boxAngle) state.angle = angle * toDegrees;
    state.boxPosition = position;
    state.boxAngle = angle;
    WriteObject(state);
}

void World::WriteObject(BodyState& state) {
    Object& object = state.body.object();
    object.Place(FromBox(state.boxPosition), state.angle);
    state.seen = {object.position().flat(), object.angle()};
    state.version = object.placeVersion();
}

void World::StandExact() {
    if (!m_isBetween) return;
    m_isBetween = false;
    for (BodyState* state : m_bodies) {
        if (!state->isBetween) continue;
        state->isBetween = false;
        // What code has written meanwhile stays.
        Object& object = state->body.object();
        if (object.localPosition().flat() == state->shownLocal.position)
            object.localPosition(state->exactLocal.position);
        if (object.localAngle() == state->shownLocal.angle) object.localAngle(state->exactLocal.angle);
    }
}

void World::StandBetween(float share) {
    for (BodyState* state : m_bodies) TakePlace(*state);
    m_isBetween = true;
    for (BodyState* state : m_bodies) {
        Pose now = {FromBox(state->boxPosition), state->angle};
        Object& object = state->body.object();
        if (state->before == now && state->version == object.placeVersion()) continue;
        state->exactLocal = {object.localPosition().flat(), object.localAngle()};
        object.Place(Lerp(state->before.position, now.position, share),
                     Lerp(state->before.angle, now.angle, share));
        state->shownLocal = {object.localPosition().flat(), object.localAngle()};
        state->isBetween = true;
        object.position();  // a place that nobody has read can't tell of changes
        state->version = object.placeVersion();
    }
}

void World::BeginFixedStep() {
    for (BodyState* state : m_bodies) {
        TakePlace(*state);
        state->before = {FromBox(state->boxPosition), state->angle};
    }
    m_hasStepped = false;
}

void World::EndFixedStep() {
    // Pushes that no step has used would pile up while the fight is paused.
    if (!m_hasStepped && m_box) m_box->ClearForces();
}
