/*
 * Plays through a new player's first minutes by way of the screens and compares three records of
 * the same events: what HeardEvents caught in the game, what the back end received and what the
 * journal noted for the other services. Both listeners are made after the start, so they hold only
 * what the played steps caused, while the back end's requests go back to the start.
 * PurchaseEventsTest does the same for one purchase in the shop.
 */
#include "game/configuration/Config.h"
#include "game/economy/rewards/RewardOpening.h"
#include "protocol_meta.pb.h"
#include "standins/Journal.h"
#include "tests/game/HeardEvents.h"
#include "tests/game/leagues/LeaguesTest.h"
#include "tests/game/store/StoreTest.h"

/// What the back end and the services get of a player's first minutes.
class CatalogueTest : public LeaguesTest {
protected:
    /// "value:i reason:t": none, bool, int, long, float, double, text.
    static std::string Shape(const ValueMap& parameters) {
        // The value's type number picks the letter, so the letters must follow the order of
        // Value::Type. An integer 5 and a text give "value:i reason:t"; the order of the
        // parameters is part of the shape.
        std::string shape;
        for (auto& [key, value] : parameters)
            shape += (shape.empty() ? "" : " ") + key + ":" + "nbilfdtg"[static_cast<int>(value.type())];
        return shape;
    }
    /// By their GUIDs, each where it came first.
    OrderedMap<ProtocolAnalytics::AnalyticsEvent> AtBackEnd() {
        OrderedMap<ProtocolAnalytics::AnalyticsEvent> found;
        for (auto& received : backEnd().requests("analytics_data"))
            for (auto& event : received.request->analytics_data().events())
                for (auto& parameter : event.event_params())
                    if (parameter.key() == "guid") found[parameter.str_value()] = event;
        return found;
    }
};

TEST_F(CatalogueTest, ABoxAnUpgradeASeriesAndALevelArriveWholeAndInOrder) {
    StartWith();
    Pass(1.6f);
    HeardEvents events;
    Journal::Reader journal;
    const std::string car = Player::progress().campaignSelectedCar;

    CurrencyManager::ChangeCurrencyValue(Currency::GachaRegularKey, 10, "test");
    Tap("GachaMenuVisual (regular_box)");
    ASSERT_TRUE(Until(
        [] {
            // Back is pressed whenever the opening offers one of these buttons, until it is over
            // or the limit of 30 is reached.
            if (CanTap("OkButton") || CanTap("SkipButton")) Back();
            return !RewardOpening::isRunning();
        },
        30));
    CarsManager::ApplyShard({car, 5}, "test");
    Tap(car + "Button/UpgradeButton");
    ASSERT_TRUE(UntilIn("UpgradeCar"));
    Tap("UpgradeButton");
    Pass(0.5f);
    Back();
    // One point short of the next level, so that the series won below is sure to bring the
    // level-up.
    SetReputation(Config::PlayerProgression()[1].experience - 1);
    EnterRoom();
    PlaySeries(true);
    Tap("Victory/NextButton");
    ASSERT_TRUE(UntilIn("CompetitiveLeaderboard"));  // the new place is shown over the road
    Tap("CrossButton");
    ASSERT_TRUE(Until([&] { return !events.Named("REPUTATION_LEVELUP_GAINED").empty(); }, 20));
    // Gives the last events time to reach the back end before its requests are read.
    Frame::RunDriven(3);

    const std::pair<const char*, const char*> catalogue[] = {
        {"BOX_BOX_OPENED", "type:t reason:t paid_reopen:i free_reopen:i keys:i ads_watched:n method:n"},
        {"SHARD_SHARD_GAINED", "value:i car:t rarity:t reason:t"},
        {"SHARD_SHARD_SPENT", "value:i car:t rarity:t level:i reason:t"},
        {"CAR_UPGRADE_MADE", "car:t level:i rarity:t tier:i reason:t"},
        {"CURRENCY_SOFT_SPENT", "value:i reason:t type:t"},
        {"REPUTATION_LEVELUP_GAINED", "level:i cars_used:i cars_upgraded:i reputation:i"},
    };
    for (auto& [name, shape] : catalogue) {
        ASSERT_FALSE(events.Named(name).empty()) << name;
        EXPECT_EQ(Shape(events.Named(name).back()), shape) << name;
    }
    EXPECT_EQ(events.Texts("GAME_LEVEL_COMPLETED").size(), 1u);

    auto arrived = AtBackEnd();
    // The back end also has the events of the start, so the comparison begins as many places
    // before the end as were heard here: with 40 arrived and 25 heard, at index 15.
    auto next = arrived.end() - static_cast<ptrdiff_t>(std::min(events.all.size(), arrived.size()));
    auto noted = journal.Of("product analytics", "LogEvent");
    for (auto& event : events.all) {
        auto& [guid, sent] = *next++;
        // One event that is missing or out of place shifts all that follow, so the test stops at
        // the first mismatch.
        ASSERT_EQ(guid, event.guid.Text()) << event.name;
        EXPECT_EQ(static_cast<size_t>(sent.event_params_size()), event.parameters().size()) << event.name;
        EXPECT_EQ(static_cast<size_t>(sent.global_params_size()), event.globalParameters.size())
            << event.name;
        // This event is for the attribution alone and must be noted 0 times at the product
        // analytics; each other one exactly once.
        bool isForAttribution = event.name == "TUTORIAL_STEP_COMPLETED";
        EXPECT_EQ(std::ranges::count(noted, event.parameters(), &Journal::Entry::properties),
                  !isForAttribution)
            << event.name;
    }
}

class PurchaseEventsTest : public StoreTest {};

TEST_F(PurchaseEventsTest, APurchaseReachesEachServiceAndCountsFromThenOn) {
    StartWith();
    Pass(1.6f);
    HeardEvents events;
    Journal::Reader journal;
    OpenShop();
    TapPlate("gems_1");
    Accept();
    ASSERT_TRUE(Until([&] { return !events.Named("SHOP_PURCHASE_ADDED").empty(); }));
    ValueMap told = events.Named("SHOP_PURCHASE_ADDED").at(0);
    // -1 stands for no purchase before this one. The parameters ahead of these, the price among
    // them, are left out of the comparison.
    EXPECT_THAT(HeardEvents::Text(told),
                testing::EndsWith("type=gems time_since_last_purchase=-1 reason=shop"));
    ValueMap globals = AnalyticsController::Instance().GetGlobalProperties();
    // It is the first purchase, so the sum spent equals its price; the global properties must
    // count it as soon as the event is out.
    EXPECT_EQ(globals["money_spent"], told["price"]);
    EXPECT_EQ(globals["purchases_number"], Value(1));
    EXPECT_TRUE(journal.Of("attribution", "TrackEvent").back().arguments.Has("revenue"));
    EXPECT_EQ(journal.Of("second analytics", "LogEvent").at(0).arguments["name"], Value("UNIQUE_FIRST_IAP"));
}
