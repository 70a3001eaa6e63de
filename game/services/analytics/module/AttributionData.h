/*
 * Holds one attribution answer as a user data record: who the advert came from, and what it cost
 * if that was told. A default-built record stands for no answer yet, while one built from the
 * service's Attribution stores itself as part of being built. The getters only read, so there is
 * no way to change a single field from outside; a newer answer means a newer record. Populate
 * hands the contents on as event properties.
 */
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
    const std::string& adjustDeviceID() const { return m_adjustDeviceID; }
    const std::string& network() const { return m_network; }
    const std::string& adGroup() const { return m_adGroup; }
    const std::string& campaign() const { return m_campaign; }
    const std::string& creative() const { return m_creative; }
    const std::string& clickLabel() const { return m_clickLabel; }
    const std::string& trackerName() const { return m_trackerName; }
    const std::string& trackerToken() const { return m_trackerToken; }
    bool hasCost() const { return m_hasCost; }
    const std::string& costType() const { return m_costType; }
    double costAmount() const { return m_costAmount; }
    const std::string& costCurrency() const { return m_costCurrency; }

    void Populate(ValueMap& properties) const override;

    static void Describe(auto& data);

protected:
    const ValueType& ownType() const override;

private:
    // Tells "no answer yet" from an answer whose texts are all empty.
    bool m_hasBeenReceived = false;
    std::string m_adjustDeviceID;
    std::string m_network;
    std::string m_adGroup;
    std::string m_campaign;
    std::string m_creative;
    std::string m_clickLabel;
    std::string m_trackerName;
    std::string m_trackerToken;
    // Needed beside the amount, since a costAmount of 0 alone doesn't show whether a cost was
    // told.
    bool m_hasCost = false;
    std::string m_costType;
    double m_costAmount = 0;
    std::string m_costCurrency;
};

}  // namespace VModules::Analytics

using VModules::Analytics::AttributionData;
