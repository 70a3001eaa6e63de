/*
 * Keeps what the attribution service reports about where the player came from. Constructing it
 * from the service's answer also stores it, so that AnalyticsModule::Prepare can load it in later
 * runs and needn't wait for a new answer. Populate adds it to the user properties.
 */
#include "game/services/analytics/module/AttributionData.h"

#include "engine/objects/ValueType.h"

namespace VModules::Analytics {

void AttributionData::Describe(auto& data) {
    // Brings in the base class's fields. The strings below name the stored entries, so changing
    // one would cut it off from data already saved.
    AUserData::Describe(data);
    data("m_hasBeenReceived", &AttributionData::m_hasBeenReceived);
    data("m_adjustDeviceID", &AttributionData::m_adjustDeviceID);
    data("m_network", &AttributionData::m_network);
    data("m_adGroup", &AttributionData::m_adGroup);
    data("m_campaign", &AttributionData::m_campaign);
    data("m_creative", &AttributionData::m_creative);
    data("m_clickLabel", &AttributionData::m_clickLabel);
    data("m_trackerName", &AttributionData::m_trackerName);
    data("m_trackerToken", &AttributionData::m_trackerToken);
    data("m_hasCost", &AttributionData::m_hasCost);
    data("m_costType", &AttributionData::m_costType);
    data("m_costAmount", &AttributionData::m_costAmount);
    data("m_costCurrency", &AttributionData::m_costCurrency);
}

const ValueType& AttributionData::ownType() const {
    return TypeOf<AttributionData>();
}

// Marks the data as received, which is what lets AnalyticsModule send its waiting events.
// m_hasCost asks whether an amount is present, not how large it is, so a cost of 0 still counts as
// a cost.
AttributionData::AttributionData(const AttributionService::Attribution& attribution)
    : m_hasBeenReceived(true),
      m_adjustDeviceID(attribution.deviceId),
      m_network(attribution.network),
      m_adGroup(attribution.adGroup),
      m_campaign(attribution.campaign),
      m_creative(attribution.creative),
      m_clickLabel(attribution.clickLabel),
      m_trackerName(attribution.trackerName),
      m_trackerToken(attribution.trackerToken),
      m_hasCost(attribution.costAmount) {
    // The amount may be read only if there is one; without it the cost fields keep their defaults.
    if (m_hasCost) {
        m_costType = attribution.costType;
        m_costAmount = *attribution.costAmount;
        m_costCurrency = attribution.costCurrency;
    }
    // The key has to be set before Save, and it is the same one that Prepare loads from.
    playerPrefsKey = key;
    Save();
}

void AttributionData::Populate(ValueMap& properties) const {
    properties["adjustDeviceID"] = m_adjustDeviceID;
    properties["network"] = m_network;
    properties["adGroup"] = m_adGroup;
    properties["campaign"] = m_campaign;
    properties["creative"] = m_creative;
    properties["clickLabel"] = m_clickLabel;
    properties["trackerName"] = m_trackerName;
    properties["trackerToken"] = m_trackerToken;
    properties["hasCost"] = m_hasCost;
    // Without a cost the key is still written, with an empty value, so the set of properties is
    // the same in both cases and hasCost tells them apart.
    properties["costType"] = m_hasCost ? m_costType : Value();
    properties["costAmount"] = m_costAmount;
    properties["costCurrency"] = m_hasCost ? m_costCurrency : Value();
}

}  // namespace VModules::Analytics
