#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Value.h"
#include "engine/objects/Ref.h"

namespace VModules::Analytics {

class AnalyticsModuleSettings;

/// Speaks to the second analytics. Events wait until that has checked what it depends on.
class FirebaseAdapter : public Living {
public:
    void Initialize(const AnalyticsModuleSettings& settings);
    void TrackEvent(const std::string& name, const ValueMap& eventData);

private:
    struct FirebaseEventCache {
        std::string eventName;
        ValueMap parameters;
    };

    /// To numbers and texts, under names without blanks.
    static ValueMap ConvertEventData_Firebase(const ValueMap& eventData);
    void OnDependenciesChecked(const std::string& status);

    bool m_isEnabled = false;
    std::optional<bool> m_hasDependenciesOk;
    std::vector<FirebaseEventCache> m_eventsToTrack;
};

}  // namespace VModules::Analytics
