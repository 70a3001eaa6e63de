/*
 * Checks the look-ups, updates and caching of Config against the game's own document. The fixture
 * drives frames until a new Config has loaded, so the tests begin with filled rows, and closes the
 * scenes afterwards. Rows, version and cached copy are reached through static members, so tests
 * that change them restore or clear them before they end.
 */
#include <gmock/gmock.h>

#include "engine/scenes/Scenes.h"
#include "engine/time/Frame.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/Config.h"
#include "game/configuration/ConfigChanged.h"
#include "game/network/ServerEvents.h"
#include "tests/HeardLog.h"

class ConfigTest : public testing::Test {
protected:
    ConfigTest() {
        config = &Create<Config>("Config");
        while (!config->loaded) Frame::RunDriven();
    }
    ~ConfigTest() override { Scenes::CloseAll(); }

    Config* config;
};

TEST_F(ConfigTest, FindsRows) {
    // The preset look-up accepts a name with ":5" behind it and still finds the row "Tank_I"; the
    // car look-up refuses the same text.
    EXPECT_EQ(config->GetPresetSettings("Tank_I:5")->id, "Tank_I");
    EXPECT_FALSE(config->GetCarSettings("Tank_I:5"));
    EXPECT_FALSE(config->GetWeaponConfig("machinegun_1"));
    EXPECT_EQ(config->GetCompetitiveRoomByIndex(0)->roomId, 1);
    EXPECT_FALSE(config->GetCompetitiveRoomByIndex(99));
    EXPECT_EQ(Config::currencyConversions().size(), 1u);
    const auto& ranks = Config::MachineReputationProgression();
    // A row counts from its own reputation on: exactly the threshold of row 1 gives row 1, one
    // point less gives row 0, and -1 lies below them all and gives null.
    EXPECT_EQ(config->GetCarReputationProgressData(ranks[1].reputation), &ranks[1]);
    EXPECT_EQ(config->GetCarReputationProgressData(ranks[1].reputation - 1), &ranks[0]);
    EXPECT_FALSE(config->GetCarReputationProgressData(-1));
}

TEST_F(ConfigTest, FindsTheBodiesOfTheFirstMachines) {
    for (const auto& machine : Config::MachinePresets())
        if (machine.rarity == "Common") EXPECT_TRUE(config->GetCarTemplate(machine.id)) << machine.id;
}

TEST_F(ConfigTest, ReportsWhatIsNotThere) {
    HeardLog log;
    EXPECT_FALSE(config->GetArenaById("moon"));
    EXPECT_EQ(config->GetBackgroundColor("moon"), Color());
    EXPECT_FALSE(config->GetCarTemplate("Hearse"));
    // The look-up of the colour reports the missing arena too, hence the same line twice.
    EXPECT_THAT(log.lines, testing::ElementsAre("can't find arena \"moon\"", "can't find arena \"moon\"",
                                                "can't find car Hearse"));
}

TEST_F(ConfigTest, KeepsRowsWhenAnotherDocumentComes) {
    HeardLog log;
    // Taken before the update and read after it: callers may hold row pointers across a change of
    // document.
    const ConfigLoader::Weapons* old = config->GetWeaponConfig("MACHINEGUN_1");
    EXPECT_TRUE(
        config->UpdateConfig(R"({ "settings": [{ "id": "s" }], "version": [{ "version": "VersionB" }] })"));
    EXPECT_EQ(ApplicationSettings::version, Versions::VersionB);
    EXPECT_TRUE(Config::Weapons().empty());
    EXPECT_EQ(old->id, "MACHINEGUN_1");
    // The version is static and would stay VersionB for later tests in the same process.
    ApplicationSettings::version = Versions::VersionD;

    for (const char* text : {"", "<html>", "{}"}) EXPECT_FALSE(config->UpdateConfig(text));
}

TEST_F(ConfigTest, StaysTheOnlyOne) {
    Create<Config>("Config");
    Frame::RunDriven();
    EXPECT_EQ(FindAll<Config>(), std::vector{config});
    EXPECT_EQ(Config::Instance(), config);

    struct Listener {
        int heard = 0;
        void OnChange(const ConfigChanged&) { ++heard; }
    } listener;
    EventManager::AddListener(&listener, &Listener::OnChange);
    EventManager::Raise(Server::OnConfig(nullptr));
    // The listener lives on the stack, so it must be unregistered before the test returns.
    EventManager::RemoveListener(&listener, &Listener::OnChange);
    EXPECT_EQ(listener.heard, 1);
}

TEST_F(ConfigTest, ReplacesAnOldCopyInTheDataFolder) {
    HeardLog log;
    const std::string newer = R"({ "settings": [{ "id": "s" }], "version": [{ "major": 1, "minor": 10 }] })";
    // The shipped version has to be newer than 0.9.3 and no newer than 1.10, or the replacing and
    // the keeping below no longer hold.
    for (const std::string& older :
         {std::string(R"({ "settings": [{ "id": "s" }], "version": [{ "minor": 9, "patch": 3 }] })"),
          std::string("damaged")}) {
        Config::CacheConfig(older);
        config->LoadDefaultValues();
        EXPECT_EQ(Config::GetCachedConfig(), Config::LoadResourceFile("Configs/GameConfig"));
    }
    Config::CacheConfig(newer);
    config->LoadDefaultValues();
    EXPECT_EQ(Config::GetCachedConfig(), newer);
    Config::ClearCachedConfig();
}
