/*
 * Sets the world angle of a piece each frame from the angle of its root or from its own starting
 * angle. InitAngles measures the offsets that UpdateRotation adds back, so it has to run first,
 * and again when the root changes. With m_delay, MoveAngleToTarget closes the gap bit by bit and
 * lets the piece's own motion swing it.
 */
#include "game/cars/body/RotationBehaviour.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Known.h"

static const Known<RotationBehaviour> known("RotationBehaviour");

void RotationBehaviour::OnFirstRun() {
    InitAngles();
}

void RotationBehaviour::OnFrame() {
    UpdateRotation(false);
}

Object* RotationBehaviour::rootTransform() const {
    return m_root ? m_root.get() : object().parent();
}

void RotationBehaviour::rootTransform(Object* value) {
    bool wasInitialized = m_initialized;
    m_root = value;
    InitAngles();
    m_initialized = wasInitialized;
}

void RotationBehaviour::InitAngles() {
    // The first call remembers the pose; later ones restore it, so that offsets are not measured
    // from a piece already turned.
    if (m_baseAngle)
        angle(*m_baseAngle);
    else
        m_baseAngle = angle();
    if (m_baseLocalPosition)
        object().localPosition(*m_baseLocalPosition);
    else
        m_baseLocalPosition = object().localPosition();

    m_initialized = true;
    m_initialWorldAngularOffset = m_previousAngle = angle();
    m_initialRootAngularOffset = m_initialWorldAngularOffset - rootAngle();
    m_previousChange = 0;
    m_previousWorldPosition = worldPosition();
    m_isFirstFrame = true;
    UpdateRotation(true);
    // Set again because the forced update cleared it; the next update then measures motion from
    // where the piece is by then.
    m_isFirstFrame = true;
}

void RotationBehaviour::UpdateRotation(bool forced) {
    if (m_isFirstFrame) {
        m_isFirstFrame = false;
        m_previousWorldPosition = worldPosition();
    }
    float offset = m_additionalRootAngularOffset;
    switch (m_rotateBehaviour) {
        case RotateBehaviour::AlignToCar:
            angle(offset + m_initialRootAngularOffset + rootAngle());
            break;
        case RotateBehaviour::AlignToWorld:
            angle(MoveAngleToTarget(angle(), offset + m_initialWorldAngularOffset, forced));
            break;
        case RotateBehaviour::Wobble:
            m_previousAngle =
                MoveAngleToTarget(m_previousAngle, offset + m_initialRootAngularOffset + rootAngle(), forced);
            angle(m_previousAngle);
            break;
        default:
            break;
    }
}

float RotationBehaviour::MoveAngleToTarget(float current, float target, bool forced) {
    if (!m_delay || forced) return target;

    Vector2 motion = worldPosition() - m_previousWorldPosition;
    m_previousWorldPosition = worldPosition();
    float swing = std::clamp(Dot(Vector2::FromAngle(current), motion) * m_linearInertia, -90.0f, 90.0f);
    float change = m_previousChange += swing;

    // Through 0 when that is the shorter way
    if (std::abs(current - target) > 180) target += target > 180 ? -360.0f : 360.0f;
    // With inertia 0.92, current 10 and target 350, the target has become -10 and ends at -10 + 20
    // * 0.92 = 8.4.
    target += (current - target) * m_inertia;
    if (m_wobbly) {
        target += change * m_fadeoff;
        m_previousChange = target - current;
    }
    return NormalizeAngle(target);
}

float RotationBehaviour::NormalizeAngle(float angle) {
    // Corrects by one turn only, so it suits angles from -360 to 720.
    if (angle > 360) angle -= 360;
    if (angle < 0) angle += 360;
    return angle;
}
