/*
 * Turns each analytics call into a journal note; the user properties are the one state kept
 * between calls, and they go along with events but not with revenue.
 */
#pragma once

#include "engine/outside/ProductAnalytics.h"
#include "standins/StandIn.h"

/// Writes events into the journal, each with the user properties that were set for it.
class LocalProductAnalytics : public StandIn, public ProductAnalytics {
public:
    LocalProductAnalytics() : StandIn("product analytics") {}

    void SetLogging(bool isOn) override { Note("SetLogging", {{"isOn", isOn}}); }
    void Initialize(const std::string& apiKey) override {
        // Notes just whether a key came, so that the key itself stays out of the journal.
        Note("Initialize", {{"hasApiKey", !apiKey.empty()}});
    }
    void SetUserId(const std::string& id) override { Note("SetUserId", {{"id", id}}); }
    void SetTrackingOptions(const ValueMap& options) override { Note("SetTrackingOptions", options); }
    void ClearUserProperties() override;
    void SetUserProperties(ValueMap properties) override;
    void LogEvent(const std::string& name, const ValueMap& properties) override;
    void LogRevenue(const std::string& itemId, int quantity, double priceInUSD) override;
    void UploadEvents() override { Note("UploadEvents"); }

private:
    // Lasts until the next set or clear.
    ValueMap m_userProperties;
};
