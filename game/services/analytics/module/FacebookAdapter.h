#pragma once

namespace VModules::Analytics {

class AnalyticsModuleSettings;

/// Sets the social network up, which then counts by itself.
class FacebookAdapter {
public:
    void Initialize(const AnalyticsModuleSettings& settings);
    void SetCollectAdvertiserID(bool isAllowed);
};

}  // namespace VModules::Analytics
