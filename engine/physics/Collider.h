#pragma once

#include <memory>

#include "engine/objects/Component.h"

class Body;
class Shapes;
class ColliderState;

/// The outline with which an object touches others. It belongs to the nearest body at or above it; without
/// one it is resting scenery. Contacts and triggers are told to the components on its own object.
class Collider : public Component {
public:
    ~Collider() override;

    /// Triggers notice others but stop nobody.
    bool isTrigger() const { return m_isTrigger; }
    void isTrigger(bool value);
    float friction() const { return m_friction; }
    void friction(float value);
    /// 0 swallows an impact, 1 gives all of it back.
    float bounce() const { return m_bounce; }
    void bounce(float value);
    /// Shifts the outline, in the object's own coordinates.
    Vector2 offset() const { return m_offset; }
    void offset(Vector2 value);

    /// None for scenery.
    Body* body() const;

    /// In the world, also while it is switched off. `bounds().Nearest(point)` is the nearest point.
    virtual Box bounds() const = 0;

    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    static void Describe(auto& collider) {
        collider("isTrigger", &Collider::isTrigger, &Collider::isTrigger);
        collider("friction", &Collider::friction, &Collider::friction);
        collider("bounce", &Collider::bounce, &Collider::bounce);
        collider("offset", &Collider::offset, &Collider::offset);
    }

protected:
    Collider();
    void OnDoomed() override;

    /// The outline or the surface is different from now on.
    void Changed();

private:
    friend class World;
    friend class ColliderState;

    /// Adds the outline, carried by a matrix from the object's coordinates into the body's.
    virtual void Shape(const Matrix& toBody, Shapes& shapes) const = 0;

    bool m_isTrigger = false;
    float m_friction = 0.4f;
    float m_bounce = 0;
    Vector2 m_offset;

    std::unique_ptr<ColliderState> m_state;
};
