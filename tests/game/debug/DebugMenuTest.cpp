/*
 * Plays through the developer menu, the panel inside a fight and the small tool scenes as a tester
 * would, by tapping, choosing and waiting. The fixture switches the game to the development
 * configuration before StartWith launches it, and back to production afterwards. Most tests then
 * change something through the menu and check its effect in the wallet, the arena, the clock or
 * the stored player. Look is called at chosen moments, after a short pause that lets the screen
 * settle.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/audio/AudioMixer.h"
#include "engine/files/PreferenceStore.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Slider.h"
#include "game/arena/CustomArena.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/cars/body/Car.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/Config.h"
#include "tests/HeardLog.h"
#include "tests/game/leagues/LeaguesTest.h"

namespace {

class DebugMenuTest : public LeaguesTest {
protected:
    DebugMenuTest() { ApplicationSettings::PlayAs(Configuration::Development); }
    // The configuration is shared by the whole program, so it has to be put back for the tests
    // that follow.
    ~DebugMenuTest() override { ApplicationSettings::PlayAs(Configuration::Production); }

    // The object must exist and carry a T, because both lookups are dereferenced without a check.
    // Wait for the screen before calling this.
    template <class T>
    static T& Part(std::string_view name) {
        return *FindObject(name)->Get<T>();
    }
    /// Rows far down a list would have to be scrolled to.
    static void Choose(std::string_view dropdown, std::string_view option) {
        auto& options = Part<Dropdown>(dropdown).options();
        auto found = std::ranges::find(options, option);
        // A failed ASSERT leaves only this function. The calling test carries on with the failure
        // recorded and the dropdown unchanged.
        ASSERT_NE(found, options.end()) << option;
        Part<Dropdown>(dropdown).index(static_cast<int>(found - options.begin()));
    }
    // Choosing an environment starts the game anew. Which dialogs then appear depends on whether
    // that environment already has a player, so each frame taps whatever is there until the menu
    // button can be reached and an account is known.
    static void SwitchTo(std::string_view environment) {
        HeardLog log;  // the default values complain of being loaded
        Choose("DebugMenu/Environment", environment);
        ASSERT_TRUE(UntilGone("DebugMenu"));
        ASSERT_TRUE(Until(
            [] {
                for (const char* name : {"AcceptButton", "LoginButton", "NoAdsPopup/Panel/Close"})
                    if (CanTap(name)) Tap(name);
                return CanTap("DebugButton") && !Player::passport().uuid.empty();
            },
            20));
    }
    static void OpenPanel() {
        Pass(1.5f);
        // The area that waits for a tap is there only at some moments, and it has to go before the
        // menu button can be tapped.
        if (CanTap("Close Area(Clone)")) Tap("Close Area(Clone)");
        Tap("MenuButton");
        ASSERT_TRUE(UntilThere("DebugScreen"));
    }
    static GameMode Mode() { return GameModeManager::Instance()->GameMode(); }
};

TEST_F(DebugMenuTest, PlayersSeeNoneOfIt) {
    // Overrides what the fixture has set, and must come before StartWith so that the game is
    // launched as players get it.
    ApplicationSettings::PlayAs(Configuration::Production);
    StartWith();
    EXPECT_FALSE(IsThere("DebugButton"));
    EnterRoom();
    Frame::RunDriven(1);
    EXPECT_FALSE(IsThere("Developer"));
}

TEST_F(DebugMenuTest, GrantsSlowsAndFades) {
    StartWith();
    Tap("DebugButton");
    Pass(0.5f);
    Look("debug-menu");
    // The count has to be set before the reward is chosen, because choosing grants it at once. One
    // room_2_fee gives 7 gold, so three of them turn the initial 500 into 521.
    Part<Slider>("RewardCount").value(3);
    Choose("DebugMenu/Rewards", "room_2_fee");
    EXPECT_EQ(Owned(Currency::Gold), 521);
    Part<Slider>("TimeScale").value(0.5f);
    EXPECT_EQ(Text("TimeScaleTitle"), "Timescale: 50.00 %");
    Tap("TimeScaleReset");
    EXPECT_EQ(Clock::timeScale(), 1);
    Part<Slider>("DebugMenu/Hud").value(0.5f);
    Tap("DebugMenu/Rewards");
    Pass(0.5f);
    Look("debug-list");
    // Closes just the opened list; the menu below stays and is used again for the feedback button.
    Back();
    Pass(0.3f);
    Tap("DebugMenu/FeedbackButton");
    Pass(0.6f);
    Look("debug-feedback");
    Back();
    ASSERT_TRUE(UntilGone("FeedbackPopup"));
    Pass(0.5f);
    Back();
    ASSERT_TRUE(UntilGone("DebugMenu"));
    EnterRoom();
    Pass(2);
    Look("debug-fight");
    // The fade was set in the main menu and must still hold for the bars of a fight opened later.
    EXPECT_EQ(Part<CanvasGroup>("Safe/Bars").alpha(), 0.5f);
}

// The first car lacks 100 points to its maximum and the reward brings 500. So 100 fill it up and
// the other 400 go to the next car.
TEST_F(DebugMenuTest, ReputationFillsOneMachineAfterTheOther) {
    StartWith(R"({ "rewards": { "room_2_fee": { "xpMin": 500 } } })");
    auto cars = Player::progress().playerUnlockedCars;
    CarsManager::AddReputation(cars[0], CarsManager::GetMaxReputationPoints() - 100, true);
    Tap("DebugButton");
    Pass(0.3f);
    Choose("DebugMenu/Rewards", "room_2_fee");
    EXPECT_TRUE(CarsManager::IsMaxReputation(cars[0]));
    EXPECT_EQ(CarsManager::GetCarReputation(cars[1]), 400);
}

// The first three groups of the id are printed with their bytes reversed, so 00 01 02 03 becomes
// 03020100, 04 05 becomes 0504 and 06 07 becomes 0706. The last eight bytes keep their order. The
// short name goes into the address in lower case.
TEST_F(DebugMenuTest, TheAdminPageNamesThePlayerAsTheBalancerDoes) {
    StartWith();
    Player::passport().uuid = "AAECAwQFBgcICQoLDA0ODw==";  // the bytes 0 to 15
    Tap("DebugButton");
    ApplicationSettings::balancerInfo.host = "admin.example";
    ApplicationSettings::balancerInfo.shortname = "QA";
    Tap("ShowAdminPanel");
    ApplicationSettings::SetServer(ApplicationSettings::server);
    ASSERT_TRUE(UntilThere("PagePopup"));
    EXPECT_THAT(
        Text("PagePopup/Panel/Window"),
        testing::HasSubstr("http://admin.example/qa/player/?uuid=03020100-0504-0706-0809-0a0b0c0d0e0f"));
}

TEST_F(DebugMenuTest, AChosenLanguageOutlastsARestart) {
    StartWith();
    std::string english = Text("PlayButton");
    Tap("DebugButton");
    Tap("DebugMenu/Language");
    Tap("de-DE");
    Restart();
    // Compares with the text seen before the change, so the test does not depend on the wording of
    // the translation.
    EXPECT_NE(Text("PlayButton"), english);
}

TEST_F(DebugMenuTest, EachEnvironmentKeepsItsOwnPlayer) {
    StartWith();
    // The name is copied before the switch, since the current server will be another one by the
    // time it is needed to return.
    std::string home(EnumName(ApplicationSettings::server)), account = Player::passport().uuid;
    auto musicVolume = [] { return Load<AudioMixer>("AudioMixer")->GetFloat("MusicVolume"); };
    Tap("ButtonSettings");
    Tap("SettingsPopup/Panel/Music/Toggle");
    EXPECT_EQ(musicVolume(), -80);
    Back();
    ASSERT_TRUE(UntilGone("SettingsPopup"));
    Tap("DebugButton");
    Pass(0.3f);
    Choose("DebugMenu/Rewards", "room_2_fee");
    SwitchTo("QA");
    EXPECT_NE(Player::passport().uuid, account);
    // The other environment starts with a new player: the initial 500 gold without the 7 just
    // granted, and music at its normal level although it was muted at home.
    EXPECT_EQ(Owned(Currency::Gold), 500);
    EXPECT_EQ(musicVolume(), 0);
    Tap("DebugButton");
    Pass(0.3f);
    SwitchTo(home);
    EXPECT_EQ(Player::passport().uuid, account);
    EXPECT_EQ(Owned(Currency::Gold), 507);
    // Coming back must restore account, wallet and sound settings together.
    EXPECT_EQ(musicVolume(), -80);
}

TEST_F(DebugMenuTest, ThePanelPausesAndStartsTheChosenFight) {
    StartWith();
    EnterRoom();
    Pass(1);
    arena().SetDWTime(12.7f);
    OpenPanel();
    Pass(0.5f);
    Look("debug-panel");
    EXPECT_TRUE(arena().isPaused());
    // The remaining 12.7 seconds are cut to whole ones, not rounded.
    EXPECT_EQ(Text("DebugScreen/Walls"), "12 s");
    Choose("DebugScreen/Arena", "pit");
    Choose("DebugScreen/Walls", "disable");
    Part<Dropdown>("Right1/Preset").index(2);
    Choose("Right1/Level", "7");
    Choose("Right1/Driver", "Off");
    Tap("DebugScreen/Apply");
    Pass(2);
    EXPECT_FALSE(arena().isPaused());
    EXPECT_EQ(arena().Arena()->object().name(), "pit");
    EXPECT_EQ(arena().GetDWTime(), -1);
    // Entry 2 of the list is preset 1, because the list has one entry ahead of the presets.
    EXPECT_EQ(arena().GetCar(1)->_carId(), ::Config::Settings()->presetCarIds[1]);
    // The panel counts levels from one and the car from zero, so 7 becomes 6.
    EXPECT_EQ(arena().GetCar(1)->level(), 6);
    // The same fighter on the right is car 1 but control type 2; the two calls count differently.
    EXPECT_EQ(arena().GetControlType(2), ArenaController::ControlType::Off);

    OpenPanel();
    HeardLog log;
    // With the first entry, which is no preset, applying ends in the main scene and leaves lines
    // in the log.
    Part<Dropdown>("Left1/Preset").index(0);
    Tap("DebugScreen/Apply");
    EXPECT_TRUE(UntilIn("MainScene"));
    EXPECT_FALSE(log.lines.empty());
}

TEST_F(DebugMenuTest, OtherModesArePlayedToTheirEndAndPlayLeadsToARoomAgain) {
    StartWith();
    // Taps whichever of the given buttons can be reached, again and again, until the main menu is
    // back. Both outcomes of a fight have to be listed, since nobody knows who will win.
    auto playsOn = [](std::vector<const char*> buttons) {
        return Until(
            [&] {
                for (const char* name : buttons)
                    if (CanTap(name)) Tap(name);
                return CanTap("PlayButton");
            },
            300);
    };
    Tap("DebugButton");
    Tap("DebugMenu/Deathmatch");
    Tap("Close Area(Clone)");
    ASSERT_TRUE(UntilIn("GameScene"));
    EXPECT_EQ(Mode(), GameMode::Deathmatch);
    ASSERT_TRUE(playsOn({"Close Area(Clone)", "Victory/NextButton", "Defeat/NextButton"}));

    // A try goes on, fight after fight, until the player leaves.
    Tap("DebugButton");
    Tap("DebugMenu/Try");
    ASSERT_TRUE(UntilIn("GameScene"));
    EXPECT_EQ(Mode(), GameMode::FreeTry);
    Tap("TapToFight");
    ASSERT_TRUE(Until([] { return arena().IsResultShown(); }, 120));
    // The result must go away without a tap, which shows that the next fight follows by itself.
    ASSERT_TRUE(Until([] { return !arena().IsResultShown(); }));
    ASSERT_TRUE(playsOn({"HomeButton", "AcceptButton"}));

    EnterRoom();
    // A special mode must not stick: the next ordinary room is a league fight again, at normal
    // speed.
    EXPECT_EQ(Mode(), GameMode::CompetitiveLeague);
    EXPECT_EQ(Clock::timeScale(), 1);
}

TEST_F(DebugMenuTest, TheBalanceTestStartsFromItsButton) {
    StartWith();
    Tap("DebugButton");
    Tap("OnBalanceFights");
    ASSERT_TRUE(UntilIn("GameScene"));
    EXPECT_EQ(Mode(), GameMode::BalanceTest);
    // The controller may not exist yet when the scene is in, so it is checked before arena() is
    // used.
    EXPECT_TRUE(Until([] { return ArenaController::instance() && arena().IsFightStarted(); }));
}

TEST_F(DebugMenuTest, TheSmallToolsRunInTheirScenes) {
    StartWith();
    ASSERT_TRUE(Open("DebugTools"));
    Tap("Tools/Actions");
    EXPECT_TRUE(IsThere("Tools/List"));
    Tap("Tools/Elevation");
    Press(Key::Backspace);
    Type("inf");
    // The typed text can be read as infinity, yet what gets stored must be 0. The fallback of -1
    // tells a stored 0 from a missing entry.
    EXPECT_EQ(PreferenceStore::GetFloat("WeaponElevationSpeed", -1), 0);
    ASSERT_TRUE(Open("ResultScreenTester"));
    EXPECT_TRUE(UntilThere("Victory"));
    Pass(3);
    Look("debug-result");
}

}  // namespace
