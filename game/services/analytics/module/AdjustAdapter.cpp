/*
 * Connects the game to the attribution service in both directions. Initialize starts the service
 * and waits for its first attribution, which arrives through a task completed by the service's
 * callback and is then handed on as AttributionData. TrackEvent sends events the other way, with
 * revenue where a price can be read.
 */
#include "game/services/analytics/module/AdjustAdapter.h"

#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "game/core/tracking/ModuleLog.h"
#include "game/services/analytics/module/AnalyticsModuleSettings.h"
#include "game/services/analytics/module/NumberIn.h"

namespace VModules::Analytics {

static const Known<AdjustAdapter> known("AdjustAdapter");

void AdjustAdapter::Initialize(const AnalyticsModuleSettings& settings, Callback onAttributionChanged) {
    Scenes::MakePersistent(object());
    Pending first;
    SynchronizeAttributionChangedWithMainThread(first.task(), std::move(onAttributionChanged));
    // The callback gets its own copy of the task source, because the local one is gone when
    // Initialize returns.
    AttributionService::Own().Start({.appToken = settings.adjustAppToken,
                                     .environment = "sandbox",
                                     .logLevel = "verbose",
                                     .sendsInBackground = true,
                                     .buffersEvents = true,
                                     .urlStrategy = "india",
                                     .needsCost = true,
                                     .attributionChanged = std::bind_front(AttributionChanged, first)});
}

Routine AdjustAdapter::SynchronizeAttributionChangedWithMainThread(
    Task<AttributionService::Attribution> first, Callback onAttributionChanged) {
    // In most runs none comes, and a wait for the task itself would outlast the run.
    co_await Until([&first] { return first.isDone(); });
    // The task is done by now, so its result is there at once.
    onAttributionChanged(AttributionData(first.Result()));
}

void AdjustAdapter::TrackEvent(const std::string& name, const ValueMap& parameters) {
    // A missing key gives an empty text, so an event without a currency or transaction id is still
    // sent.
    auto text = [&](const char* key) { return parameters.Has(key) ? parameters.Find(key)->Text() : ""; };
    std::optional<AttributionService::Revenue> revenue;
    if (const Value* price = parameters.Find("price")) {
        // A price that is not a number costs the event its revenue but not its sending.
        if (auto amount = NumberIn(*price))
            revenue = {*amount, text("currency"), text("transactionId")};
        else
            AnalyticsDebug::LogError("{0} goes without revenue: its price is \"{1}\"", name, price->Text());
    }
    // Of the other parameters, only the uuid goes along.
    AttributionService::Own().TrackEvent(name, revenue, {{"uuid", text("uuid")}});
}

}  // namespace VModules::Analytics
