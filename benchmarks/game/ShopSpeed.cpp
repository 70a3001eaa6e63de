/*
 * Counts the reward rolls and leftover objects of a shop with every offer running. FullShop brings
 * the game to the main menu on a driven clock, and its static methods, which open and close the
 * store, need such an object alive. Rolls are counted by the random numbers they use up.
 */
#include <nlohmann/json.hpp>

#include "benchmarks/Budget.h"
#include "benchmarks/game/Game.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/files/DataFolder.h"
#include "engine/time/Frame.h"
#include "engine/ui/ScrollView.h"
#include "game/configuration/Config.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/network/ServerEvents.h"
#include "game/start/Login.h"
#include "game/store/offers/OffersManager.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/screens/shop/StoreVisualDelegate.h"

namespace {

/// The main menu, with every offer running.
class FullShop {
public:
    FullShop() {
        Log::consoleLevel(Log::Level::Warning);
        DataFolder::path(m_files.path);
        Clock::Drive(1'767'600'000'000);
        GameComponentsLocator::CreateInstance();
        Login::sceneInstead = k::Scenes::MAIN_SCENE;
        Scenes::Load(k::Scenes::INITIAL_SCENE);
        while (!Scenes::Find(k::Scenes::MAIN_SCENE)) Frame::RunDriven();
        VaryAllRewards();
        Create<OffersManager>("Offers Manager");
        RunAllOffers();
    }
    ~FullShop() { Scenes::CloseAll(); }

    // The store must exist after these 30 frames, as the delegate found is dereferenced.
    static StoreVisualDelegate& Open() {
        StoreController::OpenStore("speed").Forget();
        Frame::RunDriven(30);
        return *Find<StoreVisualDelegate>();
    }
    static void Visit() {
        Open().Close();
        Frame::RunDriven(10);
    }

private:
    /// So that each roll draws a number, by which it can be counted.
    static void VaryAllRewards() {
        Json document = Json::parse(Config::LoadResourceFile("Configs/GameConfig"));
        for (Json& row : document["rewards"]) row["goldDelta"] = 2;
        Config::Instance()->UpdateConfig(document.dump());
        EventManager::Raise(Server::OnConfig(nullptr));
    }

    const ScratchFolder m_files;
};

// Steps a copy of the generator until it yields the number the real one gives next. If the work
// drew 3, the copy passes three numbers and matches at the fourth, so 3 is returned.
int Draws(const std::function<void()>& work) {
    Random before = Random::Game();
    work();
    const uint32_t next = Random::Game().Next();
    int draws = 0;
    while (before.Next() != next) ++draws;
    return draws;
}

double RollsWhileScrolling() {
    FullShop game;
    ScrollView* scroll = nullptr;
    // Opening must roll rewards; if no draw is seen, a later count of 0 would prove nothing, so
    // NAN is returned.
    if (Draws([&] { scroll = FullShop::Open().object().GetBelow<ScrollView>(); }) == 0) return NAN;
    return Draws([&] {
        constexpr int frames = 240;
        // Both ends are included: 241 frames, with position 0.5 at i = 120.
        for (int i = 0; i <= frames; ++i) {
            scroll->position({static_cast<float>(i) / frames, 0});
            Frame::RunDriven();
        }
    });
}

double ObjectsLeftOver() {
    FullShop game;
    // Objects made once on the first visit and then kept are already in the count before the 20
    // visits.
    FullShop::Visit();
    const int before = CountObjects();
    for (int i = 0; i < 20; ++i) FullShop::Visit();
    return CountObjects() - before;
}

const Budget rolls("rewards rolled while the full shop scrolls from end to end", Budget::AtMost, 0, "",
                   RollsWhileScrolling);
const Budget leftOver("objects left over after the shop was opened and closed 20 times", Budget::AtMost, 0,
                      "", ObjectsLeftOver);

}  // namespace
