#pragma once

#include <optional>
#include <string>

#include "engine/outside/AttributionService.h"
#include "game/core/tracking/AUserData.h"

namespace VModules::Analytics {

/// Which advert brought the player, once the attribution service has told.
class AttributionData : public AUserData {
public:
    static constexpr const char* key = "Analytics_Adjust_Attribution";

    AttributionData() = default;
    /// Saves itself.
    explicit AttributionData(const AttributionService::Attribution& attribution);

    bool hasBeenReceived() const { return m_hasBeenReceived; }
    void Populate(ValueMap& properties) const override;

    static void Describe(auto& data);

protected:
    const ValueType& ownType() const override;

private:
    bool m_hasBeenReceived = false;
    std::string m_adjustDeviceID;
    std::string m_network;
    std::string m_adGroup;
    std::string m_campaign;
    std::string m_creative;
    std::string m_clickLabel;
    std::string m_trackerName;
    std::string m_trackerToken;
    bool m_hasCost = false;
    std::string m_costType;
    double m_costAmount = 0;
    std::string m_costCurrency;
};

}  // namespace VModules::Analytics

using VModules::Analytics::AttributionData;
