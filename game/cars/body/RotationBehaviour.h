#pragma once

#include <optional>

#include "engine/objects/Component.h"

/// Turns a piece of a car, an antenna or a barrel, so that it keeps its own idea of upright while the car
/// tilts and bounces.
class RotationBehaviour : public Component {
public:
    enum class RotateBehaviour {
        AlignToPart = 0,   ///< Is not turned.
        AlignToCar = 1,    ///< Keeps its angle to the root.
        AlignToWorld = 2,  ///< Keeps its angle in the world.
        Wobble = 3,        ///< Follows the root late and swings.
    };

    /// Puts the piece back to its first pose and measures from there.
    void InitAngles();
    /// Forced, it arrives at once.
    void UpdateRotation(bool forced);

    /// What it is aligned to; its parent, unless somebody sets another.
    Object* rootTransform() const;
    void rootTransform(Object* value);
    float additionalRootAngularOffset() const { return m_additionalRootAngularOffset; }
    void additionalRootAngularOffset(float value) { m_additionalRootAngularOffset = value; }

    float angle() const { return object().angle(); }
    void angle(float value) { object().angle(value); }
    float localAngle() const { return object().localAngle(); }
    void localAngle(float value) { object().localAngle(value); }
    float rootAngle() const { return rootTransform()->angle(); }
    void rootAngle(float value) { rootTransform()->angle(value); }
    float rootLocalAngle() const { return rootTransform()->localAngle(); }
    void rootLocalAngle(float value) { rootTransform()->localAngle(value); }
    Vector2 worldPosition() const { return object().position().flat(); }
    Object& cachedTransform() const { return object(); }

    static float NormalizeAngle(float angle);

    void OnFirstRun() override;
    void OnFrame() override;

    static void Describe(auto& rotation) {
        rotation("m_root", &RotationBehaviour::m_root);
        rotation("m_rotateBehaviour", &RotationBehaviour::m_rotateBehaviour);
        rotation("m_delay", &RotationBehaviour::m_delay);
        rotation("m_inertia", &RotationBehaviour::m_inertia);
        rotation("m_linearInertia", &RotationBehaviour::m_linearInertia);
        rotation("m_wobbly", &RotationBehaviour::m_wobbly);
        rotation("m_fadeoff", &RotationBehaviour::m_fadeoff);
    }

private:
    float MoveAngleToTarget(float current, float target, bool forced);

    Ref<Object> m_root;
    RotateBehaviour m_rotateBehaviour = RotateBehaviour::AlignToPart;
    bool m_delay = false;           // turn with inertia instead of at once
    float m_inertia = 0.92f;        // part of the remaining angle that is left after an update
    float m_linearInertia = 0.92f;  // how much its own motion swings it
    bool m_wobbly = false;
    float m_fadeoff = 0.94f;
    float m_previousChange = 0;
    float m_previousAngle = 0;
    float m_initialRootAngularOffset = 0;
    float m_initialWorldAngularOffset = 0;
    Vector2 m_previousWorldPosition;
    bool m_isFirstFrame = true;
    float m_additionalRootAngularOffset = 0;
    bool m_initialized = false;
    std::optional<float> m_baseAngle;
    std::optional<Vector3> m_baseLocalPosition;
};
