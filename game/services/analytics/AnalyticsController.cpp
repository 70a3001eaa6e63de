#include "game/services/analytics/AnalyticsController.h"

#include "engine/base/Log.h"
#include "engine/objects/EnumNames.h"
#include "engine/time/Clock.h"
#include "game/player/Player.h"

namespace {

const Log::In analytics("analytics");

struct Milestone {
    int fights;
    const char* event;
};
constexpr Milestone milestones[] = {
    {60, "D3PROGRESSION_TOP_50"}, {125, "D3PROGRESSION_TOP_20"}, {250, "D3PROGRESSION_TOP_5"}};

}  // namespace

AnalyticsController& AnalyticsController::Instance() {
    static AnalyticsController instance;
    return instance;
}

void AnalyticsController::Init() {
    AnalyticsData& data = Player::analytics();
    Player::progress().m_isNotFirstSession = data.first_session_reported;
    if (!data.first_session_reported) {
        LogEvent(AnalyticsFlag::ServerEvent, "LAUNCH_FIRST_TIME");
        data.first_session_reported = true;
        data.first_session_time = Clock::UtcMilliseconds() / 1000;
    }
    Player::Save();
}

void AnalyticsController::LogEvent(AnalyticsFlag flags, std::string_view eventName,
                                   const ValueMap& parameters, ETrackingEndpoint endpoint) {
    if (flags & AnalyticsFlag::OneTimeEvent) {
        if (!Player::analytics().one_time_events.emplace(eventName).second) return;
        Player::Save();
    }
    logged({.name = std::string(eventName), .flags = flags, .givenParameters = parameters});
    std::string line;
    for (auto& [name, value] : parameters) line += " " + name + "=" + value.Text();
    analytics.Info("{0} to {1}:{2}", eventName, EnumName(endpoint), line);
}

void AnalyticsController::SendProgressionEventIfNecessary() {
    AnalyticsData& data = Player::analytics();
    constexpr int64_t fourDays = 4 * 24 * 3600;
    if (Clock::UtcMilliseconds() / 1000 - data.first_session_time >= fourDays) return;
    for (auto& [fights, event] : milestones) {
        if (data.TotalFights() <= fights || data.progression_event_sent >= fights) continue;
        data.progression_event_sent = fights;
        LogEvent(AnalyticsFlag::OneTimeEvent, event);
    }
}
