#pragma once

#include <memory>
#include <string>

#include "engine/time/Task.h"

struct PlayerData;

/// Reads and writes the file that keeps a player's data. Each back end has its own.
class SaveController {
public:
    static std::string GetProgressPath();
    /// None when there is no file, and for one that is no JSON object, which is set aside. A single value of
    /// the wrong kind costs only itself.
    static std::unique_ptr<PlayerData> LoadPlayerData();
    /// False when it can't be written.
    static bool SavePlayerData(const PlayerData& data);
    /// Keeps the data as it is now, but lets a worker wait for the disk.
    static Task<bool> SavePlayerDataAsync(const PlayerData& data);
};
