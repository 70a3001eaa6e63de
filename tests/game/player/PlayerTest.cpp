/*
 * Checks that the player's data reaches the disk and comes back, whatever state the file is in.
 * Each test begins without progress.dat, with a loaded Config and a new Player; it changes the
 * data through Player's static accessors, saves, and restarts the Player, which loads from the
 * file. A plain Save waits for the end of the frame while a forced one writes at once, so the
 * places where frames run decide what is on the disk. A file placed by hand must come when no save
 * is pending, or that save would replace it.
 */
#include "game/player/Player.h"

#include <gmock/gmock.h>
#include <sys/stat.h>

#include <nlohmann/json.hpp>

#include "engine/device/Application.h"
#include "engine/files/DataFolder.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/Config.h"
#include "game/core/ApplicationEvents.h"
#include "game/player/SaveController.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"

class PlayerTest : public WorldTest {
protected:
    // The old file goes before the Player exists, because creating one loads it. Config must have
    // finished loading too, since a new player's cars and gold come from its settings.
    PlayerTest() {
        DataFolder::Delete("progress.dat");
        Create<Config>("Config");
        while (!Config::Instance()->loaded) Frame::RunDriven();
        Create<Player>("Player");
    }
    /// Each write makes a new file.
    static ino_t File() {
        // The inode number tells two writes apart even when the content and the time are the same.
        // 0 stands for no file.
        struct stat facts = {};
        return stat(SaveController::GetProgressPath().c_str(), &facts) == 0 ? facts.st_ino : 0;
    }
    static void Restart() {
        Destroy(&Player::Instance()->object());
        // A save asked for just before the restart is on the disk by the end of this frame, so the
        // new Player finds it.
        Frame::RunDriven();
        Create<Player>("Player");
    }
};

TEST_F(PlayerTest, ANewPlayerHasWhatEverybodyStartsWith) {
    // Creating the Player only asks for a save; the file appears when the first frame ends.
    EXPECT_FALSE(File());
    Frame::RunDriven();
    EXPECT_TRUE(File());
    const auto& settings = *Config::Settings();
    EXPECT_EQ(Player::progress().playerUnlockedCars, settings.startingCars);
    EXPECT_EQ(Player::progress().campaignSelectedCar, settings.presetCarIds.front());
    EXPECT_EQ(Player::progress().currencies.at(Currency::Gold), settings.initialGold);
    EXPECT_TRUE(Player::preferences()._musicIsOn);
}

TEST_F(PlayerTest, EveryPartComesBack) {
    Player::passport().name = "Żółw 🐢";
    Player::passport().secretToken = "c2WlhhK3ZRDbk6Kd";
    // Needs more than 32 bits, so a timestamp squeezed into an int would not come back.
    Player::profile().subscriptions[Subscription::VipStatus] = 1798284000123;
    Player::progress().tutorialStages[TutorialStage::DashTutorial] = 1;
    Player::progress().currencies[Currency::GachaSpecialKey] = 3;
    Player::progress().gachaStoredRewardsToOpen = {{"free_box", ""}, {"golden_box", "fight"}};
    Player::analytics().one_time_events = {"b", "a"};
    Player::analytics().gacha_info["free_box"].lastAvailableTimestamp = 1798284000.125;
    Player::preferences()._soundIsOn = false;
    Player::cars().CreateAndGetData("Tank_I").reputationPoints(7);
    // 0.1 has no exact binary form, so the exact comparison below holds only if enough digits are
    // written to restore the same double.
    Player::gachas().CreateAndGetData("free_box").m_skippedTime = 0.1;
    Player::ads().fightsToShowInterstitial = 4;
    Player::Save(true);
    // A copy, because the restart destroys the Player that owns the original.
    PlayerData before = Player::Instance()->playerData;
    // The token must not stand in the file as plain text.
    EXPECT_THAT(*DataFolder::Read("progress.dat"), testing::Not(testing::HasSubstr("c2WlhhK3ZRDbk6Kd")));

    Restart();
    EXPECT_EQ(Player::passport().name, before.passport.name);
    EXPECT_EQ(Player::passport().secretToken, before.passport.secretToken);
    EXPECT_EQ(Player::profile().subscriptions, before.profile.subscriptions);
    EXPECT_EQ(Player::progress().tutorialStages, before.progress.tutorialStages);
    EXPECT_EQ(Player::progress().currencies, before.progress.currencies);
    EXPECT_EQ(Player::progress().gachaStoredRewardsToOpen[1].reason, "fight");
    EXPECT_EQ(Player::analytics().one_time_events, before.analytics.one_time_events);
    EXPECT_EQ(Player::analytics().gacha_info["free_box"].lastAvailableTimestamp, 1798284000.125);
    EXPECT_FALSE(Player::preferences()._soundIsOn);
    EXPECT_EQ(Player::cars().GetData("Tank_I")->reputationPoints(), 7);
    EXPECT_EQ(Player::gachas().GetData("free_box")->m_skippedTime, 0.1);
    EXPECT_EQ(Player::ads().fightsToShowInterstitial, 4);
}

TEST_F(PlayerTest, NothingMakesTheFileUnreadable) {
    // The byte 0xff cannot occur in UTF-8, and JSON has no NaN. The first comes back as the
    // replacement character, the second as 0, and the rest of the file stays readable.
    Player::passport().name = "broken \xff";
    Player::progress().campaignStoredUltimate = NAN;
    Player::Save(true);
    Restart();
    EXPECT_EQ(Player::passport().name, "broken \uFFFD");
    EXPECT_EQ(Player::progress().campaignStoredUltimate, 0);
}

TEST_F(PlayerTest, AFrameIsWrittenOnceWhenItEnds) {
    // Lets the new player's own first save go out, so that it is not mistaken for one of the ten
    // below.
    Frame::RunDriven();
    ino_t before = File();
    for (int i = 0; i < 10; ++i) Player::Save();
    EXPECT_EQ(File(), before);
    Frame::RunDriven();
    ino_t once = File();
    EXPECT_NE(once, before);

    Player::Save();
    // The forced save also settles the pending one: the frame that follows must not write again.
    Player::Save(true);
    ino_t forced = File();
    Frame::RunDriven();
    EXPECT_EQ(File(), forced);
}

TEST_F(PlayerTest, NothingIsLostWhenTheGamePausesOrEnds) {
    Player::passport().name = "Paused";
    Player::Save();
    // No frame runs here, so the pause itself has to write the pending save.
    Application::paused();
    EXPECT_EQ(SaveController::LoadPlayerData()->passport.name, "Paused");
    Player::passport().name = "Ended";
    Player::Save();
    Restart();
    EXPECT_EQ(Player::passport().name, "Ended");
}

TEST_F(PlayerTest, ADamagedFileIsKeptAsideAndAnOldOneIsCompleted) {
    HeardLog log;
    // The first save must be out of the way, or it would be written over the old file at the
    // restart below.
    Frame::RunDriven();
    // Well-formed JSON, but 200000 levels deep: code that calls itself once per level would run
    // out of stack.
    const std::string deep = "{\"a\":" + std::string(200000, '[') + std::string(200000, ']') + "}";
    for (const std::string& damaged : std::vector<std::string>{"", "{\"passport\"", "[]", deep}) {
        DataFolder::Write("progress.dat", damaged);
        EXPECT_FALSE(SaveController::LoadPlayerData()) << damaged.substr(0, 20);
        EXPECT_TRUE(DataFolder::Exists("progress.dat.damaged"));
        EXPECT_FALSE(DataFolder::Exists("progress.dat"));
        // Removed so that the next round proves its own copy and not the one from this round.
        DataFolder::Delete("progress.dat.damaged");
    }
    DataFolder::Write("progress.dat",
                      R"({ "passport": { "name": "Old", "secretToken": "of another device" }, "later": 1,
                           "progress": { "currencies": { "Gold": 5, "Doubloons": 9 } } })");
    // A known value such as 5 gold is kept, unknown keys are dropped and missing parts get their
    // starting values. A token in plain text is not accepted.
    Restart();
    EXPECT_EQ(Player::passport().name, "Old");
    EXPECT_EQ(Player::passport().secretToken, "");
    EXPECT_EQ(Player::progress().currencies, (std::map<Currency, int>{{Currency::Gold, 5}}));
    EXPECT_EQ(Player::progress().playerUnlockedCars, Config::Settings()->startingCars);
    EXPECT_TRUE(Player::preferences()._musicIsOn);
}

TEST_F(PlayerTest, OneDamagedValueCostsOnlyItself) {
    Player::passport().name = "Veteran";
    Player::progress().currencies = {{Currency::Gold, 7777}, {Currency::Gems, 55}};
    Player::progress().gachaStoredRewardsToOpen = {{"a", ""}, {"b", ""}};
    Player::cars().CreateAndGetData("Tank_I").reputationPoints(7);
    Player::cars().CreateAndGetData("Tank_I").level(2);
    Player::Save();
    Restart();
    // Written once more after loading, so that the model holds exactly what a load and a save make
    // of sound data, and each difference below comes from the damage.
    Player::Save(true);
    const Json healthy = Json::parse(*DataFolder::Read("progress.dat"));

    struct Damage {
        // A JSON pointer, in which a number such as the 0 in /cars/m_cars/0 is an index into an
        // array.
        const char* place;
        Json found;
        Json mended;  // null: the value is taken out
    };
    // A value of the wrong type or size falls back to its default and not to the saved one: 1e30
    // gold fits no int and becomes the initial gold, not 7777.
    const Damage table[] = {
        {"/analytics/campaign_fights", "many", 0},
        {"/progress/currencies/Gold", 1e30, Config::Settings()->initialGold},
        {"/progress/migrated17", nullptr, true},  // as false it would wipe all reputation
        {"/progress/migrated17", 1, true},
        {"/progress/gachaStoredRewardsToOpen/0", 5, nullptr},
        {"/progress/tutorialStages", Json::array(), Json::object()},
        {"/cars/m_cars/0/m_shards", Json::object(), 0},
    };
    HeardLog log;
    for (auto& [path, found, mended] : table) {
        Json::json_pointer place(path);
        Json damaged = healthy, expected = healthy;
        damaged[place] = found;
        // erase(0) fits because the one row with null points at element 0; a row for another
        // element would need its own index. The cast to void gives both branches the same type.
        mended.is_null() ? expected[place.parent_pointer()].erase(0) : void(expected[place] = mended);
        DataFolder::Write("progress.dat", damaged.dump());
        Restart();
        Player::Save(true);
        // The diff is a list of changes, so an empty array means that the neighbours of the
        // damaged value are untouched.
        EXPECT_EQ(Json::diff(expected, Json::parse(*DataFolder::Read("progress.dat"))), Json::array())
            << path;
        EXPECT_EQ(DataFolder::Read("progress.dat.damaged"), damaged.dump()) << path;
        DataFolder::Delete("progress.dat.damaged");
    }
}

TEST_F(PlayerTest, NumbersThatNobodyCouldPlayOnWithAreMended) {
    // Counting one more fight from INT_MAX would overflow, so the value has to come back smaller.
    Player::analytics().competitive_league_fights = INT_MAX;
    Player::cars().CreateAndGetData("Tank_I").level(-1);
    Player::cars().CreateAndGetData("Tank_I").reputationPoints(-500);
    Player::progress().currencies[Currency::Gold] = -20;
    Player::progress().level = {-500, true};
    Player::Save();
    Restart();
    EXPECT_EQ(Player::cars().GetData("Tank_I")->level(), 0);
    EXPECT_EQ(Player::cars().GetData("Tank_I")->reputationPoints(), 0);
    // A negative amount becomes 0 and not the initial gold, unlike an amount that cannot be read
    // at all.
    EXPECT_EQ(Player::progress().currencies[Currency::Gold], 0);
    EXPECT_EQ(Player::progress().level.m_lastShownExperience, 0);
    EXPECT_LT(Player::analytics().competitive_league_fights, INT_MAX);
}

TEST_F(PlayerTest, ASaveThatFailedIsTriedAgain) {
    HeardLog log;
    // A directory of this name stands where the save wants to write its new file, so writing fails
    // until the directory is removed.
    const std::string obstacle = SaveController::GetProgressPath() + ".new";
    for (bool forced : {true, false}) {
        ASSERT_TRUE(Player::Save(true));
        mkdir(obstacle.c_str(), 0700);
        const std::string name = Player::passport().name += "x";
        EXPECT_FALSE(Player::Save(forced));
        // Drops what the failed call logged, so that only the repeated attempts of the next 60
        // frames are counted.
        log.lines.clear();
        Frame::RunDriven(60);
        EXPECT_LE(log.lines.size(), 1u) << "not in every frame";
        rmdir(obstacle.c_str());
        // Nobody calls Save again: the retry has to come by itself within these frames.
        Frame::RunDriven(300);
        EXPECT_EQ(SaveController::LoadPlayerData()->passport.name, name);
    }
}

TEST_F(PlayerTest, ATokenOutlivesAStartWithoutTheDevicesKey) {
    Player::passport().secretToken = "token";
    Player::Save(true);
    const std::string key = DataFolder::path() + ".key", away = key + ".away";
    std::rename(key.c_str(), away.c_str());
    Restart();
    EXPECT_EQ(Player::passport().secretToken, "");
    // The token reads as empty without the key, yet this save must carry its stored form along
    // instead of writing the empty one.
    Player::Save(true);
    std::rename(away.c_str(), key.c_str());
    Restart();
    EXPECT_EQ(Player::passport().secretToken, "token");
}

TEST_F(PlayerTest, EachBackEndHasItsOwnFile) {
    auto nameIn = [](const char* file) { return Json::parse(*DataFolder::Read(file))["passport"]["name"]; };
    Player::passport().name = "Live";
    Player::Save();
    // The pending save belongs to the server that is being left, so it must go to progress.dat
    // before the path changes.
    ApplicationSettings::SetServer(ServerEnvironment::QA);
    EXPECT_TRUE(SaveController::GetProgressPath().ends_with("/progressQA.dat"));
    EXPECT_EQ(nameIn("progress.dat"), "Live");
    Player::passport().name = "Test";
    Player::Save(true);
    ApplicationSettings::SetServer(ServerEnvironment::Production);
    EXPECT_EQ(nameIn("progressQA.dat"), "Test");
    EXPECT_EQ(nameIn("progress.dat"), "Live");
}

namespace {
// Notes the two profile events in the order they arrive. It is registered by its address, so it
// must stay where it was built, and the destructor has to deregister both handlers before that
// address becomes invalid.
struct Listener {
    std::vector<std::string> heard;
    Listener() {
        EventManager::AddListener(this, &Listener::OnReset);
        EventManager::AddListener(this, &Listener::OnUpdate);
    }
    ~Listener() {
        EventManager::RemoveListener(this, &Listener::OnReset);
        EventManager::RemoveListener(this, &Listener::OnUpdate);
    }
    void OnReset(const ProfileReset&) { heard.push_back("reset"); }
    void OnUpdate(const ProfileUpdated&) { heard.push_back("updated"); }
};
}  // namespace

TEST_F(PlayerTest, OnlyDevelopersBeginAnew) {
    Listener listener;
    Player::passport().name = "Somebody";
    // Outside the development configuration the call changes nothing and sends no event.
    Player::ResetProfile();
    EXPECT_EQ(Player::passport().name, "Somebody");
    EXPECT_TRUE(listener.heard.empty());

    ApplicationSettings::configuration = Configuration::Development;
    Player::ResetProfile();
    // Set back before the checks, because the configuration is static and would outlast this test.
    ApplicationSettings::configuration = Configuration::Production;
    EXPECT_EQ(Player::passport().name, "");
    EXPECT_THAT(listener.heard, testing::ElementsAre("reset", "updated"));
}
