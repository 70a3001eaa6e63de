#pragma once

#include <climits>
#include <optional>

#include "game/core/tracking/AScriptableTracker.h"
#include "game/services/analytics/module/AnalyticsUserData.h"

namespace VModules::Analytics {

/// Runs the module's own session, which outlasts short pauses, and keeps the record of this installation.
class AnalyticsModuleTracker : public AScriptableTracker<AnalyticsUserData> {
public:
    bool hasOpenSession() { return GetUserData().hasOpenSession; }
    /// Ends first one that a killed run has left open.
    void StartSession();
    void PauseSession();
    void ResumeSession();
    void OnApplicationQuit();

    void OnAttributionDataReceived();
    void SetIDFA_GAID(const std::string& id) { GetUserData().idfa_gaid = id; }

    std::string playerPrefsKey() const override { return "AnalyticsModule_User_Data"; }
    /// First, so that the others find its times up to date.
    int executionOrder() const override { return INT_MIN; }
    void OnBeforeTrackEvent(const std::string& eventName) override;
    void Forget() override;

private:
    void EndPreviousSessionIfAppropriate(bool bypassesThreshold);
    /// At a packed time.
    void EndSession(int64_t end);

    int m_timeSpentInGameOnSessionStart = 0;
    std::optional<double> m_timeSinceStartupOnSessionStart;  // none while the session is an earlier run's
};

}  // namespace VModules::Analytics
