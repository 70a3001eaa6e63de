#pragma once

#include "game/core/tracking/AScriptableTracker.h"
#include "game/services/consent/AUserConsentPopup.h"

namespace VModules::UserConsent {

/// Keeps nothing itself: it tells what the player allows right now.
class UserConsentUserData : public AUserData {
public:
    void Populate(ValueMap& properties) const override;

protected:
    const ValueType& ownType() const override;
};

/// Tells analytics of the module's questions and their answers.
class UserConsentTracker : public AScriptableTracker<UserConsentUserData> {
public:
    std::string playerPrefsKey() const override { return "UserConsent_Analytics_UserData"; }

    void TrackShown(const char* name);
    void TrackClicked(const char* name, EConsent answer);
};

}  // namespace VModules::UserConsent
