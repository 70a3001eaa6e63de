#pragma once

#include <string>

#include "engine/objects/Component.h"

/// Serves the sparks that fly where a death wall grinds against cars and ground, with few emitters.
class SparklesController : public Component {
public:
    enum class Type { Machine = 0, Ground = 1, Dirt = 2 };
    enum class DeathWall { Left = 0, Right = 1 };

    /// What a contact asks for.
    struct SparklesSpawnInfo {
        Type type;
        std::string deathWallName;
        int playerIndex;  // -1 for ground and dirt
        Vector2 position;

        static SparklesSpawnInfo Machine(Vector2 position, std::string deathWallName, int playerIndex) {
            return {Type::Machine, std::move(deathWallName), playerIndex, position};
        }
        static SparklesSpawnInfo Ground(Vector2 position, std::string deathWallName) {
            return {Type::Ground, std::move(deathWallName), -1, position};
        }
        static SparklesSpawnInfo Dirt(Vector2 position, std::string deathWallName) {
            return {Type::Dirt, std::move(deathWallName), -1, position};
        }
    };

    void Add(const SparklesSpawnInfo& info);
};
