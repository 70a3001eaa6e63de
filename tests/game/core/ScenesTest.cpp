/*
 * Checks how scenes are opened, closed and queued, by running frames in a world where all services
 * are up. A test hands its requests to the loader or to ScenesManager, calls Settle to run frames
 * until both the loader and the loading overlay are idle, and then compares open scenes, callbacks
 * and log lines. The fixture's listeners gather finished parts and progress values along the way.
 * Order is a large part of what is compared, so the lists are matched element by element.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "game/core/GameComponentsLocator.h"
#include "game/core/scenes/BasicTransition.h"
#include "game/core/scenes/LoadingManager.h"
#include "game/core/scenes/SceneLoader.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/start/ApplicationLoad.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"

using testing::ElementsAre;

/// All services run, but no scene is open yet.
class ScenesTest : public WorldTest {
protected:
    // The listeners are added only once the game has started and two more frames have run, so what
    // start-up loads before that does not reach parts or progress.
    ScenesTest() {
        GameComponentsLocator::CreateInstance();
        Create<ApplicationLoad>("Start");
        Create<LoadingManager>("Loading Manager");
        while (!ApplicationLoad::isGameStarted()) Frame::RunDriven();
        Frame::RunDriven(2);
        loader.OnLoadingPartComplete.Add(
            {&loader, [this](const std::string& scene) { parts.push_back(scene); }});
        // Keeps a value only when it differs from the one before, so a percentage reported on many
        // frames in a row appears once. Since last begins at -1, a first report of 0 is kept too.
        loader.OnGeneralSceneLoadProgressUpdate.Add({&loader, [this](float percent) {
                                                         if (percent != last) progress.push_back(percent);
                                                         last = percent;
                                                     }});
    }
    // Gives up after 200 frames, so a request that hangs fails the two expectations below instead
    // of blocking the whole run. One more frame runs after the loop, even if nothing was busy.
    void Settle() {
        for (int i = 0; i < 200 && (loader.isBusy() || LoadingManager::Instance()->isLoading()); ++i)
            Frame::RunDriven();
        Frame::RunDriven();
        EXPECT_FALSE(LoadingManager::Instance()->isLoading());
        EXPECT_FALSE(loader.isBusy());
    }
    static std::vector<std::string> Open() {
        std::vector<std::string> names;
        for (Scene* scene : Scenes::open()) names.push_back(scene->name());
        return names;
    }

    SceneLoader& loader = SceneLoader::instance();
    std::vector<std::string> parts;
    std::vector<float> progress;
    float last = -1;
};

// The first round sets the measure, because by then both scenes have been open once. The other 49
// rounds must end with the same scenes and the same number of components; a single component left
// behind per round would show up as 49 too many.
TEST_F(ScenesTest, MenuAndFightTakeTurnsWithoutLeavingAnythingBehind) {
    ScenesManager::OpenMainMenu();
    Settle();
    std::vector<std::string> scenes;
    size_t objects = 0;
    for (int round = 0; round < 50; ++round) {
        ScenesManager::OpenGame();
        // Asked before any frame has run: touches must be blocked by the time OpenGame returns, or
        // the player could still press buttons of the scene that is about to go.
        EXPECT_TRUE(LoadingManager::Instance()->isTouchBlocking());
        Settle();
        EXPECT_EQ(ScenesManager::activeSceneName(), k::Scenes::GAME_SCENE);
        EXPECT_FALSE(Scenes::Find(k::Scenes::MAIN_SCENE));
        ScenesManager::OpenMainMenu();
        Settle();
        // The first fight makes what keeps its result.
        if (round > 0) continue;
        scenes = Open();
        objects = FindAll<Component>().size();
    }
    EXPECT_EQ(Open(), scenes);
    EXPECT_EQ(FindAll<Component>().size(), objects);
}

/// Other rows for the catalogue, as long as it lives.
struct OtherCatalogue {
    explicit OtherCatalogue(const char* rows) { Read(Json{{"m_scenesLoadInfo", Json::parse(rows)}}); }
    // The shared config object is changed in place, so the rows from the settings file have to be
    // read back, or later tests would work with the replaced ones.
    ~OtherCatalogue() { Read(Content::ReadJson("settings/ScenesConfig.json")["ScenesConfig"]); }
    void Read(const Json& fields) {
        auto config = Load<VSceneManagement::ScenesConfig>("ScenesConfig");
        Reader reader(Reader::Manner::Strict, "test");
        reader.ReadFields(config.get(), Description::Make<VSceneManagement::ScenesConfig>(), fields);
        config->UpdateSceneInfoDictionaries();
    }
};

// LoadingScene requires ManagersScene, which requires ResourcesTransition, so these open from the
// deepest up. UiCameraScene is a dependency and comes after the scene that names it. It requires
// LoadingScene in turn, and this circle must not make anything load twice.
TEST_F(ScenesTest, AScenePullsInWhatItRequiresAndWhatDependsOnIt) {
    OtherCatalogue catalogue(R"([
        { "sceneName": "LoadingScene", "requires": ["ManagersScene"], "dependencies": ["UiCameraScene"] },
        { "sceneName": "ManagersScene", "requires": ["ResourcesTransition"] },
        { "sceneName": "UiCameraScene", "requires": ["LoadingScene"] }])");
    std::vector<std::string> complete;
    loader.OnLoadingComplete.Add({&loader, [&](const std::string& scene) { complete.push_back(scene); }});
    progress.clear();
    loader.LoadScene("LoadingScene");
    Settle();
    EXPECT_THAT(parts, ElementsAre("ResourcesTransition", "ManagersScene", "LoadingScene", "UiCameraScene"));
    // Only the scene that was asked for is reported as complete; the three it brought along are
    // reported as parts.
    EXPECT_THAT(complete, ElementsAre("LoadingScene"));
    // Four parts make steps of 25 percent. Values in between are allowed.
    for (float percent : {25, 50, 75, 100}) EXPECT_THAT(progress, testing::Contains(percent));

    loader.UnloadScene("LoadingScene");
    Settle();
    // Unloading takes along the dependency but leaves what the scene required, since other scenes
    // may need that as well.
    EXPECT_THAT(Open(), ElementsAre("Test", "ResourcesTransition", "ManagersScene"));
}

// All three requests are made before a frame runs. They must be carried out one after another, and
// the callback for closing, given with the first load, has to run before the one of the unload
// request.
TEST_F(ScenesTest, RequestsWaitForEachOther) {
    std::vector<std::string> done;
    loader.LoadScene("Sunrise", [&] { done.push_back("open"); }, [&] { done.push_back("closed"); });
    loader.UnloadScene("Sunrise", [&] { done.push_back("unloaded"); });
    loader.LoadScene("Sunrise", [&] { done.push_back("open again"); });
    EXPECT_TRUE(done.empty());
    Settle();
    EXPECT_THAT(done, ElementsAre("open", "closed", "unloaded", "open again"));
    EXPECT_EQ(loader.GetSceneState("Sunrise").ToString(), "Loaded: 100%");
    EXPECT_EQ(progress.back(), 100);
}

// The game is requested before the reward screen has had a frame to open. The screen must still
// report both its opening and its closing, so that whoever waits for either is not left hanging.
TEST_F(ScenesTest, AScreenWhoseClosingAlreadyWaitsTellsOfItAndStaysClosed) {
    std::vector<std::string> done;
    ScenesManager::Open(
        k::Scenes::REWARD_OPENING, [&] { done.push_back("open"); }, [&] { done.push_back("closed"); }, false);
    ScenesManager::OpenGame();
    Settle();
    EXPECT_THAT(done, ElementsAre("open", "closed"));
    EXPECT_FALSE(Scenes::Find(k::Scenes::REWARD_OPENING));
}

namespace {
class Curtain : public VSceneManagement::BasicTransition {
public:
    std::vector<std::string> moves;
    void activateTransitionScreen() override {
        // Several activations in a row count as one fall, so the test does not depend on how often
        // the loader repeats the call. Each rise is recorded, repeated or not.
        if (moves.empty() || moves.back() != "falls") moves.push_back("falls");
    }
    void deactivateTransitionScreen() override { moves.push_back("rises"); }
};
const Known<Curtain> known("Curtain");
}  // namespace

TEST_F(ScenesTest, ACurtainFollowsTheLoader) {
    auto& curtain = Create<Curtain>("Curtain");
    loader.LoadScene("Sunrise");
    Settle();
    loader.UnloadScene("Sunrise");
    Settle();
    // Loading ends with a rise, but after the unload no rise follows: the curtain stays down.
    EXPECT_THAT(curtain.moves, ElementsAre("falls", "rises", "falls"));
}

TEST_F(ScenesTest, WhoeverFailsWhileWaitingHoldsUpNobody) {
    HeardLog log;
    SceneLoader::Action fail = [] { throw std::runtime_error("no luck"); };
    loader.OnLoadingPartComplete.Add({&loader, [&](const std::string&) { fail(); }});
    loader.LoadScene("Sunrise", fail, fail);
    loader.LoadScene("Sunrise", fail, false);
    loader.UnloadScene("Sunrise", fail);
    Settle();
    EXPECT_FALSE(Scenes::Find("Sunrise"));
    EXPECT_THAT(log.lines, testing::Each(testing::HasSubstr("no luck")));
    // Five lines are one for each thing that throws: the part listener, the two callbacks of the
    // first load, the one of the second load and the one of the unload.
    EXPECT_EQ(log.lines.size(), 5u);
}

TEST_F(ScenesTest, ASceneThatCannotOpenStopsNobody) {
    HeardLog log;
    bool isOpen = false;
    // The callback must not run for a scene that cannot be loaded; if it did, FAIL would mark the
    // test as failed.
    loader.LoadScene("Nowhere", [] { FAIL(); });
    ScenesManager::Open("Atlantis", nullptr, nullptr, false);
    ScenesManager::OpenMainMenu([&] { isOpen = true; });
    Settle();
    EXPECT_TRUE(isOpen);
    EXPECT_THAT(log.lines, testing::Contains("Can't load unexpected scene Atlantis"));
}

// The second Open replaces the copy that is already there, which counts the first closing. The new
// copy has to carry its own callback, so the unload brings the count to 2.
TEST_F(ScenesTest, AReloadedScreenTellsWhenItsNewCopyCloses) {
    int closed = 0;
    for (int i = 0; i < 2; ++i) {
        ScenesManager::Open(k::Scenes::UPGRADE_CAR, nullptr, [&] { ++closed; }, true);
        Settle();
    }
    EXPECT_EQ(closed, 1);
    loader.UnloadScene(k::Scenes::UPGRADE_CAR);
    Settle();
    EXPECT_EQ(closed, 2);
}

// A visit is a task that lasts as long as the screen. It must end in three cases: the screen is
// unloaded, the scene does not exist (done at once, without a frame), or the loader itself is
// destroyed while the visit is under way.
TEST_F(ScenesTest, AVisitEndsWhateverBecomesOfTheScreen) {
    auto visit = [](const char* scene) {
        return ScenesManager::Visit(scene, nullptr, false, ScenesManager::ActionWithBackgroundCanvases::None);
    };
    Task<> closed = visit(k::Scenes::UPGRADE_CAR);
    Settle();
    EXPECT_FALSE(closed.isDone());
    loader.UnloadScene(k::Scenes::UPGRADE_CAR);
    Settle();
    EXPECT_TRUE(closed.isDone());
    {
        HeardLog log;
        EXPECT_TRUE(visit("Atlantis").isDone());
    }
    Task<> dropped = visit(k::Scenes::UPGRADE_CAR);
    Destroy(&loader.object());
    Frame::RunDriven();
    EXPECT_TRUE(dropped.isDone());
}

// Each token keeps the overlay up by itself, and only the one made with false blocks touches.
// Releasing the same token twice must count once, or the second call would take away the hold of
// the soft one. Dropping the last token ends the loading without an explicit release.
TEST_F(ScenesTest, TheOverlayStaysForTheLastToken) {
    auto& manager = *LoadingManager::Instance();
    auto soft = LoadingManager::ShowLoading(true);
    EXPECT_TRUE(manager.isLoading());
    EXPECT_FALSE(manager.isTouchBlocking());
    auto hard = LoadingManager::ShowLoading(false);
    EXPECT_TRUE(manager.isTouchBlocking());
    hard->Release();
    hard->Release();
    EXPECT_TRUE(hard->isReleased());
    EXPECT_FALSE(manager.isTouchBlocking());
    EXPECT_TRUE(manager.isLoading());
    soft.reset();
    EXPECT_FALSE(manager.isLoading());
}
