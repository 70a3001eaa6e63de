/*
 * Gives the suites short names for taps, waits and event checks, and passes the work on to the
 * driver classes. The waiting helpers return something that the caller must co_await.
 */
#pragma once

#include "game/debug/driver/AnalyticEventBuilder.h"
#include "game/debug/driver/AnalyticObserver.h"
#include "game/debug/driver/PlayerManager.h"
#include "game/debug/driver/Session.h"
#include "game/debug/driver/TestModeDataController.h"
#include "game/debug/driver/TransitionManager.h"
#include "game/debug/suites/Suite.h"

/// Short words for what nearly every case does.
namespace Steps {

inline Task<> Tap(std::string name) {
    return Session::tapElement(std::move(name));
}
// Each tap is finished before the next one starts. The list is taken by value, so it stays alive
// while the coroutine is suspended.
inline Task<> TapEach(std::vector<std::string> names) {
    for (const std::string& name : names) co_await Tap(name);
}
inline Task<> AwaitScene(std::string name) {
    return Session::waitUntilSceneLoaded(std::move(name));
}
inline CaseWait Wait(double seconds) {
    return CaseWait::Seconds(seconds);
}
inline AnalyticEventBuilder& Expect(std::string event) {
    return AnalyticEventBuilder::GetEvent(std::move(event));
}
inline Task<> LoginAndForgetEvents() {
    co_await TransitionManager::LoginAndReset();
    AnalyticObserver::ClearAnalyticsEventSents();
}

}  // namespace Steps
