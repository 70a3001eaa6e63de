#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"

class ArenaBackground;
class PlatformEdge;
class PolygonCollider;

/// The root of every arena: where cars start, what closes in, what hurts, and the ground below.
class CustomArena : public Component {
public:
    /// Something that hurts, as bots see it.
    struct DangerArea {
        Ref<Object> _object;
        float _radius = 0;
        float _cachedDistance = 0;
        float _cachedDirection = 0;
    };

    /// One piece of ground, with its outline in the world.
    class Ground : public Living {
    public:
        Ground(PolygonCollider& collider, bool isDestroyable);

        bool isDestroyable;

        /// The highest point of the outline at x, or none beside the ground.
        std::optional<Vector2> FindCollision(float positionX);
        void UpdateCache();
        void InvalidateCache() { m_hasCache = false; }

    private:
        Ref<PolygonCollider> m_collider;
        std::vector<Vector2> m_points;
        float m_left = 0;
        float m_right = 0;
        bool m_hasCache = false;
        size_t m_count = 0;
    };

    // Backgrounds with rulers and plain shapes, for checking parallax and zoom
    static inline const std::string debugBackground1 = "DebugBackground1";
    static inline const std::string debugBackground2 = "DebugBackground2";

    Ref<Object> _floor;
    Ref<Object> _deathwallRight;
    Ref<Object> _deathwallLeft;
    Ref<Object> _wallRight;
    Ref<Object> _wallLeft;
    Ref<Object> _spawnPlayer1Point1;
    Ref<Object> _spawnPlayer1Point2;
    Ref<Object> _spawnPlayer2Point1;
    Ref<Object> _spawnPlayer2Point2;
    std::vector<DangerArea> _dangerAreas;
    Vector3 _spawnCoordinatePlayer1;
    Vector3 _spawnCoordinatePlayer2;
    bool _alternativeGravity = false;
    int _tier = 0;
    Ref<ArenaBackground> arenaBackground;

    /// Gathers what the fight asks for later.
    void Setup();
    /// Starts the cars `size` - 10 apart, as far as the two start points of each side allow.
    void SetSize(float size);
    float GetMinArenaSize() const;
    Object& MinP1() const;
    Object& MaxP1() const;
    Object& MinP2() const;
    Object& MaxP2() const;

    void SetBackground(const std::string& backgroundId);
    const std::string& CustomBackgroundName() const { return m_customBackgroundName; }

    bool ArenaHasDestructibleGround() const;
    const std::vector<Ref<PlatformEdge>>& GetPlatformEdges() const { return m_platformEdges; }

    /// The fight's controller calls it in every frame.
    void InnerUpdate() { UpdateDeathWallEffects(); }

    void OnAuthored() override;

    static void Describe(auto& arena) {
        arena("_floor", &CustomArena::_floor);
        arena("_deathwallRight", &CustomArena::_deathwallRight);
        arena("_deathwallLeft", &CustomArena::_deathwallLeft);
        arena("_wallRight", &CustomArena::_wallRight);
        arena("_wallLeft", &CustomArena::_wallLeft);
        arena("_spawnPlayer1Point1", &CustomArena::_spawnPlayer1Point1);
        arena("_spawnPlayer1Point2", &CustomArena::_spawnPlayer1Point2);
        arena("_spawnPlayer2Point1", &CustomArena::_spawnPlayer2Point1);
        arena("_spawnPlayer2Point2", &CustomArena::_spawnPlayer2Point2);
        arena("_alternativeGravity", &CustomArena::_alternativeGravity);
        arena("_tier", &CustomArena::_tier);
        arena("arenaBackground", &CustomArena::arenaBackground);
    }

private:
    void CollectDangerAreas(const Object& parent);
    void CollectGrounds();
    void UpdateDeathWallEffects();

    std::vector<Ref<PlatformEdge>> m_platformEdges;
    std::vector<std::unique_ptr<Ground>> m_grounds;  // listeners of the ground's changes keep their address
    std::string m_customBackgroundName;
};
