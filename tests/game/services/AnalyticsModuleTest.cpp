/*
 * Starts, pauses, kills and restarts the game and checks what each analytics service was given,
 * reading the calls back from the journal by service and name. Tell sends an event to one
 * endpoint; Settle and Pass then move the game on until the event has gone out or is seen to be
 * held back. The switches of the local services are static and are set before the start or restart
 * that has to meet them. JournalTest, at the end, checks the journal's own file: its size limit,
 * its JSON and a failure to write it.
 */
#include <filesystem>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/files/DataFolder.h"
#include "engine/files/PreferenceStore.h"
#include "game/services/ads/AdsManager.h"
#include "game/services/analytics/module/AnalyticsModule.h"
#include "tests/HeardLog.h"
#include "tests/game/services/ServicesTest.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class AnalyticsModuleTest : public ServicesTest {
protected:
    // The endpoint decides where a test has to look: AMPLITUDE events turn up under "product
    // analytics", ADJUST ones under "attribution" and FIREBASE ones under "second analytics".
    static void Tell(const char* name, const ValueMap& parameters = {},
                     ETrackingEndpoint endpoint = ETrackingEndpoint::AMPLITUDE) {
        AnalyticsController::LogEvent(AnalyticsFlag::None, name, parameters, endpoint);
    }
    /// Of the module's own sessions; the hub's carry a "guid".
    std::vector<double> SessionLengths() const {
        std::vector<double> lengths;
        // The hub sends an event of the same name, so entries with a "guid" are passed over; they
        // would mix in lengths the module didn't measure.
        for (auto& entry : EventsAt("product analytics", "LAUNCH_SESSION_COMPLETED"))
            if (!entry.properties.Has("guid"))
                lengths.push_back(std::stod(entry.properties["session_time"].Text()));
        return lengths;
    }
};

TEST_F(AnalyticsModuleTest, EventsWaitForALateAttributionOverARestartAndThenGoOneAFrame) {
    HeardLog log;
    // The attribution stays away for the whole first run, so what is told below has to be kept and
    // nothing may reach the product analytics yet.
    LocalAttribution::switches.comesNever = true;
    Start();
    Tell("T_FIRST", {{"number", 12}, {"none", Value()}});
    Tell("T_PURCHASE", {{"price", 4.99}, {"currency", "EUR"}, {"transactionId", "t1"}},
         ETrackingEndpoint::ADJUST);
    Tell("T_BROKEN", {{"price", "4,99"}}, ETrackingEndpoint::ADJUST);
    Tell("T_SECOND", {{"a b", "12"}, {"c", "12 monkeys"}}, ETrackingEndpoint::FIREBASE);
    Settle();
    EXPECT_THAT(EventsAt("product analytics"), IsEmpty());

    LocalAttribution::switches = {.comesTwice = true, .hasCost = true};
    // The events have to outlive this restart in the kept files. Only now does the attribution
    // answer, and it does so twice, which must not send T_FIRST a second time.
    RestartFrom(KeptFiles());
    Tell("T_LAST");
    Pass(2.5f);
    EXPECT_THAT(NamesAt("product analytics", "T_"), ElementsAre("T_FIRST", "T_LAST"));
    std::set<int64_t> times;
    // insert reports false for a value the set already holds, so two events sent at the same time
    // fail here.
    for (auto& entry : EventsAt("product analytics")) EXPECT_TRUE(times.insert(entry.time).second);

    auto first = EventsAt("product analytics", "T_FIRST").at(0);
    // The number was told as 12 and comes out of the saved record as text, while null stays null.
    // An event that doesn't wait keeps its integer, as the next test shows.
    EXPECT_EQ(first.properties["number"], Value("12"));
    EXPECT_EQ(first.properties["none"], Value());
    // The cost came with the attribution, after T_FIRST was told, so the user properties of a
    // waiting event are those of its sending.
    EXPECT_EQ(first.userProperties["costAmount"], Value(1.5));
    EXPECT_EQ(AnalyticsModule::GetUserData("network"), Value("Local"));
    EXPECT_EQ(
        EventsAt("attribution", "T_PURCHASE").at(0).arguments,
        (ValueMap{{"name", "T_PURCHASE"}, {"revenue", 4.99}, {"currency", "EUR"}, {"transactionId", "t1"}}));
    EXPECT_FALSE(EventsAt("attribution", "T_BROKEN").at(0).arguments.Has("revenue"));
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("T_BROKEN goes without revenue")));
    auto second = EventsAt("second analytics").at(0);
    // The blank in the key becomes an underscore, and "12" becomes the number 12.0. "12 monkeys"
    // stays text: a number at the beginning isn't enough.
    EXPECT_EQ(second.properties["a_b"], Value(12.0));
    EXPECT_EQ(second.properties["c"], Value("12 monkeys"));
}

TEST_F(AnalyticsModuleTest, EachEventHasWhatAllTrackersKnow) {
    Start();
    Settle();
    Tell("T_NOW", {{"number", 12}});
    auto event = EventsAt("product analytics", "T_NOW").at(0);
    EXPECT_EQ(event.properties["number"], Value(12));
    // The cohort values belong together: the day is a Monday, so weekday 1, it opens the second
    // week, and it is day 5.
    const ValueMap expected = {{"cohort_day", "2026-01-05"},
                               {"cohort_weekday", 1},
                               {"cohort_week_number", 2},
                               {"cohort_day_number", 5},
                               {"session", 1},
                               {"ads_started", 0},
                               {"ads_personalized", true},
                               {"network", "Local"},
                               {"costType", Value()},
                               {"sound_on", 1},
                               {"idfa_gaid", LocalAdvertisingId::id()}};
    for (auto& [key, value] : expected) {
        // costType is expected to be null, so its presence is checked apart from its value.
        EXPECT_TRUE(event.userProperties.Has(key)) << key;
        EXPECT_EQ(event.userProperties[key], value) << key;
    }
    EXPECT_TRUE(event.userProperties.Has("game_configuration_module_version"));
}

TEST_F(AnalyticsModuleTest, OnlyALongPauseOutsideAnAdEndsTheSession) {
    Start();
    Settle();
    // 100 seconds away are too short to end the session, and the 400 below don't count because an
    // ad is open.
    StayAway(100);
    AdsManager::ShowRewardedVideo(nullptr, {});
    StayAway(400);
    Tap("CloseAdButton");
    Pass(0.1f);
    EXPECT_THAT(SessionLengths(), IsEmpty());
    StayAway(400);
    // The first two absences make 500 seconds and the time in the game about 2 more; the last
    // absence, which ends the session, isn't part of its length.
    EXPECT_THAT(SessionLengths(), ElementsAre(testing::DoubleNear(502, 1)));
    EXPECT_EQ(AnalyticsModule::GetUserData("session"), Value(2));
}

TEST_F(AnalyticsModuleTest, AKilledSessionEndsAtItsStartAndKeepsTheTimeInTheGame) {
    Start();
    Settle();
    Frame::Run(50);
    Tell("T_PLAYED");
    Value played = AnalyticsModule::GetUserData("time_spent_in_game");
    EXPECT_EQ(played, Value(51));
    // The restart begins from files, so the preferences have to be written before these are taken.
    PreferenceStore::Flush();
    RestartFrom(KeptFiles());
    // Nothing marked the end of the killed session, so it is closed with length 0, although 51
    // seconds were played; those live on in time_spent_in_game.
    EXPECT_THAT(SessionLengths(), ElementsAre(0));
    EXPECT_EQ(AnalyticsModule::GetUserData("time_spent_in_game"), played);
}

TEST_F(AnalyticsModuleTest, TheSecondServiceGetsWhatWaitedOnlyIfItsCheckPasses) {
    HeardLog log;
    Start();
    Settle();
    for (bool fails : {false, true}) {
        LocalSecondAnalytics::switches = {.checkSeconds = 0.5, .checkFails = fails};
        Restart();
        // Drops what the restart itself has sent, so that the counts below are of T_HELD and
        // T_LATER alone.
        journal.entries.clear();
        Tell("T_HELD", {}, ETrackingEndpoint::FIREBASE);
        EXPECT_THAT(NamesAt("second analytics"), IsEmpty());
        // 0.6 seconds outlast the check of 0.5. If it passed, the held event and the later one
        // make 2; if it failed, both are dropped.
        Pass(0.6f);
        Tell("T_LATER", {}, ETrackingEndpoint::FIREBASE);
        EXPECT_EQ(NamesAt("second analytics").size(), fails ? 0u : 2u);
    }
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("Could not resolve all Firebase dependencies")));
}

TEST_F(AnalyticsModuleTest, DamagedRecordsBeginAnewAndEventsAreDelivered) {
    // The records must be in place before Start reads them. Each is damaged in its own way: keys
    // without values, a blank name, JSON that is cut off, and text where a number belongs.
    PreferenceStore::SetText("Analytics_Events_To_Track", R"({"m_data":[{"m_eventDataKeys":["a"]}]})");
    PreferenceStore::SetText("AnalyticsModule_User_Data", R"({"appName":" "})");
    PreferenceStore::SetText("Analytics_Adjust_Attribution", "{ cut off");
    PreferenceStore::SetText("AdsModule_Analytics_UserData", R"({"adsEndedCount":"many"})");
    HeardLog log;
    Start();
    Settle();
    EXPECT_THAT(NamesAt("product analytics"), Contains("LAUNCH_FIRST_TIME"));
    EXPECT_THAT(log.lines, testing::UnorderedElementsAre(
                               HasSubstr("Saved data is corrupted"), HasSubstr("appName is invalid"),
                               HasSubstr("data is not valid"), HasSubstr("serialization failed"),
                               HasSubstr("serialization failed")));

    log.lines.clear();
    // Missing records are no damage: after this, a restart has to work without a line in the log.
    PreferenceStore::DeleteAll();
    Restart();
    Settle();
    Tell("T_STILL");
    EXPECT_THAT(NamesAt("product analytics"), Contains("T_STILL"));
    EXPECT_THAT(log.lines, IsEmpty());
}

class JournalTest : public ScreenTest {
protected:
    static void Write(int lines, const ValueMap& arguments) {
        Create<Journal>("Journal");
        for (int i = 0; i < lines; ++i) Journal::Add({"test", "Call", arguments});
        Scenes::CloseAll();
    }
};

TEST_F(JournalTest, AFullFileIsPutAsideAndEveryLineIsJson) {
    Write(450, {{"text", std::string(10'000, 'x') + "\"\xff"}, {"whole", 2.0f}, {"none", Value()}});
    // The file is put aside once it has 2,000,000 bytes, so it exceeds them by less than one line,
    // here under 10,200 bytes.
    EXPECT_THAT(DataFolder::Size(Journal::olderFile),
                testing::AllOf(testing::Ge(2'000'000u), testing::Lt(2'010'200u)));
    std::istringstream lines(DataFolder::Read(Journal::file).value());
    int count = 0;
    // The quote must be escaped and the byte \xff, which UTF-8 doesn't allow, replaced, or parse
    // throws. 2.0f has to be written with its fraction, as a plain 2 would be read as an integer.
    for (std::string line; std::getline(lines, line); ++count)
        EXPECT_TRUE(Json::parse(line)["arguments"]["whole"].is_number_float());
    // At 10,000 to 10,200 bytes a line, a file is full after 197 to 200 lines. Two full files take
    // 394 to 400 of the 450, which leaves 50 to 56.
    EXPECT_THAT(count, testing::AllOf(testing::Gt(0), testing::Lt(100)));
}

TEST_F(JournalTest, AFileThatCannotBeWrittenIsToldOfOnce) {
    HeardLog log;
    // A directory in the file's place makes opening it fail; three lines are then added, but only
    // one complaint is logged.
    std::filesystem::create_directory(DataFolder::path() + "/" + Journal::file);
    Write(3, {});
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("services.jsonl can't be written")));
}
