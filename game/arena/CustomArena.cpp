/*
 * Prepares an arena for a fight and answers where its ground lies. Setup gathers danger areas,
 * platform edges and grounds from the object tree; SetSize then places the two starts between the
 * authored points, and SetBackground can swap the scenery. Each ground keeps its outline in world
 * coordinates and rebuilds it only after a change to destroyable ground. During the fight, active
 * death walls look up the ground beneath them and ask the arena controller for sparkles there.
 */
#include "game/arena/CustomArena.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/graphics/SplineShape.h"
#include "engine/objects/Known.h"
#include "engine/physics/PolygonCollider.h"
#include "game/arena/ArenaBackground.h"
#include "game/arena/ArenaController.h"
#include "game/arena/ground/DestroyableGround.h"
#include "game/arena/props/PlatformEdge.h"
#include "game/configuration/Config.h"

static const Known<CustomArena> known("CustomArena");

// The outline of a ground

CustomArena::Ground::Ground(PolygonCollider& collider, bool isDestroyable)
    : isDestroyable(isDestroyable), m_collider(&collider) {}

void CustomArena::Ground::UpdateCache() {
    // Rebuilt only after InvalidateCache, so moving the ground's object alone doesn't renew the
    // outline. Without a collider the last outline stays in use.
    if (m_hasCache || !m_collider) return;
    m_hasCache = true;
    m_points.clear();
    m_left = m_right = 0;
    const Matrix& toWorld = m_collider->object().toWorld();
    for (Vector2 point : m_collider->points()) {
        Vector2 own = toWorld.Point(point);
        m_left = m_points.empty() ? own.x : std::min(m_left, own.x);
        m_right = m_points.empty() ? own.x : std::max(m_right, own.x);
        m_points.push_back(own);
    }
    m_count = m_points.size();
}

std::optional<Vector2> CustomArena::Ground::FindCollision(float positionX) {
    UpdateCache();
    // Both ends count as outside. An empty outline has left and right at 0, so every x ends here.
    if (positionX <= m_left || positionX >= m_right) return std::nullopt;
    std::optional<Vector2> highest;
    for (size_t i = 0; i < m_count; ++i) {
        // The remainder joins the last point to the first and closes the outline.
        Vector2 from = m_points[i], to = m_points[(i + 1) % m_count];
        // A point that lies exactly there belongs to one of its two edges.
        if ((from.x <= positionX) == (to.x <= positionX)) continue;
        // From (0, 1) to (4, 3), x = 1 is a quarter of the way and gives (1, 1.5). The check above
        // leaves only edges whose ends differ in x, so this never divides by 0.
        Vector2 point = Lerp(from, to, (positionX - from.x) / (to.x - from.x));
        if (!highest || point.y > highest->y) highest = point;
    }
    return highest;
}

// Set-up

void CustomArena::OnAuthored() {
    if (!arenaBackground) arenaBackground = object().GetBelow<ArenaBackground>(true);
}

void CustomArena::Setup() {
    // A missing floor or wall is only logged and the set-up goes on; SetSize copes without a
    // floor.
    if (!_floor) Log::Warning("arena doesn't have a floor element");
    if (!_wallLeft || !_wallRight) Log::Warning("arena doesn't have wall elements");
    // The lists are emptied first, so that a second call doesn't enter everything twice.
    _dangerAreas.clear();
    CollectDangerAreas(object());
    m_platformEdges.clear();
    for (PlatformEdge* edge : object().GetAllBelow<PlatformEdge>()) m_platformEdges.push_back(edge);
    CollectGrounds();
}

void CustomArena::CollectDangerAreas(const Object& parent) {
    // Half the width of what is seen, and a little more.
    constexpr float reach = 0.5f * 1.2f;
    for (Object* child : parent.children()) {
        // The death walls are left out even if they carry the tag, though their children are still
        // searched. A picture 5 wide gives a radius of 3; without one the radius is 0.
        if (child->tag() == "DangerZone" && _deathwallLeft != child && _deathwallRight != child) {
            auto* drawable = child->GetBelow<Drawable>(true);
            _dangerAreas.push_back({child, drawable ? drawable->bounds().Size().x * reach : 0});
        }
        CollectDangerAreas(*child);
    }
}

void CustomArena::CollectGrounds() {
    m_grounds.clear();
    for (SplineShape* shape : object().GetAllBelow<SplineShape>()) {
        auto* collider = shape->Get<PolygonCollider>();
        if (!collider) continue;
        shape->colliderOffset(0.5f);
        auto* destroyable = shape->Get<DestroyableGround>();
        auto& ground = m_grounds.emplace_back(std::make_unique<Ground>(*collider, destroyable != nullptr));
        // When the ground changes, its outline is only marked as stale; the next FindCollision
        // reads the new points.
        if (destroyable) destroyable->onChange().Add(ground.get(), &Ground::InvalidateCache);
    }
}

bool CustomArena::ArenaHasDestructibleGround() const {
    return object().GetBelow<DestroyableGround>() != nullptr;
}

// Start points

static Object& Smaller(const Ref<Object>& a, const Ref<Object>& b) {
    return a->position().x < b->position().x ? *a : *b;
}
static Object& Larger(const Ref<Object>& a, const Ref<Object>& b) {
    return a->position().x > b->position().x ? *a : *b;
}
// The two points of a side may be authored in either order, so their x decides which is the inner
// one. For side 1 that is the larger x, for side 2 the smaller. All four points must be set.
Object& CustomArena::MinP1() const {
    return Smaller(_spawnPlayer1Point1, _spawnPlayer1Point2);
}
Object& CustomArena::MaxP1() const {
    return Larger(_spawnPlayer1Point1, _spawnPlayer1Point2);
}
Object& CustomArena::MinP2() const {
    return Smaller(_spawnPlayer2Point1, _spawnPlayer2Point2);
}
Object& CustomArena::MaxP2() const {
    return Larger(_spawnPlayer2Point1, _spawnPlayer2Point2);
}

// The gap between the two inner points plus the 10 that a size includes: points at -8 and 8 give
// 26.
float CustomArena::GetMinArenaSize() const {
    return MinP2().position().x + 10 - MaxP1().position().x;
}

void CustomArena::SetSize(float size) {
    float least = GetMinArenaSize();
    // A smaller size is raised to the least, which puts both cars on their inner points.
    size = std::max(size, least);
    Vector3 inner1 = MaxP1().position(), outer1 = MinP1().position();
    Vector3 inner2 = MinP2().position(), outer2 = MaxP2().position();
    float spread = inner1.x - outer1.x + outer2.x - inner2.x;
    // The part of the way from inner to outer point, the same for both sides. With inner points at
    // -8 and 8, outer ones at -14 and 14 and a size of 32, it is (32 - 26) / 12 = 0.5, so the cars
    // start at -11 and 11, which is 22 apart. A larger size than the points allow gives 1. If
    // inner and outer points coincide, the spread of 0 also leads to 1 and not to a division by 0.
    float share = spread > size - least ? (size - least) / spread : 1;
    _spawnCoordinatePlayer1 = outer1 * share + inner1 * (1 - share);
    _spawnCoordinatePlayer2 = outer2 * share + inner2 * (1 - share);
    if (_floor) {
        Vector3 place = _floor->position();
        place.x = (_spawnCoordinatePlayer1.x + _spawnCoordinatePlayer2.x) / 2;
        _floor->position(place);
    }
    // The coordinates are worked out by now, so the objects that hold the start points can be
    // switched off.
    for (auto& point : {_spawnPlayer1Point1, _spawnPlayer2Point1})
        if (point->parent()) point->parent()->active(false);
}

// Background

void CustomArena::SetBackground(const std::string& backgroundId) {
    Vector3 place;
    if (arenaBackground) {
        // The new background takes over the place of the old one, so it is noted before that is
        // destroyed.
        place = arenaBackground->object().localPosition();
        Destroy(&arenaBackground->object());
        arenaBackground = nullptr;
    } else {
        Log::Error("no background is set; possible double background");
    }
    auto* settings = Config::Instance() ? Config::Instance()->GetArenaBackgroundById(backgroundId) : nullptr;
    // The old background is gone by now. An id without a template therefore leaves the arena with
    // none, and the camera then has no layers to move.
    if (!settings || !settings->backgroundTemplate) return;
    arenaBackground = &Copy(*settings->backgroundTemplate, &object());
    Object& background = arenaBackground->object();
    background.localScale({1, 1});
    background.localPosition(place);
    background.angle(0);
    // The ground is redrawn to match: each of its usual edges that the background lists is
    // exchanged for the one meant for this scenery.
    for (SplineShape* ground : object().GetAllBelow<SplineShape>())
        for (auto& edge : arenaBackground->m_groundEdges) ground->ReplaceEdge(edge.usual, edge.here);
    m_customBackgroundName = backgroundId;
}

// Each frame

void CustomArena::UpdateDeathWallEffects() {
    ArenaController* arena = ArenaController::m_instance;
    for (auto& wall : {_deathwallLeft, _deathwallRight}) {
        if (!arena || !wall || !wall->isActiveInTree()) continue;
        // Grounds can lie above one another, so each one that the wall crosses gets its own
        // request, at its highest point there.
        for (auto& ground : m_grounds) {
            auto top = ground->FindCollision(wall->position().x);
            if (!top) continue;
            using Info = SparklesController::SparklesSpawnInfo;
            arena->AddSparklesSpawnRequest(ground->isDestroyable ? Info::Dirt(*top, wall->name())
                                                                 : Info::Ground(*top, wall->name()));
        }
    }
}
