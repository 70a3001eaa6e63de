#pragma once

#include <optional>

#include "engine/objects/Event.h"
#include "engine/time/Task.h"
#include "game/services/consent/AUserConsentPopup.h"

namespace VModules::UserConsent {

/// A question whose answer stays on the device.
class AConsentArea {
public:
    virtual ~AConsentArea() = default;

    bool consent() const;
    void ResetConsent() { consent(defaultConsent()); }

    /// Ends when the popup has closed.
    virtual Task<> ShowPopupAsync() { co_await ShowPopupWithResult(); }

    Event<> onOpen;
    /// After the answer was stored.
    Event<> onClose;

protected:
    virtual const char* logName() const = 0;
    virtual const char* playerPrefsKey() const = 0;
    virtual bool defaultConsent() const = 0;
    /// A template.
    virtual const AUserConsentPopup& popup() const = 0;

    Task<EConsent> ShowPopupWithResult();
    void consent(bool value);

private:
    friend struct UserConsentModule;

    mutable std::optional<bool> m_cachedConsent;
};

/// The terms of use and the privacy policy.
class LegalTerms : public AConsentArea {
public:
    /// Asks only a player who hasn't accepted them yet.
    Task<> ShowPopupAsync() override;

protected:
    const char* logName() const override { return "Legal Terms"; }
    const char* playerPrefsKey() const override { return "TOS_AND_PP_1_ACCEPTED"; }
    bool defaultConsent() const override { return false; }
    const AUserConsentPopup& popup() const override;
};

/// Whether ads may be chosen by what is known of the player.
class PersonalizedAds : public AConsentArea {
public:
    Task<> ShowPopupAsync() override;

protected:
    const char* logName() const override { return "Personalized Ads"; }
    const char* playerPrefsKey() const override { return "ALLOW_PERSONALIZED_ADS_1"; }
    /// Should the answer be lost, a refusal is still known from the save.
    bool defaultConsent() const override;
    const AUserConsentPopup& popup() const override;
};

}  // namespace VModules::UserConsent
