/*
 * Turns configuration rows into shard ranges; deltaCount is the width of a range, not its upper
 * end.
 */
#include "game/garage/cars/Shards.h"

#include "game/configuration/Config.h"
#include "game/garage/cars/CarsManager.h"

ShardRange ShardRange::FromRaw(const ConfigLoader::Shards& row) {
    return {row.carId, row.minCount, row.deltaCount};
}

DynamicShardRange DynamicShardRange::FromRaw(const ConfigLoader::Shards& row) {
    return {CarsManager::GetRarity(row.rarity), row.minCount, row.deltaCount};
}
