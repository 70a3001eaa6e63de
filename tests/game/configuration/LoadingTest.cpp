/*
 * Plays starts of the game against a canned HTTPS service and checks which document each ends
 * with. Start drives the loader to its end and returns the document's variant, which tells the
 * copies apart: "default" is the game's own, the others come from the service or from what was
 * kept. PreferenceStore carries the state from one start to the next, while a test changes the
 * answers in between.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/files/PreferenceStore.h"
#include "engine/network/Https.h"
#include "engine/time/Frame.h"
#include "game/configuration/Config.h"
#include "game/configuration/loading/OfflineConfigDataLoader.h"
#include "game/configuration/loading/OfflineVariantSelector.h"
#include "game/configuration/loading/PlayableDocument.h"
#include "game/configuration/loading/VornConfigServerDataLoader.h"
#include "tests/HeardLog.h"

using namespace ConfigLoader;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// A configuration service that counts who asks for what.
class LoadingTest : public testing::Test {
protected:
    LoadingTest() {
        // Nothing kept from before, as on the first start on a device.
        PreferenceStore::DeleteAll();
        m_settings->productionAddress = "https://balance.test";
    }
    // The settings are a loaded asset that the loader finds too, so the address must not outlive
    // the test.
    ~LoadingTest() override { m_settings->productionAddress = ""; }

    /// The variant of the document that a start of the game ends with.
    std::string Start() {
        asked.clear();
        auto task = Load<VornConfigServerDataLoader>("GameConfig/VornServerDataLoader")->LoadAsync();
        // The limit turns a loader that never finishes into a failure instead of a hang.
        for (int frame = 0; frame < 20 && !task.isDone(); ++frame) Frame::RunDriven();
        EXPECT_TRUE(task.isDone());
        return task.isDone() && task.Result() ? task.Result()->variant : "none";
    }

    // Starts from the shipped document because the loader turns down one that lacks the parts a
    // fight needs.
    static Json Whole(const std::string& variant) {
        Json whole = Json::parse(Config::LoadResourceFile("Configs/GameConfig"));
        whole["variant"] = variant;
        return whole;
    }

    std::string clientId = "client 1";
    std::string version = "7";
    std::string document = Whole("served").dump();
    int status = 200;  // of every answer
    std::vector<std::string> asked;

private:
    HttpsReply Answer(const HttpsRequest& request) {
        asked.push_back(request.method + " " + request.address);
        EXPECT_GT(request.totalLimit, 0) << "an answer that trickles would hold the start for ever";
        if (status != 200) return {status, "", "no luck"};
        if (request.method == "POST") return {200, clientId, ""};
        // Both questions go to the same address; the client id is sent along just when the
        // document itself is wanted.
        return {200, request.address.find("clientId") == std::string::npos ? version : document, ""};
    }

    Ref<VornConfigServerSettings> m_settings =
        Load<VornConfigServerSettings>("GameConfig/VornServerSettings");
    // Declared last and so destroyed first, before the fields that its answers read.
    Https::Canned m_service{[this](const HttpsRequest& request) { return Answer(request); }};
};

TEST_F(LoadingTest, AsksOnlyForWhatIsNew) {
    EXPECT_EQ(Start(), "served");
    const std::string feeder = "https://balance.test/configuration-feeder";
    const std::string config =
        feeder + "/config?coordinate.appId=rumblebolt&protocolVersion=2.0&coordinate.appVersion=" GAME_VERSION
                 "&coordinate.dataVersion=";
    // A first start takes three steps: get a client id, ask for the version with 0.0.0 as the
    // known one, then fetch version 7. The space in the client id is sent as %20.
    EXPECT_THAT(asked, ElementsAre("POST " + feeder + "/clientId", "GET " + config + "0.0.0",
                                   "GET " + config + "7&coordinate.clientId=client%201"));
    EXPECT_EQ(PreferenceStore::GetText("VORN_CACHED_CLIENT_ID"), "client 1");
    EXPECT_EQ(PreferenceStore::GetText("VORN_CACHED_DATA_VERSION"), "7");
    // The key ends with a space, which is part of its name.
    EXPECT_EQ(PreferenceStore::GetText("VORN_CACHED_GAME_CONFIG "), document);

    // The version is still 7, so the kept copy serves and this empty answer is never fetched.
    document = "";
    EXPECT_EQ(Start(), "served");
    EXPECT_THAT(asked, ElementsAre("GET " + config + "0.0.0"));

    version = "8";
    document = Whole("newer").dump();
    EXPECT_EQ(Start(), "newer");
    // The client id is kept too: a new version costs two requests, not three.
    EXPECT_THAT(asked, ElementsAre("GET " + config + "0.0.0", HasSubstr("dataVersion=8")));
}

TEST_F(LoadingTest, DoesWithoutTheService) {
    HeardLog log;
    // For both kinds of failure: with nothing kept the game's own copy is used, after one good
    // start the kept one.
    for (int failure : {0, 503}) {
        PreferenceStore::DeleteAll();
        status = failure;
        EXPECT_EQ(Start(), "default");
        status = 200;
        EXPECT_EQ(Start(), "served");
        status = failure;
        EXPECT_EQ(Start(), "served");
    }
    // The first line comes from the round with status 0.
    EXPECT_THAT(log.lines[0], HasSubstr("Login Error: 0 :: NetworkError: no luck"));
}

TEST_F(LoadingTest, KeepsNothingThatCannotBeRead) {
    HeardLog log;
    // The second answer is proper JSON but holds none of the sections.
    for (const char* answer : {"<html>sorry</html>", R"({ "error": "sorry" })"}) {
        document = answer;
        EXPECT_EQ(Start(), "default");
        // A version kept without its document would make the next start believe that it is up to
        // date.
        EXPECT_FALSE(PreferenceStore::Has("VORN_CACHED_DATA_VERSION"));
    }
    document = Whole("served").dump();
    EXPECT_EQ(Start(), "served");

    // A damaged copy is replaced at once.
    PreferenceStore::SetText("VORN_CACHED_GAME_CONFIG ", "{ \"settings");
    // The version still matches here, yet the document is fetched again because its copy cannot be
    // parsed.
    EXPECT_EQ(Start(), "served");
    EXPECT_EQ(PreferenceStore::GetText("VORN_CACHED_GAME_CONFIG "), document);
}

TEST_F(LoadingTest, UsesNothingThatAllowsNoFight) {
    HeardLog log;
    // Places in the document and what to put there. The results are still proper JSON, but each
    // lacks something, names something unknown or holds a number out of range; 1e300, for one, is
    // more than a float can hold.
    const std::pair<const char*, Json> changes[] = {
        {"/machinesProgression", nullptr},
        {"/playerProgression", Json::array()},
        {"/arenas", Json::parse(R"([{ "id": "a", "uniqId": "a", "prefab": "Atlantis" }])")},
        {"/settings/0/startingCars", Json::array({"Zeppelin"})},
        {"/machinePresets", Json::parse(R"([{ "id": "Scout_IV", "prefab": "Zeppelin" }])")},
        {"/ads", Json::array()},
        {"/competitiveRooms/0/unlockReputation", 1},
        {"/settings/0/presetCarIds", Json::array()},
        {"/settings/0/gravity", 0},
        {"/settings/0/mmTimeoutMin", 1e9},
        {"/machinesProgression/3/tier", 2'000'000'000},
        {"/aI/0/aimlessMovementMaxSpeed", 1e300},
    };
    for (auto& [place, value] : changes) {
        Json broken = Whole("broken");
        broken[Json::json_pointer(place)] = value;
        document = broken.dump();
        // Both the kept copy and the answer are broken, so neither way may lead to this document,
        // and the kept one must be removed.
        PreferenceStore::SetText("VORN_CACHED_GAME_CONFIG ", document);
        EXPECT_EQ(Start(), "default") << place;
        EXPECT_FALSE(PreferenceStore::Has("VORN_CACHED_GAME_CONFIG ")) << place;
    }
}

TEST_F(LoadingTest, APageIsNoClientId) {
    HeardLog log;
    // Too long for an id, or with markup and a line break in it. Each page is both kept and
    // served, so neither source may be believed.
    for (const std::string& page : {std::string(100000, 'x'), std::string("<html>\n</html>")}) {
        clientId = page;
        PreferenceStore::SetText("VORN_CACHED_CLIENT_ID", page);
        EXPECT_EQ(Start(), "default");
    }
    // A line break at the end is cut off rather than refused.
    clientId = "client 2\n";
    EXPECT_EQ(Start(), "served");
    EXPECT_EQ(PreferenceStore::GetText("VORN_CACHED_CLIENT_ID"), "client 2");
}

TEST_F(LoadingTest, TakesTheGamesOwnCopyWhenOnlyTheVersionWasKept) {
    // The kept version equals that of the service, so nothing looks new although no document is
    // there. Unlike a damaged copy, a missing one leads to the game's own.
    PreferenceStore::SetText("VORN_CACHED_DATA_VERSION", version);
    EXPECT_EQ(Start(), "default");
}

TEST_F(LoadingTest, AVariantIsDrawnByWeightAndThenKept) {
    OfflineVariantSelector selector{GeneratedFileSettings()};
    EXPECT_EQ(selector.GetAllVariantsInString(), "never|heavy|lost");
    std::map<std::string, int> drawn;
    for (int device = 0; device < 60; ++device) {
        // Makes the next round a new device that has to draw again; without this the first draw
        // would be returned 60 times.
        PreferenceStore::DeleteAll();
        std::string variant = selector.Select();
        EXPECT_EQ(selector.Select(), variant);
        ++drawn[variant];
    }
    // All 60 draws fall on these two, so "never" is listed but not drawn.
    EXPECT_EQ(drawn["heavy"] + drawn["lost"], 60);
    EXPECT_GT(drawn["heavy"], drawn["lost"]);
    EXPECT_GT(drawn["lost"], 0);
}

TEST_F(LoadingTest, TheOfflineLoaderGivesTheDevicesVariantOrSaysWhyNot) {
    auto load = [](const char* variant) {
        PreferenceStore::SetText("VModules.GameConfiguration.ConfigData_Variant", variant);
        return Load<OfflineConfigDataLoader>("OfflineLoader")->Load();
    };
    // Lets a document through that is not fit for a fight. The flag is static, so it is set back
    // before the ASSERT, which would leave the test on failure.
    PlayableDocument::isDemanded = false;
    auto heavy = load("heavy");
    PlayableDocument::isDemanded = true;
    ASSERT_TRUE(heavy);
    EXPECT_EQ(heavy->Settings()->gravity, -60);
    EXPECT_THAT(PreferenceStore::GetText("GameConfigurationModule_Analytics_UserData"), HasSubstr("heavy"));

    HeardLog log;
    // This variant can be drawn but has no file; a blank one is turned down before any file is
    // named.
    EXPECT_FALSE(load("lost"));
    EXPECT_FALSE(load(" "));
    EXPECT_THAT(log.lines,
                ElementsAre(HasSubstr("'Configs/GameConfig_lost' file on a Resource folder. Variant = lost"),
                            HasSubstr("Bad variant selection")));
}

TEST_F(LoadingTest, TheShippedSettingsAreWholeAndOthersAreReported) {
    // IsValid adds to the list and does not clear it, so the check at the end sees the messages of
    // all three objects in the order of the calls, two from each.
    std::vector<std::string> errors;
    EXPECT_TRUE(Load<VornConfigServerDataLoader>("GameConfig/VornServerDataLoader")->IsValid(errors));
    EXPECT_THAT(errors, IsEmpty());
    EXPECT_FALSE(VornConfigServerDataLoader().IsValid(errors));
    EXPECT_FALSE(VornConfigServerSettings().IsValid(errors));
    GeneratedFileSettings files;
    files.m_masterClassName = "Config Data";
    files.m_variantName = files.m_configName;
    EXPECT_FALSE(files.IsValid(errors));
    EXPECT_THAT(errors, ElementsAre("Invalid Config Server Settings", "Invalid File settings",
                                    "At least 1 server option has to be set",
                                    "the selected server option has to have 'appId' defined",
                                    "Master Class Name cannot contain spaces",
                                    "Variant Name cannot be the same as Config Name"));
}
