#pragma once

#include <utility>
#include <vector>

#include "engine/time/Task.h"
#include "game/core/EventManager.h"

/// Waits for replies, all of which end when the bus carries a `Record`: with nothing, or with false.
template <class T, class Record>
class PendingWaits {
public:
    /// The reply's callback completes it.
    static TaskSource<T> Begin() {
        static auto* waits = new PendingWaits;
        std::erase_if(waits->m_sources, [](const TaskSource<T>& source) { return source.isDone(); });
        return waits->m_sources.emplace_back();
    }

private:
    PendingWaits() { EventManager::AddListener(this, &PendingWaits::EndAll); }

    void EndAll(const Record&) {
        for (const TaskSource<T>& source : std::exchange(m_sources, {})) {
            if constexpr (std::is_void_v<T>)
                source.Complete();
            else
                source.Complete(false);
        }
    }

    std::vector<TaskSource<T>> m_sources;
};
