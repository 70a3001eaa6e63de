#pragma once

#include <string>
#include <vector>

#include "game/core/IdentifiedDataContainer.h"

/// What is saved of one box that was opened at least once.
class GachaData {
public:
    explicit GachaData(std::string_view id = "") : m_id(id) {}

    const std::string& id() const { return m_id; }

    double m_lastOpeningTimeInSeconds = 0;  // server time
    double m_skippedTime = 0;               // taken off the timer since then

    static void Describe(auto& gacha) {
        gacha("m_id", &GachaData::m_id);
        gacha("m_lastOpeningTimeInSeconds", &GachaData::m_lastOpeningTimeInSeconds);
        gacha("m_skippedTime", &GachaData::m_skippedTime);
    }

private:
    std::string m_id;
};

/// The boxes that the player has opened.
class GachasData : public IdentifiedDataContainer<GachaData> {
public:
    const std::vector<GachaData>& gachas() const { return m_gachas; }
    std::vector<GachaData>& writeableData() override { return m_gachas; }
    GachaData CreateEmptyData(std::string_view id) const override { return GachaData(id); }

    static void Describe(auto& gachas) { gachas("m_gachas", &GachasData::m_gachas); }

private:
    std::vector<GachaData> m_gachas;
};
