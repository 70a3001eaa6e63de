#pragma once

#include <optional>
#include <string>

#include "engine/base/Value.h"
#include "engine/time/Task.h"

/// An event that a case expects:
/// `co_await AnalyticEventBuilder::GetEvent("CURRENCY_SOFT_SPENT").AddParam("value", 250).Check();`
class AnalyticEventBuilder {
public:
    static constexpr float TIMEOUT = 5;

    /// While one expectation is open, this gives that one.
    static AnalyticEventBuilder& GetEvent(std::string name);
    /// A text or a 32-bit number. Throws for a key that was added before.
    AnalyticEventBuilder& AddParam(const std::string& key, Value value);
    /// Waits for the event, writes an error line for each difference, and closes the expectation.
    Task<> Check();
    static void Close() { instance.reset(); }

private:
    static std::optional<AnalyticEventBuilder> instance;

    std::string eventName;
    ValueMap parameters;
};
