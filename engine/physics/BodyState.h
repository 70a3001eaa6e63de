#pragma once

#include <box2d/box2d.h>

#include <optional>

#include "engine/base/Vector.h"

class Body;
class Object;

inline b2Vec2 ToBox(Vector2 vector) {
    return {vector.x, vector.y};
}
inline Vector2 FromBox(b2Vec2 vector) {
    return {vector.x, vector.y};
}

struct Pose {
    Vector2 position;
    float angle = 0;  // degrees

    bool operator==(const Pose&) const = default;
    bool isFinite() const;
    static Pose Of(const Object& object);
};

/// Keeps a body's object and its double in Box2D's world in line with each other.
class BodyState {
public:
    explicit BodyState(Body& body) : body(body) {}

    Body& body;
    b2Body* box = nullptr;  // while it is in the world
    int depth = 0;          // of the object; parents are moved first
    bool isMassStale = true;
    /// Of the object, when its shapes were last looked at.
    Vector2 scale;
    /// Moves through others without a touch of Box2D's.
    bool hasOnlyTriggers = false;

    b2BodyType kind() const;
    b2BodyDef Definition() const;
    void Enter(b2Body* box);
    void Weigh();

    /// Takes over what code has written. False when the scale has changed, on which others depend.
    bool TakePlace();
    void SetPlace(std::optional<Vector2> position, std::optional<float> angle);
    void WriteObject();
    /// Code may have moved the object since the two last agreed.
    bool isWritten() const;
    Pose exact() const { return {FromBox(m_boxPosition), m_angle}; }

    // Between two steps the object is shown on its way.
    void Remember() { m_before = exact(); }
    void StandExact();
    void StandBetween(float share);

    // A world step
    void BeginStep(float seconds);
    void EndStep(float seconds);
    /// Its way in the last step.
    b2Sweep way() const;
    b2Vec2 VelocityBefore(b2Vec2 point) const;
    void MoveTo(Vector2 target) { m_target = target; }

    /// Stands where it touched something while that is told.
    void Halt(float time);
    /// Goes on from there, unless code has given it another way.
    bool GoOn();
    bool isDiverted() const { return m_isDiverted; }
    /// Somebody wants it to stay where it is.
    void Tie() { m_isTied = true; }

private:
    void FollowBox();

    // The object as it was when the two last agreed
    unsigned m_version = 0;
    Pose m_seen;
    b2Vec2 m_boxPosition = {0, 0};
    float m_boxAngle = 0;
    float m_angle = 0;  // the same in degrees, as it was written; whole turns count

    Pose m_before;
    bool m_isBetween = false;
    Pose m_exactLocal;
    Pose m_shownLocal;

    b2Vec2 m_startCenter = {0, 0};
    float m_startAngle = 0;
    b2Vec2 m_startVelocity = {0, 0};
    float m_startSpin = 0;
    std::optional<Vector2> m_target;
    b2Vec2 m_velocityAfterMove = {0, 0};

    bool m_isHalted = false;
    bool m_isDiverted = false;
    bool m_isTied = false;
    b2Vec2 m_endPosition = {0, 0};
    float m_endAngle = 0;
    b2Vec2 m_endVelocity = {0, 0};
};
