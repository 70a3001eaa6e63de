/*
 * Gathers spark requests through Add under a key of type, wall side and player, then answers them
 * in InnerUpdate, which sorts each queue, moves that key's emitters to the first points and
 * empties the queues. Emitters stay in m_activeEffects between frames, so the pool is asked only
 * when a key needs more than it already holds. Clear forgets the requests and gives the emitters
 * back.
 */
#include "game/cars/effects/SparklesController.h"

#include <algorithm>
#include <tuple>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/arena/ArenaController.h"
#include "game/cars/effects/DeathWallSparkles.h"

static const Known<SparklesController> known("SparklesController");

SparklesController::DeathWall SparklesController::ParseDeathWallName(const std::string& name) {
    if (name == "DeathWall_R") return DeathWall::Right;
    // An unknown name is logged and then treated as the left wall.
    if (name != "DeathWall_L") Log::In("gameplay").Error("Incorrect deathwall name '{0}'", name);
    return DeathWall::Left;
}

int SparklesController::GetMaxSparklesForType(Type type) const {
    return type == Type::Machine ? m_maxEmittersPerMachine : 1;
}

PoolObject* SparklesController::GetSuitableTemplate(Type type) const {
    if (type == Type::Ground) return m_groundSparklesTemplate;
    return type == Type::Dirt ? m_dirtSparklesTemplate : m_machineSparklesTemplate;
}

void SparklesController::Add(const SparklesSpawnInfo& info) {
    RequestKey key = {info.type, ParseDeathWallName(info.deathWallName), info.playerIndex};
    m_requests[key].push_back({info.position});
}

void SparklesController::InnerUpdate() {
    SortRequests();
    // Emptied queues keep their keys, so a key without contacts in this frame is still served,
    // with zero requests, and its emitters pause.
    for (auto& [key, requests] : m_requests) Serve(key, requests, m_activeEffects[key]);
    ClearRequests();
}

/// Points nearest to the wall's own side come first.
void SparklesController::SortRequests() {
    for (auto& [key, requests] : m_requests) {
        // The sign flips the order for the right wall: of x 2 and x 5 the left wall takes 2 first,
        // the right wall compares -2 with -5 and takes 5. Equal x goes to the lower y.
        float side = key.deathWall == DeathWall::Left ? 1 : -1;
        std::sort(requests.begin(), requests.end(), [side](const Request& a, const Request& b) {
            return std::tuple(a.position.x * side, a.position.y) <
                   std::tuple(b.position.x * side, b.position.y);
        });
    }
}

void SparklesController::Serve(const RequestKey& key, const std::vector<Request>& requests,
                               Emitters& emitters) {
    // A limit of zero or less still allows one emitter. Five requests with a limit of 3 serve the
    // first three after sorting.
    auto most = static_cast<size_t>(std::max(GetMaxSparklesForType(key.type), 1));
    size_t served = std::min(requests.size(), most);
    PoolObject* original = GetSuitableTemplate(key.type);
    Ref<ArenaController>& arena = ArenaController::m_instance;
    if (!original || !arena || !arena->m_pool) return;
    while (emitters.size() < served) {
        auto* emitter = arena->m_pool->GetAndActivate<DeathWallSparkles>(original);
        if (!emitter) return;
        emitters.emplace_back(emitter);
    }
    for (size_t i = 0; i < emitters.size(); ++i) {
        if (!emitters[i]) continue;
        // Emitters beyond the served count are kept for later frames: with three emitters and one
        // request, two pause.
        if (i >= served) {
            emitters[i]->Pause();
            continue;
        }
        emitters[i]->object().localScale({key.deathWall == DeathWall::Right ? -1.0f : 1.0f, 1});
        emitters[i]->object().position(Vector3(requests[i].position));
        emitters[i]->Resume();
    }
}

void SparklesController::ClearRequests() {
    for (auto& [key, requests] : m_requests) requests.clear();
}

void SparklesController::Clear() {
    m_requests.clear();
    // Only emitters still on the scene are returned, so one that has already gone back isn't
    // removed twice.
    for (auto& [key, emitters] : m_activeEffects)
        for (auto& emitter : emitters)
            if (emitter && emitter->poolObject()->currentPoolStatus() == PoolObject::Status::OnScene)
                emitter->RemoveToPool();
    m_activeEffects.clear();
}
