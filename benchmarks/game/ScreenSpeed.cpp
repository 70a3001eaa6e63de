/*
 * A scripted new player goes through the game's screens by touches, key presses and direct calls,
 * while six budgets measure time, memory, heap requests and leftover objects. The tour works
 * through two hooks: `frame` runs each frame, and `seen` gets a name once a screen has stood. Each
 * measuring function builds its own tour, swaps hooks where it needs to after the constructor has
 * reached the main menu, and boils the readings down to one number. Popups, menus and whole series
 * leave the main menu open for the next part.
 */
#include <GLES3/gl3.h>

#include <cstdio>
#include <future>
#include <thread>

#include "benchmarks/Budget.h"
#include "benchmarks/HeapRequests.h"
#include "benchmarks/IdleDriver.h"
#include "benchmarks/game/Game.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/graphics/Renderer.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Reach.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"
#include "game/configuration/Config.h"
#include "game/core/scenes/SceneLoader.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/rewards/RewardOpening.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/screens/road/LevelUpController.h"
#include "game/garage/screens/upgrade/UpgradeCarWindowOpener.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/network/requests/ServerAuthorization.h"
#include "game/player/Player.h"
#include "game/services/ads/AdsManager.h"
#include "game/start/BackEndAtHome.h"
#include "game/store/offers/OffersManager.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/screens/vip/VIPSceneOpener.h"
#include "game/ui/popups/PopupsManager.h"
#include "standins/backend/Host.h"

namespace {

using namespace k::Scenes;

/// A new player who looks at every screen and fights in every room.
class Tour : Game {
public:
    /// Runs each frame in place of `Step`, to measure it.
    std::function<void()> frame = Step;
    /// Called when a screen has stood for a second.
    std::function<void(const std::string& name)> seen = [](const std::string&) {};

    // The hooks still hold their defaults here, so login and the way to the main menu are run but
    // not measured.
    explicit Tour(const std::vector<std::string>& options) : Game(options, MAIN_SCENE) {
        GoOnline();
        Until([] { return Scenes::Find(MAIN_SCENE) && ServerAuthorization::IsLoggedIn(); });
        Pass(2);
    }
    // Runs before the base class is destroyed, so the scenes close while the game beneath them
    // still stands.
    ~Tour() { Scenes::CloseAll(); }

    static void Step() { Frame::Run(1.0 / 60); }

    void SeeAll() {
        SeeMenus();
        SeePopups();
        for (int room = 0; room < rooms; ++room) SeeRoom(room);
    }

    /// From the main menu into the second fight of a series.
    void BeginSeries(int room, int loser = 1) {
        CurrencyManager::ChangeCurrencyValue(Currency::Gold, 1000, "speed");
        if (FindObject("RateMePopup")) Back();
        Tap("PlayButton");
        Stay(COMPETITIVE_LEAGUES);
        Tap("FightButton");
        Pass(1);
        seen("the search");
        // Set after the search has stood for a second and before the fight is awaited. Rooms count
        // from 0 here but from 1 in the reported name, so room 0 is seen as "room 1".
        Player::progress().selectedRoomId = room;
        AwaitFight();
        Pass(1);
        seen("room " + std::to_string(room + 1));
        Defeat(loser);
        AwaitFight();
    }

    // Needs a series in its second fight. Player 1 also lost the first one by BeginSeries'
    // default, so this second loss ends the series in defeat.
    void EndSeries() {
        Defeat(1);
        Until([] { return Reach::For("Defeat/NextButton"); }, "the result");
        seen("the result");
        ScenesManager::OpenMainMenu();
        Stay(MAIN_SCENE);
    }

    void SeeLeaderboard() {
        CompetitiveLeagueController::OpenLeaderboard(LeaderboardMode::Manual).Forget();
        Visit(COMPETITIVE_LEADERBOARD);
    }

    // The product is cut to whole frames: 0.5 gives 30 and 65 gives 3900. They go through `frame`,
    // so a measuring hook sees the waiting too.
    void Pass(float seconds) {
        for (int i = 0; i < static_cast<int>(seconds * 60); ++i) frame();
    }

    void SeeMenus() {
        RunAllOffers();
        StoreController::OpenStore("speed").Forget();
        Visit(SHOP);
        OffersManager::ShowOffer(OffersManager::activeOfferIds().at(0), "speed").Forget();
        Visit(OFFERS_PLATE);
        Find<VIPSceneOpener>()->Open();
        Visit(VIP_PLATE);
        Find<UpgradeCarWindowOpener>()->Show(Config::Settings()->presetCarIds.at(0));
        Visit(UPGRADE_CAR);
        SeeLeaderboard();
        const Gacha::Box box = GachaManager::GetGachaBox("regular_box");
        RewardOpening::Show(box, box->ChooseReward(), false, false).Forget();
        Visit(REWARD_OPENING);
        ScenesManager::OpenPrizeMachine();
        Visit(PRIZE_MACHINE);
        LevelUp::LevelUpController::TryOpenLevelUp().Forget();
        Visit(LEVEL_UP);
        ScenesManager::OpenXpRoad();
        Stay(XP_ROAD);
        ScenesManager::OpenMainMenu();
        Stay(MAIN_SCENE);
    }

    void SeePopups() {
        // The popup is shown while the arguments are evaluated, so SeePopup starts with it already
        // requested.
        for (std::string name :
             {"settings", "community", "gift", "no-ads", "no-ads-thanks", "rate-me", "feedback"})
            SeePopup(name, PopupsManager::Show(*Load<UnmanagedPopup<>>("popups/" + name)));
        SeePopup("lack", CurrencyManager::TrySpendCurrency(Currency::Gold, 1'000'000, "speed"));
        AdsManager::ShowRewardedVideo(nullptr, {"speed", "speed"});
        Until([] { return FindObject("CloseAdButton"); }, "an advert");
        Pass(1);
        seen("an advert");
        // Nothing here taps the button; the tour waits until it goes by itself.
        Until([] { return !FindObject("CloseAdButton"); }, "the advert's end");
        Pass(0.5f);
        seen(MAIN_SCENE);
    }

    /// Only as the last of all: a league's end and a victory bring shows that take the menu.
    void SeeSuccesses() {
        auto* host = std::dynamic_pointer_cast<BackEndAtHome>(BackEnd::home())->host();
        const auto change =
            std::async(std::launch::async, [host] { host->SetLeague("silver_2", 100'000, 2); });
        // Polling with a wait of zero keeps the frames running while the other thread changes the
        // league; a plain get() would hold them up until it was done.
        Until([&] { return change.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
        CompetitiveLeagueController::Instance()->RequestLeagueAndPlace();
        Pass(0.5f);
        CompetitiveLeagueController::OpenLeaderboard(LeaderboardMode::Manual).Forget();
        Until([] { return Reach::For("Elements/Safe/NextButton"); }, "the league's end");
        Pass(1);
        seen("a league's end");
        // Each round taps once and lets 30 frames pass, so the limit allows 100 taps. Unlike in
        // Until, reaching it does not abort the tour.
        for (int frames = 0; FindObject("Results") && frames < 3000; frames += 30) {
            TouchAt(Reach::For("NextButton") ? Reach::For("NextButton").place : Screen::size() / 2);
            Pass(0.5f);
        }
        seen("its box and the promotion");
        Visit(COMPETITIVE_LEADERBOARD);

        // Player 2 loses both fights, so this series ends in victory.
        BeginSeries(rooms - 1, 2);
        Defeat(2);
        Until([] { return Reach::For("Victory/NextButton"); }, "the victory");
        seen("the victory");
    }

    void SeeRoom(int room) {
        BeginSeries(room);
        EndSeries();
    }

private:
    static constexpr int rooms = 6;

    void Stay(const char* scene) {
        Until([scene] { return Scenes::Find(scene); }, scene);
        Pass(1);
        seen(scene);
    }

    // The main menu is reported after the unloading, so the frames of closing count for the menu
    // and not for the screen opened next.
    void Visit(const char* scene) {
        Stay(scene);
        SceneLoader::instance().UnloadScene(scene);
        Pass(0.5f);
        seen(MAIN_SCENE);
    }

    // The answer is awaited after CloseAll, so a popup that closes without completing its answer
    // aborts the tour.
    void SeePopup(const std::string& name, const auto& answer) {
        Pass(1);
        seen("popup " + name);
        PopupsManager::CloseAll();
        Until([&] { return answer.isDone(); }, "the end of " + name);
    }

    // Checking for a result keeps out the fight just finished, whose arena may still be there when
    // the tour waits for the next one.
    void AwaitFight() {
        Until([] {
            auto* arena = ArenaController::m_instance.get();
            return arena && arena->IsFightStarted() && !arena->IsResultShown();
        });
    }

    void Defeat(int player) {
        ArenaController::m_instance->GetOwnCar(player)->SetCurrentHealth(0);
        Until([] { return FindObject("PowerResultScreen/Round"); });
    }

    void Tap(const char* name) {
        Until([name] { return Reach::For(name); }, name);
        TouchAt(Reach::For(name).place);
    }

    // Press and release each get a frame of their own, as code that looks once a frame could miss
    // a touch that began and ended within one.
    void TouchAt(Vector2 place) {
        Pointers::Down(0, place);
        frame();
        Pointers::Up(0, place);
        frame();
    }

    void Back() {
        Input::Press(Key::Escape);
        frame();
        Input::Release(Key::Escape);
    }

    // The condition is checked before the first frame, so one already met costs none. The limit of
    // 3000 frames is 50 seconds of game time; then the tour aborts with what it waited for and the
    // active scene, instead of hanging.
    void Until(const auto& condition, const std::string& what = "the next step") {
        for (int frames = 0; !condition(); ++frames) {
            if (frames > 3000)
                Abort("the tour waits in vain for " + what + " in " + Scenes::active()->name(), 2);
            frame();
        }
    }
};

const std::vector<std::string> undrawn = {"--headless", "--seed", "1"};
const std::vector<std::string> drawn = {"--headless", "--seed", "1", "--picture", "/dev/null"};

/// With SCREENS set, the lines of this file also tell each screen's own figure.
void Detail(const std::string& screen, double figure) {
    if (std::getenv("SCREENS")) std::printf("    %-30s %6.1f\n", screen.c_str(), figure);
}

// LongestFrame asks this before and after a step, to recognise the one that built the fight.
bool IsFightBuilt() {
    return ArenaController::instance() && ArenaController::instance()->GetOwnCar(1);
}

/// In a window and at a player's pace, since only there the workers run beside the frames.
double LongestFrame() {
    UseUnseenDisplay();
    const ScratchFolder folder;
    // Declared after the folder and so destroyed before it: the scenes close while the folder
    // object is still alive.
    Tour tour({"--seed", "1", "--data", folder.path});
    IdleDriver();
    // What the tour itself opens between two frames counts for the second.
    double here = 0, longest = 0, start = Clock::Stopwatch();
    tour.frame = [&] {
        const auto due = std::chrono::steady_clock::now() + std::chrono::milliseconds(16);
        const bool hadFight = IsFightBuilt();
        Tour::Step();
        // Leaves out the frame in which the fight comes into being, with no car before the step
        // and one after it.
        if (hadFight || !IsFightBuilt()) here = std::max(here, 1000 * (Clock::Stopwatch() - start));
        // A step of 5 ms is followed by about 11 ms of sleep, one over 16 ms by none. The
        // stopwatch restarts after the sleep, so the pause is not measured.
        std::this_thread::sleep_until(due);
        start = Clock::Stopwatch();
    };
    tour.seen = [&](const std::string& screen) {
        Detail(screen, here);
        // Setting `here` back to 0 starts the next screen afresh. A frame counts only once a later
        // `seen` collects it.
        longest = std::max(longest, std::exchange(here, 0));
    };
    tour.SeeMenus();
    tour.SeePopups();
    tour.SeeRoom(0);
    tour.SeeSuccesses();
    return longest;
}

/// Draws only now and then: enough for all pictures to be needed.
void DrawSome(Tour& tour) {
    // Nobody shows these pictures, so the driver would put off the work for ever.
    Frame::Add(Stage::Picture, glFinish, Renderer::place + 50);
    tour.frame = [] {
        Frame::isSeen(Clock::frame() % 30 == 0);
        Tour::Step();
    };
}

double FramesInHeaviestScreen() {
    Tour tour(drawn);
    DrawSome(tour);
    double least = INFINITY;
    tour.seen = [&](const std::string& screen) {
        std::vector<double> seconds;
        // Steps directly, because `tour.frame` would set isSeen again from the frame number and
        // leave most of the 15 samples undrawn.
        for (Frame::isSeen(true); seconds.size() < 15;) {
            const double start = Clock::Stopwatch();
            Tour::Step();
            seconds.push_back(Clock::Stopwatch() - start);
        }
        // A median step of 0.02 s gives 50 pictures a second, and a single slow step does not
        // decide the figure.
        Detail(screen, 1 / Median(seconds));
        least = std::min(least, 1 / Median(seconds));
    };
    tour.SeeAll();
    return least;
}

double MegabytesAfterARound(Tour& tour) {
    tour.seen = [](const std::string& screen) { Detail(screen, MegabytesInUse()); };
    tour.SeeAll();
    return MegabytesInUse();
}

double MegabytesAfterAll() {
    Tour tour(drawn);
    DrawSome(tour);
    return MegabytesAfterARound(tour);
}

double GrowthInSecondRound() {
    Tour tour(drawn);
    DrawSome(tour);
    // Which machines were met last is chance, and their pictures stay for a minute.
    auto settled = [&tour] {
        MegabytesAfterARound(tour);
        tour.Pass(65);
        Detail("a minute later", MegabytesInUse());
        return MegabytesInUse();
    };
    // Taken in a statement of its own, since C++ does not fix which side of a division is
    // evaluated first. Going from 100 MB to 104 MB gives 4.
    const double first = settled();
    return 100 * (settled() / first - 1);
}

// BeginSeries returns once the second fight has started, so sampling begins there and covers 300
// frames, five seconds of game time. With the median, a few frames that request memory do not
// raise the figure.
double RequestsInSecondFight() {
    Tour tour(undrawn);
    tour.BeginSeries(0);
    std::vector<size_t> requests;
    while (requests.size() < 300) requests.push_back(HeapRequests(Tour::Step));
    return static_cast<double>(Median(requests));
}

double ObjectsLeftOver() {
    Tour tour(undrawn);
    auto play = [&] {
        tour.SeeRoom(0);
        tour.SeeLeaderboard();
        return CountObjects();
    };
    // The first round comes before the count, so objects made once and then kept are not counted
    // as left over. Nine more follow in the loop and a tenth in the return, the ten that the
    // budget names.
    const int before = play();
    for (int i = 1; i < 10; ++i) play();
    return play() - before;
}

const Budget longest("the longest frame while a screen opens, without the graphics driver", Budget::AtMost,
                     16, "ms", LongestFrame);
const Budget pictures("pictures a second in the heaviest screen without a graphics card", Budget::AtLeast, 60,
                      "", FramesInHeaviestScreen);
const Budget memory("memory after every screen and room, without a graphics card", Budget::AtMost, 170, "MB",
                    MegabytesAfterAll);
const Budget growth("memory's growth in a second round of all screens and rooms", Budget::AtMost, 5, "%",
                    GrowthInSecondRound);
const Budget requests("memory requests in a steady frame of a series' second fight", Budget::AtMost, 0, "",
                      RequestsInSecondFight);
const Budget leftOver("objects left over after ten series and ten openings of the leaderboard",
                      Budget::AtMost, 0, "", ObjectsLeftOver);

}  // namespace
