#pragma once

#include "game/services/consent/AModuleAnalyticsTracker.h"
#include "game/services/consent/AUserConsentPopup.h"

namespace VModules::UserConsent {

/// The names of its events.
struct AnalyticsEvents_UserConsent {
    static constexpr const char* SHOWN = "POPUP_SCREEN_SHOWN";
    static constexpr const char* CLICKED = "POPUP_SCREEN_CLICKED";
};

/// Keeps nothing itself: it tells what the player allows right now.
class UserConsentUserData : public AModuleAnalyticsUserData {
public:
    void Populate(ValueMap& properties) const override;

protected:
    const ValueType& ownType() const override;
};

/// Tells analytics of the module's questions and their answers.
class UserConsentTracker : public AModuleAnalyticsTracker<UserConsentUserData> {
public:
    std::string moduleName() const override { return "UserConsent_Analytics_UserData"; }

    void TrackShown(const char* name);
    void TrackClicked(const char* name, EConsent answer);
};

}  // namespace VModules::UserConsent
