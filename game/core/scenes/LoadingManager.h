#pragma once

#include <memory>
#include <set>

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"

/// Shows the loading overlay while anybody holds one of its tokens.
class LoadingManager : public Component {
public:
    /// Keeps the overlay up until it is released or forgotten.
    class Token {
    public:
        virtual ~Token() = default;
        virtual void Dispose() = 0;
        virtual void Release() = 0;
        virtual bool isReleased() const = 0;
    };

    /// With touches available only the sign of loading appears, after a while.
    static std::shared_ptr<Token> ShowLoading(bool touchesIsAvailable);

    bool isLoading() const { return !m_blockTouchTokens.empty() || !m_nonBlockTouchTokens.empty(); }
    bool isTouchBlocking() const { return !m_blockTouchTokens.empty(); }
    static LoadingManager* Instance() { return m_instance; }

    void OnCreate() override;

    static void Describe(auto& manager) {
        manager("m_touchBlocker", &LoadingManager::m_touchBlocker);
        manager("m_progressBar", &LoadingManager::m_progressBar);
        manager("m_debugLoadingMarker", &LoadingManager::m_debugLoadingMarker);
        manager("m_timeBeforeProgressBarShown", &LoadingManager::m_timeBeforeProgressBarShown);
    }

private:
    class InnerToken;

    void OnTokenReleased(InnerToken& token);
    void UpdateVisuals();
    Routine ShowProgressBar();

    Ref<Object> m_touchBlocker;
    Ref<Object> m_progressBar;
    Ref<Object> m_debugLoadingMarker;
    float m_timeBeforeProgressBarShown = 0.5f;
    bool m_wasLoading = false;
    std::set<InnerToken*> m_blockTouchTokens;
    std::set<InnerToken*> m_nonBlockTouchTokens;
    Routine m_delay;

    static Ref<LoadingManager> m_instance;
};
