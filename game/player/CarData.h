#pragma once

#include <string>
#include <vector>

#include "game/core/IdentifiedDataContainer.h"

/// What is saved of one machine. Whether the player owns it stands in the progress record.
class CarData {
public:
    explicit CarData(std::string_view id = "") : m_id(id) {}

    const std::string& id() const { return m_id; }
    /// Zero-based; players see one more.
    int level() const { return m_level; }
    void level(int value) { m_level = value; }
    /// Held and not yet spent.
    int shards() const { return m_shards; }
    void shards(int value) { m_shards = value; }
    int trophies() const { return m_trophies; }
    void trophies(int value) { m_trophies = value; }
    int reputationPoints() const { return m_reputationPoints; }
    void reputationPoints(int value) { m_reputationPoints = value; }

    static void Describe(auto& car) {
        car("m_id", &CarData::m_id);
        car("m_level", &CarData::m_level);
        car("m_shards", &CarData::m_shards);
        car("m_trophies", &CarData::m_trophies);
        car("m_reputationPoints", &CarData::m_reputationPoints);
    }

private:
    std::string m_id;
    int m_level = 0;
    int m_shards = 0;
    int m_trophies = 0;
    int m_reputationPoints = 0;
};

/// The machines that the player has touched. Read and change them through `CarsManager`.
class CarsData : public IdentifiedDataContainer<CarData> {
public:
    const std::vector<CarData>& cars() const { return m_cars; }
    std::vector<CarData>& writeableData() override { return m_cars; }
    CarData CreateEmptyData(std::string_view id) const override { return CarData(id); }

    static void Describe(auto& cars) { cars("m_cars", &CarsData::m_cars); }

private:
    std::vector<CarData> m_cars;
};
