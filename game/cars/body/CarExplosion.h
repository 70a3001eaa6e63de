#pragma once

#include <functional>

#include "game/cars/effects/VfxPoolObject.h"

/// The blast that ends a car, after which the match goes on.
class CarExplosion : public VfxPoolObject {
public:
    /// Run once at its end; forgotten when it goes back to the pool before.
    std::function<void()> _onExplode;

    void OnGetFromPool() override;
    void OnRemoveToPool() override;
    void OnFrame() override;

    static void Describe(auto& explosion) {
        VfxPoolObject::Describe(explosion);
        explosion("_explodeTime", &CarExplosion::_explodeTime);
    }

private:
    void ExplosionEnded();

    float _explodeTime = 1;
    float m_time = 0;
    bool m_exploded = false;
};
