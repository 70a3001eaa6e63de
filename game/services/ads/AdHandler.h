#pragma once

#include <atomic>
#include <mutex>
#include <vector>

#include "engine/objects/Component.h"

namespace VModules::Ads {

/// Takes the service's callbacks for one kind of ad on any thread, and replays them in the late frame.
template <class Callback>
class AdHandler : public Component {
public:
    AdHandler() {
        for (auto* queue : {&m_callbackQueue, &m_localCallbackQueue}) queue->reserve(5);
    }

    bool IsShowingVideo() const { return m_isShowingVideo; }

    void OnLateFrame() override {
        if (!m_isActive) return;
        std::lock_guard lock(m_lockObject);
        m_localCallbackQueue.clear();
        std::swap(m_callbackQueue, m_localCallbackQueue);
        m_isActive = false;
        for (const Callback& callback : m_localCallbackQueue) Invoke(callback);
    }

protected:
    virtual void Invoke(const Callback& callback) = 0;

    void Report(Callback callback) {
        std::lock_guard lock(m_lockObject);
        m_callbackQueue.push_back(std::move(callback));
        m_isActive = true;
    }

    std::atomic<bool> m_isShowingVideo = false;
    /// Recursive: whoever hears of an ad's end may ask for the next one.
    static inline std::recursive_mutex m_lockObject;

private:
    std::vector<Callback> m_callbackQueue;
    std::vector<Callback> m_localCallbackQueue;
    std::atomic<bool> m_isActive = false;  // `enabled` is the engine's and not for other threads
};

}  // namespace VModules::Ads
