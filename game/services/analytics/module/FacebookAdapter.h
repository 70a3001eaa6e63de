#pragma once

namespace VModules::Analytics {

class AnalyticsModuleSettings;

/// Sets the social network up, which then counts by itself.
class FacebookAdapter {
public:
    static void Initialize(const AnalyticsModuleSettings& settings);
    static void SetCollectAdvertiserID(bool isAllowed);
};

}  // namespace VModules::Analytics
