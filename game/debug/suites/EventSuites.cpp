/*
 * Drives the running game through its buttons, scenes and rewards, then checks that the expected
 * analytics event came with the expected parameters. Each namespace holds a suite class and a
 * static Suite that names its set-up and lists its cases. Suites derived from BaseTest also post
 * the outcome of a case with a key, while those derived from TestSuite keep its empty Report.
 * Order within a case matters, since prices, levels and prizes are read when their line runs and
 * many of them change with the very step under test.
 */
#include "game/arena/modes/GameModeManager.h"
#include "game/configuration/Config.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/debug/suites/Steps.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/player/Player.h"

using namespace Steps;

// Handed to each suite below that lists cases.
static const Case::Marks events = {.categories = {"Events"}};

namespace Analytics::Events::Account {

class Test_ACCOUNT_LEVELUP_GAINED : public TestSuite {
public:
    Task<> SetUp() { return LoginAndForgetEvents(); }

    // The reward is applied here rather than in the set-up, so that the level-up falls after the
    // set-up has finished.
    Task<> ACCOUNT_LEVELUP_GAINED() {
        RewardsManager::ApplyReward("cheat_level5", "test");
        ScenesManager::OpenMainMenu(nullptr, nullptr, true);
        co_await Wait(3);
        // The level is read after the wait and not written as a number, so the case follows
        // whatever level the reward has led to.
        co_await Expect("ACCOUNT_LEVELUP_GAINED")
            .AddParam("level", TestModeDataController::GetPlayerLevel())
            .Check();
    }
};

// Every suite object has the same name; the namespace around it keeps them apart.
static const Suite suite("Analytics.Events.Account.Test_ACCOUNT_LEVELUP_GAINED",
                         &Test_ACCOUNT_LEVELUP_GAINED::SetUp,
                         {CASE(Test_ACCOUNT_LEVELUP_GAINED, ACCOUNT_LEVELUP_GAINED, .key = "MOXA2-T26")},
                         events);

}  // namespace Analytics::Events::Account

namespace Analytics::Events::Amplitude {

class Test_Amplitude : public TestSuite {
public:
    Task<> startUp() { return TransitionManager::LoginAndReset(); }
};

static const Suite suite("Analytics.Events.Amplitude.Test_Amplitude", &Test_Amplitude::startUp, {});

}  // namespace Analytics::Events::Amplitude

namespace Analytics::Events::CURRENCY {

class Test_CURRENCY : public BaseTest {
public:
    Task<> startUp() { return TransitionManager::LoginAndReset(); }

    Task<> CURRENCY_HARD_GAINED(std::string reason, std::string type) {
        return Expect("CURRENCY_HARD_GAINED")
            .AddParam("value", 0)
            .AddParam("reason", reason)
            .AddParam("reward_id", "")
            .AddParam("type", type)
            .Check();
    }
    Task<> CURRENCY_HARD_LACK() { return Expect("CURRENCY_HARD_LACK").AddParam("value", "").Check(); }
    // The strings are taken by value because a coroutine keeps its own copies of such parameters,
    // while a reference could outlive its string across the waits.
    Task<> CURRENCY_HARD_SPENT(std::string reason, std::string type) {
        // Comes before the fight, since the purchase after the defeat is to be paid in gems.
        CurrencyManager::ChangeCurrencyValue(Currency::Gems, 20, "test", "rewardId");
        co_await TransitionManager::PassTo("GameScene");
        co_await Tap("Lose");
        // The price is read after the defeat and before the tap, so it is the one in force when
        // the purchase is made. A reason other than "repair" or "backup" taps nothing and expects
        // 0.
        int value = 0;
        if (reason == "repair") {
            value = GameModeManager::GetRepairCost();
            co_await Tap("Repair/BigButtonShop");
        } else if (reason == "backup") {
            value = GameModeManager::GetBackupCallCost();
            co_await Tap("Replace/BigButtonShop");
        }
        co_await Expect("CURRENCY_HARD_SPENT")
            .AddParam("value", value)
            .AddParam("reason", reason)
            .AddParam("type", type)
            .Check();
    }
    // Modes and results are joined for the reason: "campaign" and "flawless" give
    // "campaign_flawless". The type isn't checked here, but each row still has to supply it.
    Task<> CURRENCY_SOFT_GAINED(std::string game_mode, std::string game_result, std::string type) {
        // Read before playing, so that nothing the fight changes in the player's progress can
        // shift the expected prize.
        auto [rewardId, value] = Prize(Currency::Gold);
        co_await TransitionManager::PlayPowerRoad(1);
        co_await Expect("CURRENCY_SOFT_GAINED")
            .AddParam("value", value)
            .AddParam("reason", game_mode + "_" + game_result)
            .AddParam("reward_id", rewardId)
            .Check();
    }
    Task<> CURRENCY_SOFT_LACK() {
        return Expect("CURRENCY_SOFT_LACK").AddParam("value", "").AddParam("reason", "").Check();
    }
    // Expects a fixed price of 250, unlike CAR_LEVEL_UPGRADE, which asks the UpgradeManager. A
    // change to the upgrade prices may therefore need a change here.
    Task<> CURRENCY_SOFT_SPENT() {
        RewardsManager::ApplyReward("cheat_upgrade", "test");
        co_await TransitionManager::PassTo("UpgradeCar");
        co_await Tap("UpgradeButton");
        co_await Expect("CURRENCY_SOFT_SPENT").AddParam("value", 250).AddParam("reason", "upgrade").Check();
    }
    // Works like CURRENCY_SOFT_GAINED, but takes the Xp of the same prize and checks the type as
    // well.
    Task<> CURRENCY_SPECIAL_GAINED(std::string game_mode, std::string game_result, std::string type) {
        auto [rewardId, value] = Prize(Currency::Xp);
        co_await TransitionManager::PlayPowerRoad(1);
        co_await Expect("CURRENCY_SPECIAL_GAINED")
            .AddParam("type", type)
            .AddParam("value", value)
            .AddParam("reason", game_mode + "_" + game_result)
            .AddParam("reward_id", rewardId)
            .Check();
    }

private:
    /// Of a win in the chosen room.
    static std::pair<std::string, int> Prize(Currency currency) {
        // The room's id serves as its place in the list, so the list's order must agree with the
        // ids. An id beyond the end makes at() throw; a negative one does too, as the cast turns
        // it into a huge number.
        std::string id =
            Config::competitiveRooms().at(static_cast<size_t>(Player::progress().selectedRoomId)).winReward;
        return {id, RewardsManager::GetReward(id).value().GetCurrency(currency)};
    }
};

// A row fills the method's parameters in their order: {"repair", "free"} means reason "repair" and
// type "free". A new parameter therefore needs a new value in each row of that case.
static const Suite suite("Analytics.Events.CURRENCY.Test_CURRENCY", &Test_CURRENCY::startUp,
                         {CASE(Test_CURRENCY, CURRENCY_HARD_GAINED, .key = "MOXA2-T5",
                               .rows = {{"safe_point_reward", "free"}, {"player_levelup", "free"}}),
                          CASE(Test_CURRENCY, CURRENCY_HARD_LACK, .ignore = "Not present in game"),
                          CASE(Test_CURRENCY, CURRENCY_HARD_SPENT, .key = "MOXA2-T9",
                               .rows = {{"repair", "free"}, {"backup", "free"}}),
                          CASE(Test_CURRENCY, CURRENCY_SOFT_GAINED, .key = "MOXA2-T16", .ignore = "disabled",
                               .rows = {{"campaign", "flawless", "free"}}),
                          CASE(Test_CURRENCY, CURRENCY_SOFT_LACK, .ignore = "Not present in game"),
                          CASE(Test_CURRENCY, CURRENCY_SOFT_SPENT, .key = "MOXA2-T19"),
                          CASE(Test_CURRENCY, CURRENCY_SPECIAL_GAINED, .key = "MOXA2-T23",
                               .ignore = "disabled", .rows = {{"campaign", "flawless", "Xp"}})},
                         events);

}  // namespace Analytics::Events::CURRENCY

namespace Analytics::Events::Car {

class Test_CAR : public TestSuite {
public:
    Task<> SetUp() { return LoginAndForgetEvents(); }

    // Pays for one upgrade of the first unlocked car and compares the event with the price asked
    // beforehand. At least one car must be unlocked, or at(0) throws.
    Task<> CAR_LEVEL_UPGRADE() {
        RewardsManager::ApplyReward("cheat", "test");
        std::string car = TestModeDataController::GetPlayerUnlockedCarIds().at(0);
        // The shards are set before the upgrade is tried, so the case doesn't depend on what the
        // profile had collected.
        TestModeDataController::SetCardShards(car, 25);
        co_await Wait(5);
        // Asks for the price of the next level: a car at level 2 needs the cost for 3. After the
        // upgrade the same line would give the price of the level after that.
        int cost = UpgradeManager::GetCarUpgradeCost(TestModeDataController::GetCarLevel(car) + 1).second;
        // The car's id is part of the button's name, so "Tank_I" leads to
        // "Tank_IButton/UpgradeButton". This tap opens the car's screen; the one on that screen
        // makes the upgrade.
        co_await Tap(car + "Button/UpgradeButton");
        co_await AwaitScene("UpgradeCar");
        co_await Tap("UpgradeButton");
        co_await Expect("CAR_UPGRADE_MADE")
            .AddParam("car", PlayerManager::GetCarAnalyticsId(car))
            .AddParam("value", cost)
            .Check();
        // Leaves the upgrade screen, but only after a check that went through, as a failure that
        // throws ends the case above.
        co_await Tap("BackButton");
    }
};

static const Suite suite("Analytics.Events.Car.Test_CAR", &Test_CAR::SetUp,
                         {CASE(Test_CAR, CAR_LEVEL_UPGRADE, .key = "MOXA2-T27", .timeout = 600'000,
                               .categories = {"Smoke"})},
                         events);

}  // namespace Analytics::Events::Car

namespace Analytics::Events::Game {

class Test_GAME_LEVEL_COMPLETED : public BaseTest {
public:
    Task<> SetUp() { return LoginAndForgetEvents(); }

    // Enters a fight by way of the mode's screen, notes what the event should say, ends the fight
    // as the result demands and only then checks. Both strings are compared exactly, so "campaign"
    // would open neither screen.
    Task<> Params(std::string game_mode, std::string result) {
        if (game_mode == "Campaign") co_await TransitionManager::PassTo("PowerRoad");
        if (game_mode == "League") co_await TransitionManager::PassTo("PowerLeaguesScreen");
        co_await TapEach({"FightButton", "TapToFight"});
        // Built while the fight is still on, because the cars, the opponent and the layout belong
        // to this fight and may be different once it is over. Only a lost fight expects a reason
        // of death, "debug", since the Lose button of the debug tools ends it.
        AnalyticEventBuilder& expected =
            Expect("GAME_LEVEL_COMPLETED")
                .AddParam("result", result)
                .AddParam("car", PlayerManager::GetCarAnalyticsId(PlayerManager::GetPlayerCarID()))
                .AddParam("car_level", PlayerManager::GetPlayerCarLevel())
                .AddParam("opponent_car", PlayerManager::GetCarAnalyticsId(PlayerManager::GetBotCarID()))
                .AddParam("opponent_car_level", PlayerManager::GetOppenentCarLevel())
                .AddParam("layout", PlayerManager::GetLayoutID())
                .AddParam("reason_of_death", result == "lost" ? "debug" : "")
                .AddParam("game_mode", game_mode);
        // At most one of these applies. "quit" has no button of its own and leaves the fight by
        // passing to another screen.
        if (result == "win") co_await Tap("Win");
        if (result == "lost") co_await Tap("Lose");
        if (result == "quit") co_await TransitionManager::PassTo("PowerRoad");
        co_await expected.Check();
    }
};

static const Suite suite("Analytics.Events.Game.Test_GAME_LEVEL_COMPLETED", &Test_GAME_LEVEL_COMPLETED::SetUp,
                         {CASE(Test_GAME_LEVEL_COMPLETED, Params, .key = "MOXA2-T28", .order = 1,
                               .description = "Check all parameters of result",
                               .rows = {{"Campaign", "win"}, {"Campaign", "lost"}, {"League", "win"}})},
                         events);

}  // namespace Analytics::Events::Game

namespace Analytics::Events::Launch {

class Test_LAUNCH_SESSION_STARTED : public BaseTest {
public:
    Task<> SetUp() { return TransitionManager::LoginAndReset(); }

    // Triggers nothing itself, so the event has to come from the start of the game or from the
    // set-up.
    Task<> param_push() { return Expect("LAUNCH_SESSION_STARTED").AddParam("push", "").Check(); }
};

static const Suite suite("Analytics.Events.Launch.Test_LAUNCH_SESSION_STARTED",
                         &Test_LAUNCH_SESSION_STARTED::SetUp,
                         {CASE(Test_LAUNCH_SESSION_STARTED, param_push, .categories = {"Smoke"},
                               .ignore = "Unstable Test")},
                         events);

}  // namespace Analytics::Events::Launch

namespace Analytics::Events::Leaderboard {

class Test_LEADERBOARD_SCREEN : public BaseTest {
public:
    Task<> SetUp() { return TransitionManager::LoginAndReset(); }

    Task<> LEADERBOARD_SCREEN_PRESSED() {
        co_await TransitionManager::PassTo("LeagueLeaderboard(Clone)");
        co_await Expect("LEADERBOARD_SCREEN_PRESSED").Check();
    }
    // Runs the other case first to open the screen, so a failure there fails this one too. The
    // screen is closed only after the check.
    Task<> LEADERBOARD_SCREEN_SHOWN() {
        co_await LEADERBOARD_SCREEN_PRESSED();
        co_await Expect("LEADERBOARD_SCREEN_SHOWN").Check();
        co_await Tap("CrossButton");
    }
};

static const Suite suite("Analytics.Events.Leaderboard.Test_LEADERBOARD_SCREEN",
                         &Test_LEADERBOARD_SCREEN::SetUp,
                         {CASE(Test_LEADERBOARD_SCREEN, LEADERBOARD_SCREEN_PRESSED, .key = "MOXA2-T29"),
                          CASE(Test_LEADERBOARD_SCREEN, LEADERBOARD_SCREEN_SHOWN, .key = "MOXA2-T30")},
                         events);

}  // namespace Analytics::Events::Leaderboard

namespace Analytics::Events::PowerRoad {

class Test_POWER_ROAD : public BaseTest {
public:
    Task<> SetUp() { return LoginAndForgetEvents(); }

    Task<> POWER_ROAD_ENTERED() {
        co_await AwaitScene("MainScene");
        co_await TransitionManager::PassTo("GameScene");
        // The parameters are read here, after the fight's scene has been reached, so the attempt
        // is the count as it stands once the road has been entered.
        co_await WithCar(OnRoad("POWER_ROAD_ENTERED")).Check();
    }
    // Loses a fight and clicks through the result screen to leave the road. The defeat's
    // background is awaited first, because the buttons tapped next belong to that screen.
    Task<> POWER_ROAD_LEFT() {
        co_await TransitionManager::PassTo("GameScene");
        co_await Tap("Lose");
        co_await Session::waitUntilElementExist("PowerResultScreen/BackgroundDefeat");
        co_await TapEach({"PowerResultScreen/Continue/NextButton", "PowerResultScreen/Defeat/NextButton"});
        // Put together after the defeat, so the number of completed fights is the one that holds
        // when the road is left.
        co_await WithCar(OnRoad("POWER_ROAD_LEFT")
                             .AddParam("reason", "fail")
                             .AddParam("result", 0)
                             .AddParam("fights_completed", Player::analytics().current_power_road_fights))
            .Check();
    }

private:
    // Adds what both events of the road share. The builder comes from Expect by reference and is
    // no local of this method, so callers can go on adding to it after the return.
    static AnalyticEventBuilder& OnRoad(const char* event) {
        return Expect(event)
            .AddParam("road_id", PlayerManager::GetPowerRoad_ID())
            .AddParam("attempt", Player::analytics().campaign_attempts);
    }
    // CarsManager's level is raised by one for the event: a stored 0 is expected as 1. Leaving out
    // the addition would make both cases of the road compare with the level below.
    static AnalyticEventBuilder& WithCar(AnalyticEventBuilder& expected) {
        std::string car = PlayerManager::GetPlayerCarID();
        return expected.AddParam("car", PlayerManager::GetCarAnalyticsId(car))
            .AddParam("car_level", CarsManager::GetCarLevel(car) + 1);
    }
};

static const Suite suite("Analytics.Events.PowerRoad.Test_POWER_ROAD", &Test_POWER_ROAD::SetUp,
                         {CASE(Test_POWER_ROAD, POWER_ROAD_ENTERED, .key = "MOXA2-T31"),
                          CASE(Test_POWER_ROAD, POWER_ROAD_LEFT, .key = "MOXA2-T32")},
                         events);

}  // namespace Analytics::Events::PowerRoad

namespace Analytics::Events::RateMe {

class Test_RATEME_FEEDBACK_POPUP : public BaseTest {
public:
    std::vector<std::string> carIds = Config::Settings()->presetCarIds;

    Task<> StartUp() { return TransitionManager::LoginAndReset(); }

    Task<> RATEME_POPUP_SHOWN() {
        co_await TapEach({"DebugButton", "DebugMenu/RateMeButton"});
        co_await Expect("RATEME_POPUP_SHOWN").Check();
    }
    // Opens the popup by running the case above, whose check also makes sure that it was shown
    // before its button is tapped.
    Task<> RATEME_POPUP_PRESSED() {
        co_await RATEME_POPUP_SHOWN();
        co_await Tap("RateMePopup/Popup/RateMeButton");
        co_await Expect("RATEME_POPUP_PRESSED").Check();
    }
    Task<> FEEDBACK_POPUP_SHOWN() {
        co_await TapEach({"DebugButton", "DebugMenu/FeedbackButton"});
        co_await Expect("FEEDBACK_POPUP_SHOWN").Check();
    }
    // Builds on FEEDBACK_POPUP_SHOWN in the same way, so a change to that case's steps also
    // changes this one.
    Task<> FEEDBACK_POPUP_PRESSED() {
        co_await FEEDBACK_POPUP_SHOWN();
        co_await Tap("FeedbackPopup/Popup/FeedbackButton");
        co_await Expect("FEEDBACK_POPUP_PRESSED").Check();
    }
};

// The order puts each popup's "shown" case ahead of the "pressed" case that repeats its steps.
static const Suite suite(
    "Analytics.Events.RateMe.Test_RATEME_FEEDBACK_POPUP", &Test_RATEME_FEEDBACK_POPUP::StartUp,
    {CASE(Test_RATEME_FEEDBACK_POPUP, RATEME_POPUP_SHOWN, .key = "MOXA2-T33", .order = 1),
     CASE(Test_RATEME_FEEDBACK_POPUP, RATEME_POPUP_PRESSED, .key = "MOXA2-T34", .order = 2),
     CASE(Test_RATEME_FEEDBACK_POPUP, FEEDBACK_POPUP_SHOWN, .key = "MOXA2-T35", .order = 3),
     CASE(Test_RATEME_FEEDBACK_POPUP, FEEDBACK_POPUP_PRESSED, .key = "MOXA2-T36", .order = 4)},
    events);

}  // namespace Analytics::Events::RateMe

namespace Analytics::Events::Tutorial {

class Test_TUTORIAL_STEP_COMPLETED : public BaseTest {
public:
    /// Unlike the usual one it leaves the lessons to be learnt.
    Task<> SetUp() {
        Session::Log("Reseting profile");
        // Whatever is open goes first, then the profile, and the initial scene is loaded last so
        // that it starts with the new profile. The other way round it would still run on the old
        // one.
        co_await TransitionManager::CloseEverything();
        Player::ResetProfile();
        co_await Session::LoadScene("InitialScene");
        co_await Wait(2);
        // The name has to stand in the field before the button below confirms it and the main menu
        // can be awaited.
        Session::enterValueInField("InputField", "NickName");
        co_await Tap("BigButtonPink");
        co_await TransitionManager::AwaitMainMenu();
    }

    Task<> param_stage_BasicMovementTutorial() {
        // Forgets what the set-up has sent, so that the step found by the check comes from this
        // lesson.
        AnalyticObserver::ClearAnalyticsEventSents();
        return CloseFirstLesson();
    }
    Task<> param_stage_WeaponChargeTutorial() {
        // Chosen before the road is opened, so that the fight starts with this car instead of the
        // profile's own choice.
        Player::progress().campaignSelectedCar = "Tank_I";
        return CloseFirstLesson();
    }

private:
    // Shared by both cases, which therefore expect step 1 alike and differ only in what they
    // prepare. The scene is awaited before the tap because the area to close appears in the fight.
    static Task<> CloseFirstLesson() {
        co_await TransitionManager::PassTo("PowerRoad");
        co_await Tap("FightButton");
        co_await AwaitScene("GameScene");
        co_await Tap("Close Area(Clone)");
        co_await Expect("TUTORIAL_STEP_COMPLETED").AddParam("step", 1).Check();
    }
};

// Both cases carry the same key, so their outcomes are posted to the same entry at the service.
static const Suite suite("Analytics.Events.Tutorial.Test_TUTORIAL_STEP_COMPLETED",
                         &Test_TUTORIAL_STEP_COMPLETED::SetUp,
                         {CASE(Test_TUTORIAL_STEP_COMPLETED, param_stage_BasicMovementTutorial,
                               .key = "MOXA2-T37"),
                          CASE(Test_TUTORIAL_STEP_COMPLETED, param_stage_WeaponChargeTutorial,
                               .key = "MOXA2-T37", .timeout = 50'000)},
                         events);

}  // namespace Analytics::Events::Tutorial
