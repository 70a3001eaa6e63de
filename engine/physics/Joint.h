#pragma once

#include "engine/physics/Body.h"

class b2Joint;

/// Ties the body on its own object to another one, as long as it is on and both are in the world. It
/// remembers how the two stood to each other when they were connected.
class Joint : public Component {
public:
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

private:
    friend class World;

    Ref<Body> m_connected;
    bool m_bodiesCollide = false;
};
