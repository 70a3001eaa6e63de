/*
 * Counts what frequent actions of the game ask of the heap, and times the parsing of a large
 * configuration. The counting measures share one pattern: an action is written as a lambda, run
 * once or three times so that buffers and pools fill, and then run again inside HeapRequests. What
 * the lambda only refers to, such as listeners or the pool, is made outside it and not counted.
 */
#include <nlohmann/json.hpp>

#include "benchmarks/Budget.h"
#include "benchmarks/HeapRequests.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/TreeReader.h"
#include "engine/physics/Body.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"
#include "game/cars/body/MaterialReplacer.h"
#include "game/configuration/Config.h"
#include "game/core/EventManager.h"
#include "game/core/Pool.h"
#include "game/core/audio/AudioController.h"

namespace {

struct Hit : GameEvent {};
struct Listener {
    int heard = 0;
    void OnHit(const Hit&) { ++heard; }
};

double BusRequests() {
    std::vector<Listener> listeners(20);
    auto fight = [&] {
        // Adding and removing the listeners belongs to the counted work, so the lists behind the
        // events have to keep their memory between two fights.
        for (auto& one : listeners) EventManager::AddListener(&one, &Listener::OnHit);
        for (int i = 0; i < 100; ++i) EventManager::Raise(Hit());
        for (auto& one : listeners) EventManager::RemoveListener(&one, &Listener::OnHit);
    };
    fight();
    return static_cast<double>(HeapRequests(fight));
}

double SoundRequests() {
    Clock::Drive(0);
    Frame::isSeen(false);
    auto shoot = [] {
        for (int i = 0; i < 60; ++i) {
            // A sound starts in frames 0, 6, 12 and so on up to 54. That makes ten in sixty
            // frames, hence the division by 10; the requests of the frames between them are in the
            // figure too.
            if (i % 6 == 0) AudioController::Play(AudioIds::GunShoot);
            Frame::RunDriven();
        }
    };
    for (int i = 0; i < 3; ++i) shoot();
    return static_cast<double>(HeapRequests(shoot)) / 10;
}

double PoolRequests() {
    Clock::Drive(0);
    Frame::isSeen(false);
    auto& pool = Create<Pool>("Pool");
    Object& arena = CreateObject("Arena");
    arena.Add<Body>();  // an empty world would begin anew
    pool.defaultObjectParent(&arena);
    std::unique_ptr<Object> root(TreeReader::NewObject());
    TreeReader("shot").ReadTemplate(*root,
                                    Json::parse(R"({ "PoolObject": {}, "children": [{ "Body": {} }] })"));
    // The original belongs to root, which has to outlive the last use of the pool below.
    auto* original = root->Get<PoolObject>();
    // Takes twenty copies, runs a frame, gives them back and runs another frame. Each copy given
    // back leaves the active list, so the loop takes the first one until the count is zero.
    auto shoot = [&] {
        for (int i = 0; i < 20; ++i) pool.GetAndActivate(original);
        Frame::RunDriven();
        while (pool.ActiveCount(original)) (*pool.GetActivated(original))[0]->RemoveToPool();
        Frame::RunDriven();
    };
    for (int i = 0; i < 3; ++i) shoot();
    return static_cast<double>(HeapRequests(shoot)) / 20;
}

double FlashRequests() {
    Object& car = CreateObject("Car");
    for (int i = 0; i < 30; ++i) Create<SpriteRenderer>("Part", &car);
    auto& looks = car.Add<MaterialReplacer>();
    Ref<Material> flash = Load<Material>("flash");
    // A push is followed by its pop, so the car looks as before and the counted hit meets the same
    // state as the first one.
    auto hit = [&] {
        looks.PushMaterial(flash);
        looks.PopMaterial(flash);
    };
    hit();
    return static_cast<double>(HeapRequests(hit));
}

/// Of a balance document that has grown to 300 kB.
double DocumentMilliseconds() {
    Json document = Json::parse(Config::LoadResourceFile("Configs/GameConfig"));
    // A copy, because the loop below appends to the document's own array, and growing an array
    // while walking through it would invalidate the iterators.
    const Json weapons = document["weapons"];
    // The length is checked after a whole round of weapons, so the text ends somewhat above 300
    // 000 characters.
    while (document.dump().size() < 300000)
        for (auto& weapon : weapons) document["weapons"].push_back(weapon);
    const std::string text = document.dump();
    return Seconds([&text] { ConfigLoader::ConfigData::Parse(text); }) * 1000;
}

const Budget documents("reading a balance document of 300 kB", Budget::AtMost, 20, "ms",
                       DocumentMilliseconds);
const Budget flashes("memory requests of a hit that flashes", Budget::AtMost, 0, "", FlashRequests);
const Budget pools("memory requests of a pooled copy that is taken and given back", Budget::AtMost, 0, "",
                   PoolRequests);
const Budget bus("memory requests of a hundred events and their listeners", Budget::AtMost, 0, "",
                 BusRequests);
const Budget sounds("memory requests of a shot that is heard", Budget::AtMost, 0, "", SoundRequests);

}  // namespace
