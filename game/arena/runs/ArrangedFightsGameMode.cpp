/*
 * Runs a series of fights between two bots from command line options and prints one line of JSON
 * for each. Options are read where they are needed: the arena before a scene opens, machines and
 * level in `Setup`. Each round then seeds the random numbers and notes the start time, and its end
 * prints the result from the cars and the meter. After that the run either quits or picks the next
 * arena and opens the game scene again, with the static count of fights carrying over.
 */
#include "game/arena/runs/ArrangedFightsGameMode.h"

#include <algorithm>
#include <cstdio>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/base/Format.h"
#include "engine/device/Application.h"
#include "engine/device/Option.h"
#include "engine/objects/Json.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "game/arena/ArenaController.h"
#include "game/arena/ArenaMockHolder.h"
#include "game/arena/CustomArena.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/arena/runs/FightMeter.h"
#include "game/cars/body/Car.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/configuration/Config.h"
#include "game/configuration/loading/VornConfigServerDataLoader.h"
#include "game/core/scenes/ScenesManager.h"

static const Option fight("--fight", "LEFT RIGHT",
                          "two bots fight with these machines, a line of JSON a fight");
static const Option level("--level", "N", "of both machines in these fights, from 0; 5 unless given");
static const Option arena("--arena", "ID[,ID...]", "where they fight, by turns");
static const Option repeat("--repeat", "N", "so many of them");

bool ArrangedFightsGameMode::isWanted() {
    return fight.isGiven();
}

// Splits at commas: "A,B" gives two ids, an empty text gives none, and "A,,B" keeps an empty id in
// the middle.
static std::vector<std::string> Arenas() {
    std::vector<std::string> arenas;
    std::istringstream list(arena.text());
    for (std::string id; std::getline(list, id, ',');) arenas.push_back(id);
    return arenas;
}

void ArrangedFightsGameMode::CheckOptions() {
    if (!arena.isGiven()) return;
    std::vector<std::string> known;
    if (auto document = Config::Loader().LoadCachedDataAsync().Result())
        for (const auto& row : document->arenas) known.push_back(row.uniqId);
    // Ids are compared whole and with their case, and the first list that `Expect` gets is that of
    // all cached arenas.
    for (const std::string& id : Arenas())
        if (!std::ranges::count(known, id)) arena.Expect(known);
}

/// For the next fight.
static void ChooseArena(int foughtBefore) {
    const std::vector<std::string> arenas = Arenas();
    if (arenas.empty()) return;
    // The remainder takes the arenas in turn: with two of them, fights 0, 1 and 2 go to the first,
    // the second and the first again.
    ArenaMockHolder::Instance()->selectedArenaId(arenas[static_cast<size_t>(foughtBefore) % arenas.size()]);
}

void ArrangedFightsGameMode::Prepare() {
    Create<ArenaMockHolder>("ArenaMockHolder");
    // The holder has to be created first, since the choice is stored through its `Instance()`.
    ChooseArena(0);
}

/// Ends the run with this frame, in which something else stands in for what was ordered.
static void Refuse(const std::string& reason) {
    // Goes to stderr, since stdout carries the lines of JSON that other programs may read.
    std::fprintf(stderr, "%s\n", reason.c_str());
    Application::Quit(2);
}

static std::string MachineOf(int side) {
    // Sides count from 1, the words of the option from 0: side 1 takes LEFT, side 2 takes RIGHT.
    const std::string& id = fight.text(static_cast<size_t>(side - 1));
    if (Config::Instance()->GetPresetSettings(id)) return id;
    std::string known;
    for (const auto& preset : Config::MachinePresets()) known += " " + preset.id;
    Refuse(Format("there is no machine \"{0}\", only{1}", id, known));
    // The caller still needs a machine that exists until the program has quit, so the first preset
    // fills in.
    return Config::MachinePresets().front().id;
}

static int LevelOfBoth() {
    constexpr int usual = 5;
    int wanted = level.number(usual);
    auto count = static_cast<int>(Config::MachineProgression().size());
    // Levels are indexes into the progression: with 10 entries, 0 to 9 pass and 10 is refused.
    if (wanted >= 0 && wanted < count) return wanted;
    Refuse(Format("there is no level {0}, only 0 to {1}", wanted, count - 1));
    return usual;
}

void ArrangedFightsGameMode::Setup(GameModeManager& manager) {
    // The meter has to be there before the first round, because `OnNewRound` and `OnRoundFinished`
    // use it without a check.
    m_meter = &FightMeter::Add();
    // Read once for both sides, so a wrong level is reported once and the machines can't differ in
    // level.
    int level = LevelOfBoth();
    for (int side : {1, 2}) manager.AddCarForPlayer(side, {MachineOf(side), -1, level});
}

/// By its seed each fight can be played again alone, since each has a scene of its own.
bool ArrangedFightsGameMode::OnNewRound(GameModeManager&, bool, bool, bool) {
    // Counts finished fights, so the first gets the run's own seed and the third that seed plus 2.
    m_meter->SeedFight(static_cast<size_t>(s_fought));
    m_start = Clock::Stopwatch();
    return false;
}

// `parts` is the number of steps in a unit: 12.34 with 10 parts becomes 123 / 10, which is 12.3.
static double Rounded(double value, double parts) {
    return std::round(value * parts) / parts;
}

static Json Describe(const Car& car, const FightMeter::Side& side) {
    Json damage = Json::object();
    for (auto& [source, amount] : side.damage) damage[source] = std::lround(amount);
    // The cast is there because `analytics()` is called on a car that can be changed; the counts
    // are copied and the car is otherwise only read.
    const Car::CarAnalytics counted = const_cast<Car&>(car).analytics();
    return {{"car", car._carId()},
            {"level", car.level()},
            {"health", std::lround(car._health())},
            {"damage", damage},
            {"hits", side.hits},
            {"dodges", side.dodges},
            {"jumps", side.jumps},
            {"dashes", counted.dash},
            {"stomps", counted.stomp},
            {"stompsOfOneJump", side.mostStomps},
            {"secondsInBand", Rounded(side.inBand, 10)},
            {"secondsStanding", Rounded(side.standing, 10)},
            {"longestOnSpot", Rounded(side.longestOnSpot, 10)},
            {"longestAloft", Rounded(side.longestAloft, 10)}};
}

void ArrangedFightsGameMode::OnRoundFinished(Car& player1Car, Car& player2Car) {
    double seconds = ArenaController::m_instance->fightTime();
    // Only the second car is asked, so if both are dead the winner is 1.
    Json line = {{"winner", player2Car.IsDead() ? 1 : 2},
                 {"matchSeconds", Rounded(seconds, 100)},
                 {"wallSeconds", Rounded(Clock::Stopwatch() - m_start, 1000)},
                 {"seed", m_meter->seed()},
                 {"arena", ArenaController::m_instance->Arena()->object().name()},
                 {"left", Describe(player1Car, m_meter->side(1))},
                 {"right", Describe(player2Car, m_meter->side(2))}};
    std::puts(line.dump().c_str());

    GameModeManager::Instance()->SetModeResult(GameResult::Won);
    // A pipe or file would otherwise hold the line back in a buffer; this way a reader gets each
    // fight as it ends.
    std::fflush(stdout);
    // The count goes up before the test: with `--repeat 3` it reaches 1, 2 and 3, and the third
    // fight quits. Without the option one fight is enough.
    if (++s_fought >= repeat.number(1)) return Application::Quit();
    // Has to come before the scene opens, and uses the raised count, so the next fight gets the
    // next arena.
    ChooseArena(s_fought);
    ScenesManager::OpenGame();
}
