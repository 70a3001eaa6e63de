/*
 * Keeps one set of user properties and hands it to the journal beside the properties of each
 * logged event. Setting replaces the whole set without merging.
 */
#include "standins/analytics/LocalProductAnalytics.h"

#include "engine/objects/Known.h"

static const Known<LocalProductAnalytics> known("LocalProductAnalytics");

void LocalProductAnalytics::ClearUserProperties() {
    Note("ClearUserProperties");
    m_userProperties.Clear();
}

void LocalProductAnalytics::SetUserProperties(ValueMap properties) {
    // Counted before the move below, which leaves the parameter's content unspecified.
    Note("SetUserProperties", {{"count", static_cast<int>(properties.size())}});
    m_userProperties = std::move(properties);
}

void LocalProductAnalytics::LogEvent(const std::string& name, const ValueMap& properties) {
    Note("LogEvent", {{"name", name}}, properties, m_userProperties);
}

void LocalProductAnalytics::LogRevenue(const std::string& itemId, int quantity, double priceInUSD) {
    Note("LogRevenue", {{"itemId", itemId}, {"quantity", quantity}, {"priceInUSD", priceInUSD}});
}
