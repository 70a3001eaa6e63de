#pragma once

#include <functional>
#include <vector>

#include "game/cars/effects/VfxPoolObject.h"

/// The blast that ends a car, after which the match goes on.
class CarExplosion : public VfxPoolObject {
public:
    using OnExplode = std::function<void()>;

    /// Run once at its end; forgotten when it goes back to the pool before.
    OnExplode _onExplode;

    /// What flies off has the colour of the side that lost, 1 or 2.
    void Side(int playerNumber);

    void OnGetFromPool() override;
    void OnRemoveToPool() override;
    void OnFrame() override;

    static void Describe(auto& explosion) {
        VfxPoolObject::Describe(explosion);
        explosion("_explodeTime", &CarExplosion::_explodeTime);
        explosion("m_panels", &CarExplosion::m_panels);
    }

private:
    void ExplosionEnded();

    float _explodeTime = 1;
    std::vector<Ref<Object>> m_panels;  // one a side
    float m_time = 0;
    bool m_exploded = false;
};
