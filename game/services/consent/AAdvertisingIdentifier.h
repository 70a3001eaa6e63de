#pragma once

#include <string>
#include <string_view>

#include "engine/time/Task.h"

namespace VModules::UserConsent {

/// The number by which advertisers know the device, as one platform tells it.
class AAdvertisingIdentifier {
public:
    static constexpr const char* INVALID = "00000000-0000-0000-0000-000000000000";
    static constexpr const char* PLAYER_PREFS_KEY = "CACHED ADVERTISING IDENTIFIER";

    virtual ~AAdvertisingIdentifier() = default;

    static bool IsValid(std::string_view identifier);

    virtual bool isTrackingAllowed() const = 0;
    /// Where the platform wants the player to be asked.
    virtual Task<> RequestTrackingAuthorizationAsync() { return Task<>::Done(); }
    /// Never fails. A valid one is remembered and costs no frame the next time.
    Task<std::string> GetAsync();

protected:
    virtual Task<std::string> GetInternal() = 0;
};

/// For platforms that have none.
class UnsupportedAdId : public AAdvertisingIdentifier {
public:
    bool isTrackingAllowed() const override { return false; }

protected:
    Task<std::string> GetInternal() override { return Task<std::string>::Done(INVALID); }
};

}  // namespace VModules::UserConsent
