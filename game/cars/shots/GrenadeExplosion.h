#pragma once

#include "engine/objects/Component.h"
#include "game/cars/shots/ExplosionDescription.h"

/// An area effect in the arena: blast, cloud, healing field or shield.
class GrenadeExplosion : public Component {
public:
    /// What it was spawned with.
    const ExplosionDescription& description() const { return m_description; }

private:
    ExplosionDescription m_description;
};
