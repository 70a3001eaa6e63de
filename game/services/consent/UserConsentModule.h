#pragma once

#include <string>

#include "engine/time/Task.h"

/// A question whose answer stays on the device.
class AConsentArea {
public:
    virtual ~AConsentArea() = default;

    bool consent() const;
    /// Ends when the popup has closed.
    virtual Task<> ShowPopupAsync() = 0;

protected:
    virtual const char* playerPrefsKey() const = 0;
    virtual bool defaultConsent() const = 0;
    void consent(bool value);
};

/// The terms of use and the privacy policy.
class LegalTerms : public AConsentArea {
public:
    /// Asks only a player who hasn't accepted them yet.
    Task<> ShowPopupAsync() override;

protected:
    const char* playerPrefsKey() const override { return "TOS_AND_PP_1_ACCEPTED"; }
    bool defaultConsent() const override { return false; }
};

/// Whether ads may be chosen by what is known of the player.
class PersonalizedAds : public AConsentArea {
public:
    Task<> ShowPopupAsync() override;

protected:
    const char* playerPrefsKey() const override { return "ALLOW_PERSONALIZED_ADS_1"; }
    bool defaultConsent() const override { return true; }
};

/// The number by which advertisers know the device.
class AAdvertisingIdentifier {
public:
    static constexpr const char* INVALID = "00000000-0000-0000-0000-000000000000";

    /// Where the platform wants the player to be asked.
    Task<> RequestTrackingAuthorizationAsync() { return Task<>::Done(); }
    Task<std::string> GetAsync() { return Task<std::string>::Done(INVALID); }
};

/// What the player allows.
struct UserConsentModule {
    static LegalTerms legalTerms;
    static PersonalizedAds personalizedAds;
    static AAdvertisingIdentifier advertisingIdentifier;

    static void Initialize() {}
};
