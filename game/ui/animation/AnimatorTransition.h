#pragma once

#include "engine/animation/Curve.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/objects/Object.h"

/// Carries an object from one place in the world to another while its state plays.
class AnimatorTransition : public StateBehaviour {
public:
    Vector3 StartPosition() const { return m_startPosition; }
    void StartPosition(Vector3 value) { m_startPosition = value; }
    Vector3 EndPosition() const { return m_endPosition; }
    void EndPosition(Vector3 value) { m_endPosition = value; }
    Object* ObjectToMove() const { return m_objectToMove; }
    void ObjectToMove(Object* value) { m_objectToMove = value; }
    const std::string& Id() const { return m_id; }

    /// The one to move, or else that of the animator. None before the state was first entered.
    Object* GetObject() const;
    /// Lets the way begin where the object stands now. `animator` serves until the state was entered.
    void UpdateStartPosition(Animator* animator = nullptr);

    void OnStateEntered(Animator& animator) override;
    void OnStateUpdated(Animator& animator, float loops) override;
    void OnStateLeft(Animator& animator) override;
    std::string_view id() const override { return m_id; }

    static void Describe(auto& transition) {
        transition("m_startPosition", &AnimatorTransition::m_startPosition);
        transition("m_endPosition", &AnimatorTransition::m_endPosition);
        transition("m_objectToMove", &AnimatorTransition::m_objectToMove);
        transition("m_curve", &AnimatorTransition::m_curve);
        transition("m_id", &AnimatorTransition::m_id);
    }

private:
    void MoveTo(Vector3 place) const;

    Ref<Animator> m_animator;
    Vector3 m_startPosition;
    Vector3 m_endPosition;
    Ref<Object> m_objectToMove;
    Curve m_curve = Curve::Shape::Smooth;
    std::string m_id;
};
