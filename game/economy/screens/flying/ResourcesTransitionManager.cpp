/*
 * Keeps the swarms in flight, moves them each frame and drops those that are done. A resource
 * without settings starts no swarm but still gets its callback, so AsyncFly completes for it too.
 */
#include "game/economy/screens/flying/ResourcesTransitionManager.h"

#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"

namespace ResourcesTransition {

static const Known<ResourcesTransitionManager> known("ResourcesTransitionManager");

void ResourcesTransitionManager::Fly(const Key& key, int count, PositionWrapper start, PositionWrapper end,
                                     std::function<void()> callback) {
    if (const auto* settings = m_settings->GetSettings(key))
        m_tasks.emplace_back(FlyingTask::Stage{*m_canvas, *m_pool, *m_particlesLayer, *m_effectsLayer},
                             *settings, count, std::move(start), std::move(end), std::move(callback));
    else if (callback)
        callback();
}

Task<> ResourcesTransitionManager::AsyncFly(const Key& key, int count, PositionWrapper start,
                                            PositionWrapper end) {
    TaskSource<> arrived;
    // The callback holds its own copy of the source, because it may run long after this function
    // has returned.
    Fly(key, count, std::move(start), std::move(end), [arrived] { arrived.Complete(); });
    return arrived.task();
}

void ResourcesTransitionManager::OnFrame() {
    // Erasing from a list leaves the other iterators valid, and a swarm added by a callback goes
    // to the end, where this same walk reaches it.
    for (auto task = m_tasks.begin(); task != m_tasks.end();)
        task = task->Update(Clock::frameTime()) ? std::next(task) : m_tasks.erase(task);
}

}  // namespace ResourcesTransition
