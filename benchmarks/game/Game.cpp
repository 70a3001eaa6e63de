/*
 * Starts the game inside a benchmark and offers helpers for its surroundings: environment
 * variables, a folder, a back end and counts. The public constructor turns the options into a
 * command line, passes it to Application through the private one, and then loads the initial
 * scene. Whatever must hold during the start, such as the unseen display, has to be set before a
 * Game is built.
 */
#include "benchmarks/game/Game.h"

#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/base/Log.h"
#include "engine/scenes/Scenes.h"
#include "game/arena/runs/FightRuns.h"
#include "game/configuration/Config.h"
#include "game/core/EventManager.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/network/ServerEvents.h"
#include "game/network/ServerTime.h"
#include "game/start/BackEndAtHome.h"
#include "game/start/Login.h"

// The pointers lead into the caller's strings and hold only while these live unchanged. The name
// is static so that it outlasts the call.
static std::vector<char*> CommandLine(std::vector<std::string>& options) {
    static char name[] = "speed";
    std::vector<char*> line = {name};
    for (std::string& option : options) line.push_back(option.data());
    return line;
}

Game::Game(std::vector<std::string> options, const std::string& scene) : Game(CommandLine(options)) {
    Log::consoleLevel(Log::Level::Warning);
    GameComponentsLocator::CreateInstance();
    // Set before the initial scene loads, as are the locator and the prepared runs.
    Login::sceneInstead = scene;
    if (FightRuns::isWanted()) FightRuns::Prepare();
    Scenes::Load(k::Scenes::INITIAL_SCENE);
}

Game::~Game() {
    BackEnd::GoOffline();
}

// The process number keeps two processes that run at the same time apart. Only the path is made up
// here; no folder is created.
ScratchFolder::ScratchFolder()
    : path(std::filesystem::temp_directory_path() / ("speed-" + std::to_string(getpid()))) {}

ScratchFolder::~ScratchFolder() {
    // Removes the path itself and its neighbour ending in .key. remove_all accepts a path that
    // doesn't exist.
    for (const char* ending : {"", ".key"}) std::filesystem::remove_all(path + ending);
}

void GoOnline() {
    BackEnd::GoOnline(std::make_shared<BackEndAtHome>());
}

void UseUnseenDisplay() {
    // The 1 replaces what the shell has set, while the 0 further down keeps a sound driver that is
    // already chosen.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("DISPLAY", "none", 1);
    // A machine without sound would otherwise be spared what sounds cost a player.
    setenv("ALSOFT_DRIVERS", "null", 0);
}

double MegabytesInUse() {
    std::ifstream stream("/proc/self/status");
    // RssAnon leaves out memory that is backed by files. The value is in kB; without such a line
    // the result is 0.
    std::string word;
    while (stream >> word && word != "RssAnon:") continue;
    double kilobytes = 0;
    stream >> kilobytes;
    return kilobytes / 1024;
}

static int Count(std::span<Object* const> objects) {
    int count = 0;
    for (Object* object : objects) count += 1 + Count(object->children());
    return count;
}

int CountObjects() {
    int count = Count(Scenes::persistent().roots());
    for (Scene* scene : Scenes::open()) count += Count(scene->roots());
    return count;
}

void RunAllOffers() {
    std::vector<Server::Offer> offers;
    for (const auto& row : Config::rawOffers())
        offers.push_back({row.id, ServerTime::GetTimestamp() + 86'400'000});
    EventManager::Raise(Server::OnOffers(offers));
}
