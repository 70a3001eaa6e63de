#pragma once

#include <gmock/gmock.h>

#include "engine/device/Application.h"
#include "engine/time/ClockState.h"
#include "engine/time/LocalTime.h"
#include "standins/Journal.h"
#include "standins/ads/LocalAdvertisingId.h"
#include "standins/ads/TestAds.h"
#include "standins/analytics/LocalAttribution.h"
#include "standins/analytics/LocalSecondAnalytics.h"
#include "standins/reminders/LocalNotifications.h"
#include "tests/game/HeardEvents.h"
#include "tests/game/ScreenTest.h"

/// The whole game, with an eye on what the outside services are told.
class ServicesTest : public ScreenTest {
protected:
    ServicesTest() { LocalTime::offset(0); }
    ~ServicesTest() override {
        LocalTime::offset(std::nullopt);
        TestAds::switches = {};
        LocalAdvertisingId::switches = {};
        LocalAttribution::switches = {};
        LocalSecondAnalytics::switches = {};
        LocalNotifications::switches = {};
    }

    /// Until the attribution has come and all that waited for it has gone out.
    static void Settle() { Pass(1.6f); }
    static void StayAway(double seconds) {
        Application::paused();
        ClockState::Shared().SkipWallTime(seconds);
        Application::resumed();
    }

    /// The events that a service got: all, or those whose names begin so.
    std::vector<Journal::Entry> EventsAt(std::string_view service, std::string_view start = "") const {
        auto found = journal.Of(service, service == "attribution" ? "TrackEvent" : "LogEvent");
        std::erase_if(found, [&](auto& entry) { return !entry.arguments["name"].Text().starts_with(start); });
        return found;
    }
    std::vector<std::string> NamesAt(std::string_view service, std::string_view start = "") const {
        std::vector<std::string> names;
        for (auto& entry : EventsAt(service, start)) names.push_back(entry.arguments["name"].Text());
        return names;
    }

    Journal::Reader journal;
};

inline void PrintTo(const Value& value, std::ostream* out) {
    *out << '"' << value.Text() << "\" of type " << static_cast<int>(value.type());
}
