/*
 * Measures the whole game: its start, fights, the menu, reporting and memory. Fight, SeenFight,
 * SeenGarage, ReportingGame and Standing each bring a Game into a certain state by driving frames
 * in their constructors; the measures then drive further frames themselves and time or count them.
 * AtMenu instead lets the game run on its own until the first picture. A game starts only once in
 * a process, so measures that compare several starts fork through Apart.
 */
#include <GLES3/gl3.h>
#include <box2d/b2_world.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <ctime>
#include <fstream>

#include "benchmarks/Budget.h"
#include "benchmarks/DiskWaits.h"
#include "benchmarks/HeapRequests.h"
#include "benchmarks/game/Game.h"
#include "engine/device/Window.h"
#include "engine/graphics/BatchPainter.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Drawable.h"
#include "engine/graphics/DrawingOrder.h"
#include "engine/graphics/Renderer.h"
#include "engine/physics/Layers.h"
#include "engine/physics/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"
#include "game/arena/ArenaController.h"
#include "game/bots/BotController.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/SpawnController.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/cars/weapons/CarWeapons.h"
#include "game/core/scenes/LoadingManager.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/economy/screens/flying/ResourcesTransitionManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/screens/menu/CarScroll.h"
#include "game/services/analytics/AnalyticsController.h"

namespace {

double SecondsOn(clockid_t clock) {
    timespec now = {};
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

/// What the work takes of one core, whatever else the machine does.
double ProcessorSeconds(const std::function<void()>& work) {
    // The thread's own clock stands still while the thread sleeps or waits, and it leaves out the
    // work of other threads.
    const double start = SecondsOn(CLOCK_THREAD_CPUTIME_ID);
    work();
    return SecondsOn(CLOCK_THREAD_CPUTIME_ID) - start;
}

double SecondsSinceProcessBegan() {
    std::ifstream stream("/proc/self/stat");
    std::string word;
    // Field 22 is the moment the process began, in clock ticks since the machine booted: at 100
    // ticks a second, 12345 means 123.45 s. It therefore has to be taken from the clock that
    // counts from boot. Reading word by word needs a program name without spaces, since the name
    // is the second field.
    for (int i = 0; i < 22; ++i) stream >> word;
    return SecondsOn(CLOCK_BOOTTIME) - std::stod(word) / static_cast<double>(sysconf(_SC_CLK_TCK));
}

/// What the clock shows at the first picture of the main menu.
double AtMenu(double (*clock)()) {
    UseUnseenDisplay();
    // Made before the game and outside its block, so the folder is removed only when the game has
    // been destroyed.
    const ScratchFolder folder;
    double seconds = 0;
    {
        Game game({"--data", folder.path}, k::Scenes::MAIN_SCENE);
        Frame::Add(
            Stage::Picture,
            [&] {
                // Once a time is noted, later pictures leave it alone, even if some frames still
                // run before the game quits. Until then both the scene must be there and the
                // loading over.
                if (seconds > 0 || !Scenes::Find(k::Scenes::MAIN_SCENE) ||
                    LoadingManager::Instance()->isLoading())
                    return;
                // Waits until the driver has carried out its commands. Without this the clock
                // would show when they were handed over, not when the picture was done.
                glFinish();
                seconds = clock();
                Application::Quit();
            },
            Renderer::place + 200);
        game.Run();
    }
    return seconds;
}

double SecondsToMenu() {
    GoOnline();
    // Counts from the fork in main, since a process keeps its start time through exec. Loading the
    // program and its static initialisation are thus included.
    return AtMenu(SecondsSinceProcessBegan);
}

/// In a process of its own, since a game starts only once.
double Apart(const std::function<double()>& measure) {
    int ends[2];
    if (pipe(ends)) return NAN;
    double seconds = NAN;
    const pid_t process = fork();
    if (process == 0) {
        seconds = measure();
        // _exit leaves out destructors and output buffers that the child inherited from its
        // parent. The status is 1 if the write failed.
        _exit(write(ends[1], &seconds, sizeof(seconds)) < 0);
    }
    // The parent must close its copy of the writing end; otherwise read would wait for ever if the
    // child died without an answer.
    close(ends[1]);
    // A child that dies early gives an end of file and not an error, so the NAN from above stays.
    if (read(ends[0], &seconds, sizeof(seconds)) < 0) seconds = NAN;
    close(ends[0]);
    waitpid(process, nullptr, 0);
    return seconds;
}

double SecondsOfAStart(bool isOnline) {
    return Apart([isOnline] {
        // Read in the child, after the fork, so that unlike SecondsToMenu this leaves out the
        // loading of the program.
        const double start = Clock::Stopwatch();
        if (isOnline) GoOnline();
        return AtMenu(Clock::Stopwatch) - start;
    });
}

// The least that a program needs for a picture: a window, two shaders and one triangle. It gives
// StartAgainstEmptyWindow a yardstick from the same machine and driver.
double SecondsToATriangle() {
    UseUnseenDisplay();
    const double start = Clock::Stopwatch();
    Window window(Window::Kind::Seen, {1280, 720});
    const GLuint program = glCreateProgram();
    auto attach = [program](GLenum kind, const char* source) {
        const GLuint shader = glCreateShader(kind);
        glShaderSource(shader, 1, &source, nullptr);
        glCompileShader(shader);
        glAttachShader(program, shader);
    };
    // Places the corners by their number and needs no buffers: 0, 1 and 2 become (0, 0), (1, 0)
    // and (0, 1).
    attach(GL_VERTEX_SHADER,
           "#version 300 es\nvoid main() { gl_Position = vec4(gl_VertexID % 2, gl_VertexID / 2, 0, 1); }");
    attach(GL_FRAGMENT_SHADER, "#version 300 es\nout lowp vec4 pixel; void main() { pixel = vec4(1); }");
    glLinkProgram(program);
    glUseProgram(program);
    glClear(GL_COLOR_BUFFER_BIT);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    window.Present();
    // Ends the timing the same way as AtMenu does, so the two can be divided by each other.
    glFinish();
    return glGetError() == GL_NO_ERROR ? Clock::Stopwatch() - start : NAN;
}

double StartAgainstEmptyWindow() {
    // The two starts of a ratio follow each other directly, so a slow spell of the machine tends
    // to hit both. Of the 15 ratios the eighth in order counts, which keeps a few disturbed ones
    // out.
    std::vector<double> ratios;
    while (ratios.size() < 15) ratios.push_back(SecondsOfAStart(true) / Apart(SecondsToATriangle));
    return Median(ratios);
}

double OnlineAgainstOffline() {
    std::vector<double> ratios;
    while (ratios.size() < 25) ratios.push_back(SecondsOfAStart(true) / SecondsOfAStart(false));
    return Median(ratios);
}

/// Two bots from the moment when they may shoot.
class Fight : Game {
public:
    // Drives frames until the arena exists and its fight has started, so loading and the countdown
    // stay out of the measures. The arena is null at first and has to be checked before it is
    // asked.
    explicit Fight(const std::vector<std::string>& more = {}) : Game(Options(more), k::Scenes::GAME_SCENE) {
        while (!arena() || !arena()->IsFightStarted()) Frame::RunDriven();
    }
    // Runs before the destructors of Game and Application, so the scenes close while both still
    // stand.
    ~Fight() { Scenes::CloseAll(); }

    static ArenaController* arena() { return ArenaController::m_instance; }
    /// Until one of the two is dead, however long that takes.
    static bool isOver() { return arena()->IsResultShown(); }

private:
    static std::vector<std::string> Options(const std::vector<std::string>& more) {
        std::vector<std::string> options = {"--headless", "--seed", "1", "--fight", "Scout_IV", "Tank_I"};
        options.insert(options.end(), more.begin(), more.end());
        return options;
    }
};

double FightAgainstRealTime() {
    Fight fight;
    const double start = Clock::time();
    const double used = ProcessorSeconds([] {
        while (!Fight::isOver()) Frame::RunDriven();
    });
    // Game time divided by processor time: a fight of 300 s that takes 2 s of the core gives 150.
    return (Clock::time() - start) / used;
}

/// Shots that fly above both cars, as many as are missing.
void FillTheAir() {
    static const Ref<WeaponProjectile> original =
        Load<CarWeapons>("Car Weapons")->getById("MACHINEGUN_1")->projectileTemplate;
    ArenaController& arena = *Fight::arena();
    // Starts from the number of shots already flying: with 27 in the air, only 27, 28 and 29 are
    // spawned. Even numbers belong to player 1, odd ones to player 2.
    for (int i = arena.m_pool->ActiveCount(original->poolObject()); i < 30; ++i) {
        const int player = 1 + i % 2;
        BulletDescription shot;
        shot.template_ = original;
        // Each shot starts between 4 and 9.8 above its owner's car, by its number, so new ones
        // don't all lie on one line.
        shot.position =
            arena.GetOwnCar(player)->object().position() + Vector3(0, 4 + static_cast<float>(i) / 5, 0);
        shot.rotation = player == 1 ? 0 : 180;
        shot.layer = Layers::Named("Player" + std::to_string(player) + "Projectile");
        shot.startSpeed = 20;
        shot.despawnTime = 1;
        shot.playerNumber = player;
        arena.m_spawnController->Spawn(shot);
    }
}

double StepAgainstPhysics() {
    Fight fight;
    double began = 0, whole = 0, bare = 0;
    // The places 1000 here and -1000 below put the two clock readings next to the steps, so that
    // other work in the surrounding stages is left out.
    Frame::Add(Stage::BeforeSteps, [&] { began = Clock::Stopwatch(); }, 1000);
    // Box2D keeps only the profile of its latest step, in milliseconds. It is therefore added up
    // after each step, as a frame need not contain exactly one.
    Frame::Add(
        Stage::AfterStep,
        [&] { bare += static_cast<double>(World::Shared().box().GetProfile().step) / 1000; }, 1000);
    Frame::Add(Stage::AfterSteps, [&] { whole += Clock::Stopwatch() - began; }, -1000);
    while (!Fight::isOver()) {
        // Runs before the frame and so outside the timed stages; only what the shots cost in the
        // steps counts.
        FillTheAir();
        Frame::RunDriven();
    }
    return whole / bare;
}

/// Everything that a seen frame does but for the graphics driver's part.
double FrameMilliseconds() {
    Fight fight;
    DrawingOrder order;
    BatchPainter painter;
    auto draw = [&](const Camera* camera) {
        // Without a camera the matrix is the identity.
        painter.Begin(camera, camera ? camera->viewToWorld().Inverse() : Matrix());
        for (Drawable* drawable : order.Now())
            if (drawable->IsSeenBy(camera)) drawable->Draw(painter);
        painter.Finish();
    };
    Frame::Add(
        Stage::Picture,
        [&] {
            // Draws once for each camera and then once without any, for the drawables that
            // IsSeenBy accepts with null.
            for (Camera* camera : Camera::all()) draw(camera);
            draw(nullptr);
        },
        Renderer::place);
    Frame::isSeen(true);
    int frames = 0;
    // The refilling of the air counts as well, since it runs inside the work. The total is divided
    // by the number of frames in the fight.
    const double used = ProcessorSeconds([&] {
        for (; !Fight::isOver(); ++frames) {
            FillTheAir();
            Frame::RunDriven();
        }
    });
    return 1000 * used / frames;
}

double BotMilliseconds() {
    Fight fight;
    // Control is off for both sides, and the loop below asks each bot to think once a frame by
    // itself. That way the clock covers UpdateAi alone and not the frame around it.
    for (int side : {1, 2}) Fight::arena()->SetControlType(side, ArenaController::ControlType::Off);
    const std::vector<BotController*> bots = FindAll<BotController>();
    double used = 0;
    int frames = 0;
    for (; !Fight::isOver(); ++frames) {
        Frame::RunDriven();
        const double start = Clock::Stopwatch();
        for (BotController* bot : bots) bot->UpdateAi();
        used += Clock::Stopwatch() - start;
    }
    return 1000 * used / frames;
}

/// The number of requests in most frames; those in which something new turns up are left aside.
double SteadyRequests() {
    // Called before the fight is built, so the back end is there from the start of the game.
    GoOnline();
    Fight fight;
    // The vector grows only after a count has been returned, so its own requests don't appear in
    // the figures. A median of 0 means that more than half of the frames asked for nothing, or at
    // least half in an even number of them.
    std::vector<size_t> requests;
    while (!Fight::isOver()) requests.push_back(HeapRequests([] { Frame::RunDriven(); }));
    return static_cast<double>(Median(requests));
}

/// A fight that is drawn without a graphics card.
struct SeenFight : Fight {
    SeenFight() : Fight({"--picture", "/dev/null"}) {
        // Nobody shows these pictures, so the driver would put off the work for ever.
        Frame::Add(Stage::Picture, glFinish, Renderer::place + 50);
        Frame::isSeen(true);
        // Sixty frames pass before a measure begins, so the first pictures with their one-time
        // work are left out.
        Frame::RunDriven(60);
    }
};

double FramesInSecond() {
    SeenFight fight;
    std::vector<double> seconds;
    while (seconds.size() < 100) {
        const double start = Clock::Stopwatch();
        FillTheAir();
        Frame::RunDriven();
        seconds.push_back(Clock::Stopwatch() - start);
    }
    // The median frame decides: 60 pictures a second need one of at most 16.7 ms. Refilling the
    // air is part of that time.
    return 1 / Median(seconds);
}

/// The main menu, drawn without a graphics card.
struct SeenGarage : Game {
    // The car scroll appears only after loading, so frames run until it is found. Another 120
    // drawn frames follow before a measure begins.
    SeenGarage() : Game({"--headless", "--seed", "1", "--picture", "/dev/null"}, k::Scenes::MAIN_SCENE) {
        while (!Find<CarScroll>()) Frame::RunDriven();
        Frame::Add(Stage::Picture, glFinish, Renderer::place + 50);
        Frame::isSeen(true);
        Frame::RunDriven(120);
    }
    ~SeenGarage() { Scenes::CloseAll(); }
};

double SteadyGarageRequests() {
    SeenGarage garage;
    std::vector<size_t> requests;
    Frame::isSeen(false);  // the driver's own requests are not ours
    while (requests.size() < 100) requests.push_back(HeapRequests([] { Frame::RunDriven(); }));
    return static_cast<double>(Median(requests));
}

double GarageFramesInSecond() {
    SeenGarage garage;
    std::vector<double> seconds;
    while (seconds.size() < 200) {
        const double start = Clock::Stopwatch();
        // Scrolls in frames 0, 20, 40 and so on, ten times in 200 frames, so that the garage keeps
        // moving while it is timed.
        if (seconds.size() % 20 == 0) Find<CarScroll>()->ScrollRight();
        Frame::RunDriven();
        seconds.push_back(Clock::Stopwatch() - start);
    }
    return 1 / Median(seconds);
}

/// Logged in, and with nothing left that waited for the attribution.
class ReportingGame : Game {
public:
    ReportingGame() : Game({"--headless"}, k::Scenes::MAIN_SCENE) {
        // The base class has already started the game here, so the back end joins a running one.
        // The 200 frames give the login time to finish.
        GoOnline();
        Frame::RunDriven(200);
    }
    ~ReportingGame() { Scenes::CloseAll(); }

    static void Report() {
        AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "SHOP_SCREEN_SHOWN",
                                      {{"reason", "button"}});
    }
};

double EventMilliseconds() {
    ReportingGame game;
    std::vector<double> seconds;
    // The frame runs in the loop's last part, between two timings, so only the call to Report is
    // measured.
    for (; seconds.size() < 100; Frame::RunDriven())
        seconds.push_back(ProcessorSeconds(ReportingGame::Report));
    return Median(seconds) * 1000;
}

double DiskWaitsOfEvents() {
    ReportingGame game;
    // Here the frames belong to the counted work, so a wait that an event puts off to a later
    // frame is found too. Waits on other threads don't count.
    return static_cast<double>(DiskWaits([] {
        for (int i = 0; i < 100; ++i, Frame::RunDriven()) ReportingGame::Report();
    }));
}

double Megabytes() {
    SeenFight fight;
    for (int frame = 0; !Fight::isOver(); ++frame) {
        // Draws one frame in thirty, so that what drawing keeps in memory is in the figure
        // although most frames go undrawn.
        Frame::isSeen(frame % 30 == 0);
        Frame::RunDriven();
    }
    // Read while the fight still stands; its destructor runs only after the value has been taken.
    return MegabytesInUse();
}

/// A new player's game, some seconds after this scene has opened.
class Standing : Game {
public:
    explicit Standing(const std::string& scene) : Game({"--headless", "--seed", "1"}, scene) {
        while (!Scenes::Find(scene) || LoadingManager::Instance()->isLoading()) Frame::RunDriven();
        // Three more seconds at 60 frames a second, after the scene is there and the loading is
        // over.
        Frame::RunDriven(180);
    }
    ~Standing() { Scenes::CloseAll(); }
};

/// With a box that hops, against the same menu without the buttons.
double BoxButtonRequests() {
    Standing menu(k::Scenes::MAIN_SCENE);
    // Lets 180 frames pass after each change to the menu, then takes the median of 300 frames, so
    // that the change itself doesn't count.
    auto steadyRequests = [] {
        Frame::RunDriven(180);
        std::vector<size_t> requests;
        while (requests.size() < 300) requests.push_back(HeapRequests([] { Frame::RunDriven(); }));
        return static_cast<double>(Median(requests));
    };
    CurrencyManager::TryAddRegularKeys(25, "speed", true);
    const double withButtons = steadyRequests();
    // Hides the buttons and counts the same menu again. With 7 requests before and 5 after, the
    // buttons' share would be 2.
    FindObject("Boxes/Row")->active(false);
    return withButtons - steadyRequests();
}

double ObjectsOfASecondFlight() {
    using namespace ResourcesTransition;
    Standing menu(k::Scenes::MAIN_SCENE);
    // Frames have to run for the loading to go on, so the loop drives one for each time it asks.
    for (auto loading = Scenes::Load("Flights"); !loading->isDone();) Frame::RunDriven();
    Frame::RunDriven(60);
    // Sends 100 coins from the source to the wallet, gives them 300 frames to arrive, and counts
    // the pooled objects below the roots of all open scenes.
    auto fly = [] {
        Find<ResourcesTransitionManager>()->Fly(Currency::Gold, 100, PositionWrapper(*FindObject("Source")),
                                                PositionWrapper(*FindObject("FlightsWallet")));
        Frame::RunDriven(300);
        size_t pooled = 0;
        for (Scene* scene : Scenes::open())
            for (Object* root : scene->roots()) pooled += root->GetAllBelow<PoolObject>(true).size();
        return static_cast<double>(pooled);
    };
    // The first flight may create what it needs. If the second takes back the same objects, the
    // count stays and the difference is 0. The variable fixes the order, since the operands of a
    // minus may be evaluated either way round.
    const double afterFirst = fly();
    return fly() - afterFirst;
}

const Budget boxes("memory requests of the box buttons in a steady menu frame", Budget::AtMost, 0, "",
                   BoxButtonRequests);
const Budget flight("objects created by a second flight of 100 coins", Budget::AtMost, 0, "",
                    ObjectsOfASecondFlight);
const Budget menu("start to the first picture of the main menu", Budget::AtMost, 0.8, "s", SecondsToMenu);
const Budget online("start to the first picture of the main menu, with the local back end against without",
                    Budget::AtMost, 1.05, "x", OnlineAgainstOffline);
const Budget empty("start to the first picture of the main menu against an empty window", Budget::AtMost, 3,
                   "x", StartAgainstEmptyWindow);
const Budget fight("a fight without a window against real time, on one core", Budget::AtLeast, 150, "x",
                   FightAgainstRealTime);
const Budget step("a fight step with 30 shots in the air against the bare physics step", Budget::AtMost, 2,
                  "x", StepAgainstPhysics);
const Budget frame("processor time of a busy fight's frame without the graphics driver", Budget::AtMost, 2,
                   "ms", FrameMilliseconds);
const Budget bots("what two bots think in a frame", Budget::AtMost, 0.01, "ms", BotMilliseconds);
const Budget pictures("pictures a second in a busy fight without a graphics card", Budget::AtLeast, 60, "",
                      FramesInSecond);
const Budget garagePictures("pictures a second in a scrolling garage without a graphics card",
                            Budget::AtLeast, 60, "", GarageFramesInSecond);
const Budget garageRequests("memory requests in a steady frame of the garage", Budget::AtMost, 0, "",
                            SteadyGarageRequests);
const Budget event("the main thread's time for one server event", Budget::AtMost, 0.5, "ms",
                   EventMilliseconds);
const Budget eventWaits("the main thread's waits for the disk while 100 events are logged", Budget::AtMost, 0,
                        "", DiskWaitsOfEvents);
const Budget memory("memory in a fight without a graphics card", Budget::AtMost, 150, "MB", Megabytes);
const Budget requests("memory requests in a steady frame of a fight", Budget::AtMost, 0, "", SteadyRequests);

}  // namespace
