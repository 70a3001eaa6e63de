#pragma once

#include <list>

#include "engine/time/Task.h"
#include "game/economy/screens/flying/FlyingTask.h"

namespace ResourcesTransition {

/// Lets swarms of coins, gems or shards fly over its canvas. It grants nothing.
class ResourcesTransitionManager : public Component {
public:
    using Key = ResourcesTransitionSettings::Key;

    /// `callback` runs when the last one has arrived; at once for a resource that does not fly.
    void Fly(const Key& key, int count, PositionWrapper start, PositionWrapper end,
             std::function<void()> callback = nullptr);
    void Fly(Currency currency, int count, PositionWrapper start, PositionWrapper end,
             std::function<void()> callback = nullptr) {
        Fly(Key::FromCurrency(currency), count, std::move(start), std::move(end), std::move(callback));
    }
    Task<> AsyncFly(const Key& key, int count, PositionWrapper start, PositionWrapper end);
    Task<> AsyncFly(Currency currency, int count, PositionWrapper start, PositionWrapper end) {
        return AsyncFly(Key::FromCurrency(currency), count, std::move(start), std::move(end));
    }

    void OnFrame() override;

    static void Describe(auto& manager) {
        using Own = ResourcesTransitionManager;
        manager.Needed("m_settings", &Own::m_settings);
        manager.Needed("m_particlesLayer", &Own::m_particlesLayer);
        manager.Needed("m_effectsLayer", &Own::m_effectsLayer);
        manager.Needed("m_canvas", &Own::m_canvas);
        manager.Needed("m_pool", &Own::m_pool);
    }

private:
    Ref<ResourcesTransitionSettings> m_settings;
    Ref<Object> m_particlesLayer;
    Ref<Object> m_effectsLayer;
    Ref<Canvas> m_canvas;
    Ref<Pool> m_pool;
    std::list<FlyingTask> m_tasks;  // a callback may add one during the walk
};

}  // namespace ResourcesTransition
