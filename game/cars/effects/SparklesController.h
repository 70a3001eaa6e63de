#pragma once

#include <compare>
#include <map>
#include <string>
#include <vector>

#include "game/core/Pool.h"

class DeathWallSparkles;

/// Serves the sparks that fly where a death wall grinds against cars and ground. However many contacts ask,
/// a few emitters are moved to where they are needed, and rest meanwhile.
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
    /// Once in each frame of a fight.
    void InnerUpdate();
    /// Before a fight.
    void Clear();

    static DeathWall ParseDeathWallName(const std::string& name);
    int GetMaxSparklesForType(Type type) const;
    PoolObject* GetSuitableTemplate(Type type) const;

    static void Describe(auto& sparkles) {
        sparkles("m_machineSparklesTemplate", &SparklesController::m_machineSparklesTemplate);
        sparkles("m_dirtSparklesTemplate", &SparklesController::m_dirtSparklesTemplate);
        sparkles("m_groundSparklesTemplate", &SparklesController::m_groundSparklesTemplate);
        sparkles("m_maxEmittersPerMachine", &SparklesController::m_maxEmittersPerMachine);
    }

private:
    /// Whoever shares it shares emitters.
    struct RequestKey {
        Type type;
        DeathWall deathWall;
        int playerIndex;
        auto operator<=>(const RequestKey&) const = default;
    };
    struct Request {
        Vector2 position;
    };
    using Emitters = std::vector<Ref<DeathWallSparkles>>;

    void SortRequests();
    void ClearRequests();
    void Serve(const RequestKey& key, const std::vector<Request>& requests, Emitters& emitters);

    Ref<PoolObject> m_machineSparklesTemplate;
    Ref<PoolObject> m_dirtSparklesTemplate;
    Ref<PoolObject> m_groundSparklesTemplate;
    int m_maxEmittersPerMachine = 3;
    std::map<RequestKey, std::vector<Request>> m_requests;
    std::map<RequestKey, Emitters> m_activeEffects;
};
