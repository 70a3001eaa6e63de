#pragma once

#include "engine/physics/Body.h"

class b2Body;
class b2Joint;

/// Ties the body on its own object to another one, as long as it is on and both are in the world. It
/// remembers how the two stood to each other when they were connected.
class Joint : public Component {
public:
    /// The own one, at or above its object.
    Body* body() const;
    Body* connected() const { return m_connected; }
    void connected(Body* value);
    /// Whether the two may touch each other, triggers included.
    bool bodiesCollide() const { return m_bodiesCollide; }
    void bodiesCollide(bool value);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& joint) {
        joint("connected", &Joint::m_connected);
        joint("bodiesCollide", &Joint::bodiesCollide, &Joint::bodiesCollide);
    }

protected:
    void OnDoomed() override;

    /// Something changed that only a new joint can follow.
    void Changed();
    void RememberPlace();
    b2Joint* joint() const { return m_joint; }

private:
    friend class World;

    /// Makes the joint in the physics world. `place` and `turn` say how the own object stands to the other.
    virtual b2Joint* Make(b2Body& own, b2Body& other, Vector2 place, float turn) = 0;
    /// Passes on what may change at any time, such as a spring that depends on the masses.
    virtual void Renew() {}
    /// Whether the own body has only one place on the other.
    virtual bool isRigid() const { return false; }

    Ref<Body> m_connected;
    bool m_bodiesCollide = false;

    b2Joint* m_joint = nullptr;
    Vector2 m_place;  // of the own object, in the coordinates of the connected one
    float m_turn = 0;
    Vector2 m_scale;  // of the connected object when the joint was made
};
