/*
 * Ties a sprite to its pool entry, so that TrajectoryRenderer can tint a dot, ask whether it is in
 * use and give it back.
 */
#pragma once

#include "engine/base/Color.h"
#include "game/core/Pool.h"

class SpriteRenderer;

/// A pooled dot of a shown flight.
class TrajectoryPoint : public Component, public IPoolObjectController {
public:
    ::Color Color() const;
    void Color(::Color value);
    PoolObject* poolObject() const { return m_poolObject; }

    void OnCreateInPool(PoolObject& poolObject) override { m_poolObject = &poolObject; }
    void OnGetFromPool() override {}
    void OnRemoveToPool() override {}
    void RemoveToPool() override;

    static void Describe(auto& point) { point("m_spriteRenderer", &TrajectoryPoint::m_spriteRenderer); }

private:
    Ref<SpriteRenderer> m_spriteRenderer;
    // Null until OnCreateInPool; RemoveToPool does nothing before that.
    Ref<PoolObject> m_poolObject;
};
