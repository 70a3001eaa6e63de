#pragma once

#include "engine/objects/Event.h"
#include "engine/time/Routine.h"
#include "game/services/analytics/module/AttributionData.h"

namespace VModules::Analytics {

class AnalyticsModuleSettings;

/// Speaks to the attribution service.
class AdjustAdapter : public Component {
public:
    using Callback = Handler<const AttributionData&>;

    /// The callback gets the first attribution of the run, on the main thread.
    void Initialize(const AnalyticsModuleSettings& settings, Callback onAttributionChanged);
    /// A "price" makes it an event with revenue.
    void TrackEvent(const std::string& name, const ValueMap& parameters);

private:
    using Pending = TaskSource<AttributionService::Attribution>;

    /// On the service's thread. Only the first one counts.
    static void AttributionChanged(const Pending& first, const AttributionService::Attribution& attribution) {
        first.Complete(attribution);
    }
    Routine SynchronizeAttributionChangedWithMainThread(Task<AttributionService::Attribution> first,
                                                        Callback onAttributionChanged);
};

}  // namespace VModules::Analytics
