#pragma once

/// Places in `Application::paused` and `quitting`: behind the arena, before the save. In `resumed` they count
/// negative, so that the order is the reverse.
namespace PausePlace {
constexpr int adsModule = 10;
constexpr int analyticsHub = 20;
constexpr int analyticsModule = 30;
}  // namespace PausePlace
