/*
 * Reads a graph of screens and the buttons between them, searches it for a path and taps along
 * that path, waiting for each screen before the next tap. The graph stays in the static screens,
 * which PassTo fills on first use. On top of this stand the login with a new profile and the flows
 * for fights, arranged as short coroutines of taps and waits. The flows expect to start from a
 * fitting scene: winning, losing and exiting begin with the "Fight" button, while the power road
 * and the league find their way through the graph.
 */
#include "game/debug/driver/TransitionManager.h"

#include <nlohmann/json.hpp>

#include "engine/base/Random.h"
#include "game/arena/ArenaMockHolder.h"
#include "game/core/scenes/SceneLoader.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/debug/driver/Session.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/player/Player.h"
#include "game/ui/popups/PopupsManager.h"

using namespace k::Scenes;

std::optional<std::map<std::string, GameScreen>> TransitionManager::screens;

// The graph

std::vector<std::string> TransitionManager::GetAllScreens() {
    // Emptied first and filled at the very end, so a reading that throws leaves neither an old nor
    // a half graph, and the next PassTo reads again.
    screens.reset();
    // Skips the leading slash, as the path is handed over relative to the content folder.
    std::string file = TRANSITIONS_CONFIG + 1;
    std::vector<GameScreensJson> entries;
    Reader reader(Reader::Manner::Strict, file);
    TypeOf<decltype(entries)>().Read(&entries, Content::ReadJson(file), reader);
    std::map<std::string, GameScreen> read;
    std::vector<std::string> names;
    for (auto& [screen] : entries) {
        // On a name that is taken, emplace keeps the first entry and returns false, so a second
        // one can't replace it unnoticed.
        if (!read.emplace(screen.screenName, screen).second)
            reader.Fail(screen.screenName + " is listed twice");
        // The names keep the order of the file, which the map, sorted by name, loses.
        names.push_back(screen.screenName);
    }
    screens = std::move(read);
    return names;
}

// Searches depth first, in the order of the listed transitions, so it finds the first path and not
// necessarily the shortest. If A leads to B and C, B leads nowhere and C leads to the target D,
// the path grows to A, B, drops B and ends as A, C, D. After a failure the start alone is left in
// it.
bool TransitionManager::BuildPath(const std::string& source, const std::string& target, int depth,
                                  std::vector<std::string>& path) {
    constexpr int deepest = 10;
    auto isOnPath = [&path](const std::string& screen) {
        return std::ranges::find(path, screen) != path.end();
    };
    // Depth starts at 0, so a path has at most eleven screens, which means ten taps.
    if (depth > deepest || isOnPath(source)) return false;
    path.push_back(source);
    // Compared before the look-up, so a target without an entry of its own can still be reached.
    if (source == target) return true;
    auto screen = screens->find(source);
    if (screen == screens->end()) return false;
    for (const Transition& transition : screen->second.transitions) {
        // Must be skipped here: the call would refuse a screen that is already on the path, and
        // the erase after it would then tear that earlier screen out.
        if (isOnPath(transition.ScreenName)) continue;
        if (BuildPath(transition.ScreenName, target, depth + 1, path)) return true;
        // The failed call has already dropped what it tried further on, so removing this one name
        // restores the path.
        std::erase(path, transition.ScreenName);
    }
    return false;
}

Task<> TransitionManager::PassTo(std::string screenName) {
    if (!screens) Init();
    std::vector<std::string> path;
    BuildPath(ScenesManager::activeSceneName(), screenName, 0, path);
    std::string rule(56, '='), told;
    for (const std::string& screen : path) told += " -> " + screen;
    Session::Log("Path builed from " + ScenesManager::activeSceneName() + " to " + screenName);
    for (const std::string& line : {rule, told, rule}) Session::Log(line);
    // Three screens take two taps; the start alone takes none.
    for (size_t i = 0; i + 1 < path.size(); ++i) {
        // A copy, so it outlives a new reading of the graph during the waits. If several buttons
        // lead to the same screen, the first listed is tapped.
        Transition step =
            *std::ranges::find(screens->at(path[i]).transitions, path[i + 1], &Transition::ScreenName);
        co_await Session::tapElement(step.ButtonName);
        co_await Session::waitUntilElementExist(step.ScreenName);
    }
    co_await CaseWait::Frame();
}

// Logging in

Task<> TransitionManager::CloseEverything() {
    SceneLoader& loader = SceneLoader::instance();
    // Lets a running load finish before the groups are unloaded.
    co_await CaseWait([&loader] { return !loader.isBusy(); });
    for (const char* group : {"MainMenu", "Game"}) loader.UnloadGroup(group);
    // The closing is repeated at each check, so popups that open while the scenes unload are
    // closed too.
    co_await CaseWait([&loader] {
        PopupsManager::CloseAll();
        return !loader.isBusy() && !PopupsManager::hasOpenedPopups();
    });
}

Task<> TransitionManager::AwaitMainMenu() {
    co_await Session::waitUntilSceneLoaded(MAIN_SCENE);
    // Both scenes can be loaded at once, so the arrival of the menu alone isn't enough.
    co_await CaseWait([] { return !Scenes::Find(INITIAL_SCENE); });
}

Task<> TransitionManager::LoginAndReset() {
    std::string nickname = "QA" + std::to_string(Random::Game().Range(0, 1'000'000));
    co_await CloseEverything();
    Player::ResetProfile();
    // Marked before the initial scene is loaded, so that it already finds these two stages set.
    for (auto stage : {TutorialStage::BasicMovementTutorial, TutorialStage::WeaponChargeTutorial})
        Player::progress().setTutorialState(stage, 1);
    co_await Session::LoadScene(INITIAL_SCENE);
    co_await Session::waitUntilElementExist("InputField");
    Session::enterValueInField("InputField", nickname);
    co_await Session::tapElement("LoginButton");
    Player::progress().campaignSelectedCar = "Scout_IV";
    // Has to precede the next call, which reads the unshown experience: points added later would
    // stay unshown.
    CurrencyManager::AddXP(400);
    PlayerLevels::experience(
        PlayerLevels::unshownExperience());  // or the level-up would take the menu's place
    co_await AwaitMainMenu();
}

// Fights

namespace {

void LogFight(int number, int count) {
    Session::Log(Format("Started Fight: {0}/{1}", number, count));
}

Task<> EnterFight() {
    co_await Session::tapElement("Fight");
    co_await Session::waitUntilSceneLoaded(GAME_SCENE);
}

// Takes the name by value, since a coroutine would keep a mere reference to a caller's temporary
// across its waits. The second lets the next screen come up.
Task<> TapAndWait(std::string name) {
    co_await Session::tapElement(name);
    co_await CaseWait::Seconds(1);
}

// Plays one fight from its first tap through both result pages; the button forces the outcome.
Task<> Decide(std::string button) {
    co_await Session::tapElement("TapToFight");
    co_await Session::tapElement(button);
    co_await TapAndWait("NextButton");
    co_await TapAndWait("NextButton");
}

// Looks again after each second until the text is gone; outside the main scene it returns at once.
Task<> AwaitUnlockShow() {
    if (ScenesManager::activeSceneName() != MAIN_SCENE) co_return;
    co_await Session::waitUntilSceneLoaded(MAIN_SCENE);
    while (Session::elementExist("UnlockedText")) co_await CaseWait::Seconds(1);
}

// Asks for the parts in this order because closing one may bring up the next, such as a level-up
// after a victory. Parts that aren't there are passed over.
Task<> LeaveResult() {
    for (std::string part : {"Victory", "Defeat", "LevelUp"})
        if (Session::elementExist("PowerResultScreen/" + part)) co_await TapAndWait(part + "/NextButton");
}

}  // namespace

// Enters once and plays the fights in a row, without the main menu between them. After the last
// one it taps into the following fight, as the way out is through its menu.
Task<> TransitionManager::WinFight(int numberOfFights) {
    co_await EnterFight();
    for (int i = 1; i <= numberOfFights; ++i) {
        LogFight(i, numberOfFights);
        co_await Decide("Win");
    }
    for (const char* name : {"TapToFight", "MenuButton", "Button"}) co_await Session::tapElement(name);
    co_await Session::waitUntilSceneLoaded(MAIN_SCENE);
}

// Unlike after a win, each round begins and ends in the main menu.
Task<> TransitionManager::LoseFight(int numberOfFights) {
    for (int i = 1; i <= numberOfFights; ++i) {
        LogFight(i, numberOfFights);
        co_await EnterFight();
        co_await Decide("Lose");
        co_await Session::waitUntilSceneLoaded(MAIN_SCENE);
    }
}

Task<> TransitionManager::ExitFight(int numberOfFights) {
    for (int i = 1; i <= numberOfFights; ++i) {
        LogFight(i, numberOfFights);
        co_await EnterFight();
        co_await Session::tapElement("TapToFight");
        co_await TapAndWait("Menu");
        co_await Session::waitUntilSceneLoaded(MAIN_SCENE);
    }
}

// Finds the way to the game anew in each round, from whichever scene the last result has led to.
Task<> TransitionManager::PlayPowerRoad(int numberOfFights) {
    for (int i = 1; i <= numberOfFights; ++i) {
        LogFight(i, numberOfFights);
        co_await AwaitUnlockShow();
        co_await PassTo(GAME_SCENE);
        co_await Session::tapElement("Win");
        co_await Session::waitUntilElementExist("PowerResultScreen/Background");
        co_await LeaveResult();
    }
    Session::Log("Fights Completed > Go to Main Menu");
    co_await CaseWait::Frame();
}

// The result is compared literally; another word taps nothing and goes straight to the wait for
// the result screen.
Task<> TransitionManager::PlayLeague(int numberOfFights, std::string result) {
    co_await AwaitUnlockShow();
    if (ScenesManager::activeSceneName() != GAME_SCENE) co_await PassTo("LeagueController");
    for (int i = 1; i <= numberOfFights; ++i) {
        LogFight(i, numberOfFights);
        if (result == "win") co_await Session::tapElement("Win");
        if (result == "lost") co_await Session::tapElement("Lose");
        if (result == "quit") co_await PassTo(MAIN_SCENE);
        co_await Session::waitUntilElementExist("IntermediateResultScreen/Image");
        co_await LeaveResult();
    }
    Session::Log("Fights Completed");
    co_await CaseWait::Frame();
}

Task<> TransitionManager::LoadArena(std::string id) {
    // One holder serves repeated calls. The copy gets exactly the name that is looked for here.
    if (!Session::elementExist("ArenaMockHolder"))
        Copy(*Load<Object>("Mock/ArenaMockHolder")).name("ArenaMockHolder");
    // Chosen before the game opens, so that the scene can find it.
    ArenaMockHolder::Instance()->selectedArenaId(id);
    ScenesManager::OpenGame();
    co_await CaseWait::Frame();
}
