/*
 * Runs short checks of the main paths: arenas, fights, menus, the store and some analytics events.
 * Each class is one suite whose set-up logs in anew before every case. The cases then steer the
 * game by element names or open scenes directly, and read the result from the scene or the
 * recorded events. The order numbers fix the sequence within a suite, and some cases are bound to
 * one version of the game.
 */
#include "engine/base/Numbers.h"
#include "engine/ui/Label.h"
#include "game/arena/CustomArena.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/debug/suites/Steps.h"
#include "game/economy/rewards/RewardsManager.h"

using namespace Steps;

namespace Smoke {

// Cases marked with this are skipped, with the reason from BeforeTest, when the game runs as
// another version. --unskip runs them all the same.
static constexpr SupportedVersion versionA{Versions::VersionA};

class Test_ArenaLoad : public BaseTest {
public:
    Task<> _00_startUp() { return TransitionManager::LoginAndReset(); }

    Task<> Check_All_Arenas_From_Config() {
        for (const std::string& id : TestModeDataController::GetArenas()) {
            // Logged before loading, so that the log names the arena in hand if the load never
            // ends.
            Session::Log("Loading " + id + " arena");
            co_await TransitionManager::LoadArena(id);
            co_await AwaitScene("GameScene");
            // The arena's object is looked up by its config id, so the two names must agree. The
            // pointer is tested first because the fields can't be read through null.
            auto* arena = Session::getElement(id).Get<CustomArena>();
            Assert::True(arena && arena->_deathwallLeft && arena->_deathwallRight && arena->_wallLeft &&
                         arena->_wallRight && arena->_spawnPlayer1Point1 && arena->_spawnPlayer1Point2 &&
                         arena->_spawnPlayer2Point1 && arena->_spawnPlayer2Point2);
            co_await Tap("TapToFight");
            co_await Wait(3);
            Assert::True(Session::elementExist(id), "Arena " + id + " not found on scene");
            // Leaves the fight before the loop loads the next arena.
            co_await TapEach({"MenuButton", "Button"});
        }
    }
};

// One case goes through every arena, hence 1'000'000 ms, or 1000 seconds, instead of the usual
// 300. The suite has no category, so the word "Smoke" does not choose it. "all", its own name or
// the case's name does.
static const Suite arenas("Smoke.Test_ArenaLoad", &Test_ArenaLoad::_00_startUp,
                          {CASE(Test_ArenaLoad, Check_All_Arenas_From_Config, .key = "MOXA2-T6",
                                .timeout = 1'000'000)});

class Test_GamePlay : public BaseTest {
public:
    Task<> startUp() { return TransitionManager::LoginAndReset(); }

    Task<> Check_GAME_LEVEL_COMPLETED() {
        co_await Tap("PlayButton");
        co_await AwaitScene("PowerRoad");
        co_await TapEach({"FightButton", "TapToFight", "Win"});
        co_await Expect("GAME_LEVEL_COMPLETED").Check();
    }
    Task<> Check_PlayerControlls() {
        ScenesManager::OpenGame();
        co_await Tap("TapToFight");
        co_await Wait(3);
        // Measured after three seconds of fight and directly before the jump, so that a height
        // from the start does not serve as the base.
        float before = height();
        Session::pressElement("JumpButton");
        co_await Wait(0.5);
        Session::Log(Format("{0} {1}", height(), before));
        constexpr float swaying = 0.5f;  // a machine that only stands or is hit rises by less
        // A car at height 1.0 must be above 1.5 half a second after the press. Changing that wait
        // changes which part of the jump is measured.
        Assert::True(before + swaying < height(), "Player's jump not working.");
    }

private:
    // Reads the first child of the car's object, not the object itself, so the car must have at
    // least one child. The lookup is repeated on each call.
    static float height() {
        return Session::getElement(TestModeDataController::GetCurrentSelectedCar())
            .children()[0]
            ->position()
            .y;
    }
};

// Only the relation of the order numbers counts, so the gap between 2 and 6 is harmless.
static const Suite gamePlay("Smoke.Test_GamePlay", &Test_GamePlay::startUp,
                            {CASE(Test_GamePlay, Check_GAME_LEVEL_COMPLETED, .key = "MOXA2-T2", .order = 2,
                                  .version = versionA),
                             CASE(Test_GamePlay, Check_PlayerControlls, .key = "MOXA2-T4", .order = 6)},
                            {.categories = {"Smoke"}});

class Test_Interface : public BaseTest {
public:
    Task<> Clear() { return TransitionManager::LoginAndReset(); }

    Task<> Check_Leaderboards() {
        co_await AwaitScene("MainScene");
        co_await Tap("ButtonLeaderboard");
        co_await CaseWait::Frame();
        co_await Expect("LEADERBOARD_SCREEN_PRESSED").Check();
        co_await Expect("LEADERBOARD_SCREEN_SHOWN").Check();
        co_await Tap("CrossButton");
    }
    Task<> Check_Settings() {
        co_await AwaitScene("MainScene");
        co_await Tap("ButtonSettings");
        co_await Session::waitUntilElementExist("SettingsPopup");
    }
    Task<> Check_Store() {
        co_await Tap("SmallButtonShop");
        co_await CaseWait::Frame();
        co_await Wait(5);
        auto slots = Session::getElement("ContentScroll").children();
        Session::Log(Format("Store has {0} slots", static_cast<int>(slots.size())));
        // Leaves out the last child. Adding on the left also keeps an empty list out of the loop,
        // where size() - 1 would wrap around to a huge number.
        for (size_t i = 0; i + 1 < slots.size(); ++i) {
            Object* price = slots[i]->Child("Buttons/FreePriceButton/FreePrice/PriceShadow/Price");
            if (!price || !price->Get<Label>()) throw std::runtime_error(slots[i]->name() + " has no price");
            const std::string& text = price->Get<Label>()->text();
            // Compares whole texts, so "0.00 usd" fails while "0.99 usd" passes. A zero price in
            // another currency or format is not recognised.
            for (const char* none : {"", "0", "0.00", "0.00 usd"})
                Assert::True(text != none, "Price is empty");
            Session::Log("Price is: " + text);
        }
    }
};

static const Suite screens(
    "Smoke.Test_Interface", &Test_Interface::Clear,
    {CASE(Test_Interface, Check_Leaderboards, .key = "MOXA2-T43", .order = 1, .version = versionA),
     CASE(Test_Interface, Check_Settings, .key = "MOXA2-T3", .order = 2),
     CASE(Test_Interface, Check_Store, .key = "MOXA2-T38", .order = 3, .ignore = "wip")},
    {.categories = {"Smoke"}});

class Test_Logic : public BaseTest {
public:
    Task<> startUp() { return TransitionManager::LoginAndReset(); }

    // Its first letter is Cyrillic, and reports know it so.
    Task<> Сheck_CAR_NEW_UNLOCKED() {
        for (int i = 0; i < 2; ++i) RewardsManager::ApplyReward("damage_V_shards", "test");
        ScenesManager::OpenMainMenu(nullptr, nullptr, true);
        co_await Expect("CAR_NEW_UNLOCKED").Check();
        co_await Wait(3);
    }
    // The same PlayButton leads to different screens, depending on the mode button tapped before
    // it: first to PowerRoad, then to PowerLeaguesScreen.
    Task<> Check_Switch_GameMode() {
        co_await Tap("PowerRoadtButton");
        co_await Wait(2);
        co_await Tap("PlayButton");
        co_await AwaitScene("PowerRoad");
        co_await Tap("BackButton");
        co_await AwaitScene("MainScene");
        co_await TapEach({"PowerRoadtButton", "LeagueButton", "PlayButton"});
        co_await AwaitScene("PowerLeaguesScreen");
        co_await Wait(2);
        co_await Tap("BackButton");
    }
    // Plays 20 fights and asserts nothing itself, so it fails through a logged error or an
    // exception. Its 600 seconds leave at most 30 for each fight, with the login and the
    // three-second pauses included.
    Task<> CheckGamePlay() {
        for (int fight = 0; fight < 20; ++fight) {
            ScenesManager::OpenGame();
            co_await Tap("TapToFight");
            // A fight ends when either value is down to 0. The health is read again only every two
            // seconds, so the loop may run on a little after the end.
            while (CheckHealthPlayer1() > 0 && CheckHealthPlayer2() > 0) {
                co_await Wait(2);
                Session::pressElement("ButtonSkill1");
                Session::pressElement("JumpButton");
                Session::Log(std::to_string(CheckHealthPlayer1()));
            }
            ScenesManager::OpenMainMenu(nullptr, nullptr, true);
            co_await Wait(3);
        }
    }

    static int CheckHealthPlayer1() { return NumberAt("Healthbar1/Value"); }
    static int CheckHealthPlayer2() { return NumberAt("Healthbar2/Value"); }

private:
    static int NumberAt(const std::string& name) {
        // Text that is no number counts as 0, which ends the fight loop instead of keeping it
        // going.
        return ParseNumber<int>(Session::getElementValue(name)).value_or(0);
    }
};

static const Suite logic("Smoke.Test_Logic", &Test_Logic::startUp,
                         {CASE(Test_Logic, Сheck_CAR_NEW_UNLOCKED, .key = "MOXA2-T1", .order = 1,
                               .timeout = 600'000, .version = versionA),
                          CASE(Test_Logic, Check_Switch_GameMode, .key = "MOXA2-T44", .order = 2,
                               .timeout = 600'000, .version = versionA),
                          CASE(Test_Logic, CheckGamePlay, .order = 3, .timeout = 600'000)},
                         {.categories = {"Smoke"}});

}  // namespace Smoke
