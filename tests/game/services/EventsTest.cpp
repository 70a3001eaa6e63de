/*
 * Checks the events meant for the back end: which are raised, with what parameters and global
 * properties, and whether they arrive. Tell raises one by hand and the other events come from
 * changes to the player, the wallet or the running application. HeardEvents shows what was raised
 * and AtBackEnd what was received. Events that couldn't be delivered go through the file of
 * PendingEvents, which the later tests write, damage and read again.
 */
#include "engine/files/DataFolder.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/Config.h"
#include "game/economy/boxes/BoxEvents.h"
#include "game/economy/boxes/GachaBox.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarEvents.h"
#include "game/network/requests/ServerAuthorization.h"
#include "game/player/Player.h"
#include "protocol_meta.pb.h"
#include "standins/backend/Host.h"
#include "tests/HeardLog.h"
#include "tests/game/services/ServicesTest.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class EventsTest : public ServicesTest {
protected:
    using Sent = ProtocolAnalytics::AnalyticsEvent;

    static void Tell(const char* name, const ValueMap& parameters = {}) {
        AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, name, parameters);
    }
    // Runs the game first, so that events on their way can arrive. It searches the requests
    // received so far, so an event that was sent twice is found twice.
    std::vector<Sent> AtBackEnd(std::string_view name) {
        Frame::RunDriven(3);
        std::vector<Sent> found;
        for (auto& received : backEnd().requests("analytics_data"))
            for (auto& event : received.request->analytics_data().events())
                if (event.event_name() == name) found.push_back(event);
        return found;
    }
    static ValueMap Globals() { return AnalyticsController::Instance().GetGlobalProperties(); }
};

TEST_F(EventsTest, AFirstStartReachesTheBackEndOnceTheAttributionIsIn) {
    HeardEvents events;
    Start({.isOnline = true});
    // The back end is online and AtBackEnd has given the event time, so it is held back for the
    // attribution alone until Settle.
    EXPECT_THAT(AtBackEnd("LAUNCH_FIRST_TIME"), IsEmpty());
    Settle();
    EXPECT_THAT(events.names(),
                testing::IsSupersetOf({"ROOM_ROOM_UNLOCKED", "LAUNCH_FIRST_TIME", "LAUNCH_SESSION_STARTED",
                                       "INSTALL_PARAMETERS_RECEIVED"}));
    EXPECT_THAT(events.Texts("ROOM_ROOM_UNLOCKED"), ElementsAre("room_id=1 reputation=0"));
    for (auto& event : events.all) EXPECT_THAT(AtBackEnd(event.name), testing::Not(IsEmpty())) << event.name;
    // Takes the second event heard to be LAUNCH_FIRST_TIME; another one raised before it at the
    // start would shift the index.
    EXPECT_EQ(AtBackEnd("LAUNCH_FIRST_TIME").at(0).global_params_size(),
              static_cast<int>(events.all.at(1).globalParameters.size()));
    EXPECT_EQ(backEnd().requests("analytics_data").at(0).request->analytics_data().install_params_size(), 12);

    Application::paused();
    Application::resumed();
    Frame::RunDriven(3);
    // The listener is older than both starts, so a count of 1 below means that the second start
    // didn't raise the event again.
    Restart();
    Settle();
    EXPECT_EQ(events.Named("LAUNCH_FIRST_TIME").size(), 1u);
    EXPECT_EQ(events.Named("INSTALL_PARAMETERS_RECEIVED").size(), 1u);
    EXPECT_EQ(events.Named("ROOM_ROOM_UNLOCKED").size(), 1u);
}

TEST_F(EventsTest, TheGlobalPropertiesFollowThePlayerInTheirTypes) {
    Start();
    std::string owned = Player::progress().campaignSelectedCar,
                locked = Player::progress().GetFirstLockedCar();
    auto nameOf = [](const std::string& id) {
        return Config::Instance()->GetPresetSettings(id)->analyticsId;
    };
    int gold = CurrencyManager::GetCurrency(Currency::Gold);
    CurrencyManager::ChangeCurrencyValue(Currency::Gold, 70, "test");
    // The global property ads_free_box is expected to be 3: it follows freeBoxAdCount and not the
    // field that shares its name. The two numbers differ to tell them apart.
    Player::ads().freeBoxAdCount = 3;
    Player::ads().ads_free_box = 8;
    ValueMap globals = Globals();
    // A car's properties begin with its analyticsId. The level is a number but the shards are
    // text, and a locked car has tier -1.
    const ValueMap expected = {{"current_soft", gold + 70},
                               {"ads_free_box", 3},
                               {"music_on", 1},
                               {"vip_active", false},
                               {"money_spent", 0.0f},
                               {"level_reputation", 1},
                               {"max_tier", 1},
                               {"legendary_cars", 0},
                               {nameOf(owned) + "_level", 1},
                               {nameOf(owned) + "_shards", "0"},
                               {nameOf(locked) + "_tier", -1},
                               {nameOf(locked) + "_upgrade_available", "shards_lack"}};
    for (auto& [key, value] : expected) EXPECT_EQ(globals[key], value) << key;
    // Each car adds at least 7 properties to a common stock of more than 100; with 10 cars there
    // would have to be more than 170.
    EXPECT_GT(globals.size(), 100 + 7 * Config::Settings()->presetCarIds.size());

    Player::progress().UnlockCar(locked, 2, "test");
    // The type is checked by itself, since the level must still be a 32-bit integer once the car
    // is unlocked.
    EXPECT_EQ(Globals()[nameOf(locked) + "_level"].type(), Value::Type::Int32);
    EXPECT_NE(Globals()[nameOf(locked) + "_level"], Value(0));
}

TEST_F(EventsTest, MoneyAndLevelsAreToldAsTheyChange) {
    Start();
    // Made after the start, because the list below is compared as a whole and the events of the
    // start would be in it.
    HeardEvents events;
    // A change of 0 raises nothing, so the list begins with the gain of 30.
    CurrencyManager::ChangeCurrencyValue(Currency::Gold, 0, "nothing");
    CurrencyManager::ChangeCurrencyValue(Currency::Gold, 30, "offer", "pack");
    // A loss is told as SPENT with a positive value: -20 becomes 20.
    CurrencyManager::ChangeCurrencyValue(Currency::Gold, -20, "upgrade");
    CurrencyManager::ChangeCurrencyValue(Currency::Gems, 100, "store_purchase");
    // The keys raise no event of their own here but are counted in total_special_keys.
    CurrencyManager::ChangeCurrencyValue(Currency::GachaSpecialKey, 2, "test");
    // Both gem payments below are then 40 seconds after the purchase, but only the first of them
    // is first_after_purchase.
    Skip(40);
    CurrencyManager::ChangeCurrencyValue(Currency::Gems, -50, "box");
    CurrencyManager::ChangeCurrencyValue(Currency::Gems, -5, "box");
    Player::analytics().OnCompetitiveRoomFight("some car");
    // A rise over two levels is told as two events, each with a number one higher than in the
    // change: 3 as 4 and 4 as 5. The car used counts for the first and is then cleared.
    EventManager::Raise(PlayerLevelChanged(2, 4, {}, {}));

    std::vector<std::string> told;
    for (auto& event : events.all)
        told.push_back(event.name + " " + HeardEvents::Text(event.givenParameters));
    EXPECT_THAT(
        told,
        ElementsAre(
            "CURRENCY_SOFT_GAINED value=30 reason=offer reward_id=pack type=paid",
            "CURRENCY_SOFT_SPENT value=20 reason=upgrade type=free",
            "CURRENCY_HARD_GAINED value=100 reason=store_purchase type=paid",
            "CURRENCY_HARD_SPENT value=50 reason=box type=free first_after_purchase=True time_since_purchase=40",
            "CURRENCY_HARD_SPENT value=5 reason=box type=free first_after_purchase=False time_since_purchase=40",
            "REPUTATION_LEVELUP_GAINED level=4 cars_used=1 cars_upgraded=0 reputation=0",
            "REPUTATION_LEVELUP_GAINED level=5 cars_used=0 cars_upgraded=0 reputation=0"));
    ValueMap globals = Globals();
    // 50 and 5 gems make the 55 spent; only the bought 100 are in the paid total.
    for (auto& [key, value] :
         ValueMap{{"total_paid_hard_got", 100}, {"total_hard_spent", 55}, {"total_special_keys", 2}})
        EXPECT_EQ(globals[key], value) << key;
}

TEST_F(EventsTest, BoxesAreToldWithHowTheyWereOpened) {
    Start();
    HeardEvents events;
    Gacha::Box free = GachaManager::GetGachaBox("free_box");
    Gacha::Box keyed = GachaManager::GetGachaBoxForCurrency(Currency::GachaRegularKey);
    CurrencyManager::SetCurrency(Currency::GachaRegularKey, 7);
    // The first opening of the free box uses up both values: it is told with 2 ads and
    // ads_to_open, the second with 0 and timer_finished. The box opened with a key comes before
    // them and leaves the values alone.
    Player::ads().ads_free_box = 2;
    Player::ads().ad_opened_free_box = true;
    for (auto& box : {keyed, free, free}) EventManager::Raise(GameEvents::GachaOpened(*box, 1, 2));
    EXPECT_THAT(events.Texts("BOX_BOX_OPENED"),
                ElementsAre(testing::EndsWith("paid_reopen=1 free_reopen=2 keys=7 ads_watched= method="),
                            testing::EndsWith("ads_watched=2 method=ads_to_open"),
                            testing::EndsWith("ads_watched=0 method=timer_finished")));
    EXPECT_EQ(Globals()[keyed->analyticsType() + "_boxes"], Value(1));
    // Only a box that costs a key has such a counter; the free one must not add a property.
    EXPECT_FALSE(Globals().Has("paid_" + free->analyticsType() + "_boxes"));
}

TEST_F(EventsTest, SessionsAreCountedByTheLocalDayAndMeasuredInUtc) {
    HeardEvents events;
    Start();
    Application::paused();
    Application::resumed();
    Skip(125);
    // The local clock goes back an hour within the session. Measured by it, the length would be
    // 125 - 3600 = -3475 seconds; 125 is expected.
    LocalTime::offset(-3600);
    Application::paused();
    // The second pause in a row must not complete the session again: two completions are expected,
    // not three.
    Application::paused();
    LocalTime::offset(-9 * 3600);  // yesterday
    // The local day is another one now, so the count within the day begins at 1 again, while
    // sessions_during_24h goes on to 3.
    Application::resumed();
    EXPECT_THAT(events.Texts("LAUNCH_SESSION_STARTED"),
                ElementsAre("push= session_during_day=1", "push= session_during_day=2",
                            "push= session_during_day=1"));
    EXPECT_THAT(events.Texts("LAUNCH_SESSION_COMPLETED"),
                ElementsAre("session_time=0 session_during_day=1", "session_time=125 session_during_day=2"));
    EXPECT_EQ(Player::analytics().sessions_during_24h, 3);
}

TEST_F(EventsTest, WhatTheBackEndMissedArrivesAfterARestartInItsTypes) {
    // One value for each type, with the cases that are easily lost in a file: a long small enough
    // for an int, a double without a fraction, and text with quotes and a line break.
    const ValueMap parameters = {{"none", Value()},     {"flag", true},     {"small", 5},
                                 {"large", int64_t{5}}, {"float", 0.1f},    {"whole", 2.0},
                                 {"text", "\"5\"\n"},   {"id", Guid::New()}};
    HeardLog log;
    HeardEvents events;
    Start({.isOnline = true});
    Settle();
    // From here the back end doesn't answer, so the pause's own event and the one told after it
    // both stay pending.
    backEnd().faults({.isSilent = true});
    Application::paused();
    Tell("AFTER_THE_PAUSE", parameters);
    // Quitting writes the pending events; reading them into a fresh object shows what the file
    // holds, apart from what the game has in memory.
    Application::quitting();
    PendingEvents saved;
    saved.ReadCachedEventsData();
    ASSERT_EQ(saved.All().size(), 2u);
    EXPECT_EQ(saved.All()[1]->givenParameters, parameters);
    EXPECT_EQ(saved.All()[1]->globalParameters, events.all.back().globalParameters);

    // Taken before the restart, which raises further events and so changes what back() returns.
    Guid guid = events.all.back().guid;
    RestartFrom(KeptFiles());
    std::map<std::string, ProtocolAnalytics::Param> arrived;
    Sent sent = AtBackEnd("AFTER_THE_PAUSE").at(0);
    for (auto& parameter : sent.event_params()) arrived[parameter.key()] = parameter;
    EXPECT_EQ(arrived["guid"].str_value(), guid.Text());
    // It must arrive as a long, though 5 would fit into an int; offline marks an event that was
    // delivered late.
    EXPECT_EQ(arrived["large"].long_value(), 5);
    EXPECT_EQ(arrived["offline"].int_value(), 1);

    // The pause's own event is answered before the quit.
    Application::paused();
    Frame::RunDriven(3);
    Application::quitting();
    // With nothing left to deliver there must be no file at all, or the next start would read old
    // events.
    EXPECT_FALSE(DataFolder::Exists(PendingEvents::file));
}

TEST_F(EventsTest, ADamagedPendingFileCostsOnlyWhatIsDamaged) {
    PendingEvents good;
    good.Add({.name = "GOOD"});
    good.SaveCachedAnalyticsData();
    // The file is one JSON object with an entry for GOOD. The cases below drop its opening brace
    // with substr(1) and put an entry of their own in front.
    std::string whole = *DataFolder::Read(PendingEvents::file);
    const std::tuple<std::string, size_t, const char*> cases[] = {
        {whole.substr(0, 40), 0, "is damaged"},
        {R"({"7": {},)" + whole.substr(1), 1, "obsolete key format"},
        {"{\"" + Guid::New().Text() + R"(": {"name": 3},)" + whole.substr(1), 1, "is damaged and left out"},
    };
    for (auto& [text, kept, line] : cases) {
        HeardLog log;
        DataFolder::Write(PendingEvents::file, text);
        PendingEvents read;
        read.ReadCachedEventsData();
        EXPECT_EQ(read.All().size(), kept) << text;
        EXPECT_THAT(log.lines, ElementsAre(HasSubstr(line)));
    }
}

TEST_F(EventsTest, EventsStillArriveAfterAProfileReset) {
    // The configuration is shared by all tests, so the former one is put back at the end.
    auto before = std::exchange(ApplicationSettings::configuration, Configuration::Development);
    Start({.isOnline = true});
    Settle();
    Player::ResetProfile();
    Pass(0.5f);
    Tell("AFTER_THE_RESET");
    // Exactly one: the reset must neither cut off the sending nor lead to a second copy.
    EXPECT_EQ(AtBackEnd("AFTER_THE_RESET").size(), 1u);
    ApplicationSettings::configuration = before;
}

// The parameter says whether the game starts online, so each test of this class runs once with the
// back end and once without.
class CountriesTest : public EventsTest, public testing::WithParamInterface<bool> {};

TEST_P(CountriesTest, ARestrictedEventNeedsTheFeedersCountry) {
    Start({.rows = R"({ "analyticsEvents": { "a": { "id": "a", "eventId": "HERE", "countryList": "CA,US" },
                                             "b": { "id": "b", "eventId": "ELSEWHERE", "countryList": "DE, US" } } })",
           .isOnline = GetParam()});
    Pass(0.2f);
    HeardEvents events;
    // ANYWHERE has no row and is told in both runs. Offline the country isn't known, and then a
    // restricted event is left out, not let through.
    for (const char* name : {"HERE", "ELSEWHERE", "ANYWHERE"}) Tell(name);
    if (GetParam())
        EXPECT_THAT(events.names(), ElementsAre("HERE", "ANYWHERE"));
    else
        EXPECT_THAT(events.names(), ElementsAre("ANYWHERE"));
}
INSTANTIATE_TEST_SUITE_P(OnlineOrNot, CountriesTest, testing::Bool());

TEST_F(EventsTest, MilestonesAreToldOnceAndOnlyInTheFirstDays) {
    Start();
    HeardEvents events;
    // 60 fights bring the first milestone and 126 the second; the repeated 126 must raise nothing.
    for (int fights : {60, 126, 126}) {
        Player::analytics().competitive_league_fights = fights;
        AnalyticsController::SendProgressionEventIfNecessary();
    }
    // Four days are 345,600 seconds and lie beyond the period, so a count of 251 no longer raises
    // an event.
    Skip(4 * 24 * 3600);
    Player::analytics().competitive_league_fights = 251;
    AnalyticsController::SendProgressionEventIfNecessary();
    EXPECT_THAT(events.names(), ElementsAre("D3PROGRESSION_TOP_50", "D3PROGRESSION_TOP_20"));
}
