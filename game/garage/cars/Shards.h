/*
 * Value types for amounts of shards and for the ranges they are rolled from, each tied to either a
 * machine id or a rarity. A configuration row becomes a range through FromRaw, and a range becomes
 * a fixed amount through FromRange. The template bases hold the content and the numbers, while the
 * derived classes name the content and add these factories.
 */
#pragma once

#include <string>
#include <utility>

#include "game/core/Amounts.h"
#include "game/core/Ranges.h"
#include "game/terms/Rarity.h"

namespace VModules::GameConfiguration::ConfigLoader {
// A declaration is enough, since FromRaw takes the row by reference and is defined in the source
// file.
struct Shards;
}

/// Shards unlock a machine and pay for its levels. Static ones name their machine, dynamic ones only a
/// rarity.
namespace Cars::Shards {

enum class Type { Static, Dynamic };

template <class T>
class BaseShard {
public:
    BaseShard(T content, int count) : m_content(std::move(content)), m_count(count) {}

    int count() const { return m_count; }
    void addCount(int count) { m_count = Amounts::Sum(m_count, count); }
    // Compares content and count together; to find the entry of one machine, compare carId
    // instead.
    bool operator==(const BaseShard&) const = default;

protected:
    T m_content;
    int m_count;
};

/// From `min` up to, but without, `min + delta`.
template <class T>
class BaseShardRange {
public:
    // A min of 10 and a delta of 5 are stored as 10 and 15, so the rolled counts are 10 to 14.
    BaseShardRange(T content, int min, int delta)
        : m_content(std::move(content)), m_count{min, Amounts::Sum(min, delta)} {}

    // Rolls anew on each call, so keep the result when the same number is needed twice.
    int randomCount() const { return m_count.randomValue(); }
    Ranges::RangeInt GetCount() const { return m_count; }

protected:
    T m_content;
    Ranges::RangeInt m_count;
};

class ShardRange : public BaseShardRange<std::string> {
public:
    using BaseShardRange::BaseShardRange;
    static ShardRange FromRaw(const VModules::GameConfiguration::ConfigLoader::Shards& row);

    const std::string& carId() const { return m_content; }
};

class DynamicShardRange : public BaseShardRange<Rarity> {
public:
    using BaseShardRange::BaseShardRange;
    static DynamicShardRange FromRaw(const VModules::GameConfiguration::ConfigLoader::Shards& row);

    Rarity rarity() const { return m_content; }
};

/// Shards of one machine.
class Shard : public BaseShard<std::string> {
public:
    using BaseShard::BaseShard;
    // The roll happens here once; afterwards the count changes only through addCount or
    // assignment.
    static Shard FromRange(const ShardRange& range) { return {range.carId(), range.randomCount()}; }

    const std::string& carId() const { return m_content; }
};

/// Shards of some machine of a rarity; `CarsManager::ResolveShards` picks it.
class DynamicShard : public BaseShard<Rarity> {
public:
    using BaseShard::BaseShard;
    static DynamicShard FromRange(const DynamicShardRange& range) {
        return {range.rarity(), range.randomCount()};
    }

    Rarity rarity() const { return m_content; }
};

}  // namespace Cars::Shards

using Cars::Shards::DynamicShard;
using Cars::Shards::DynamicShardRange;
using Cars::Shards::Shard;
using Cars::Shards::ShardRange;
