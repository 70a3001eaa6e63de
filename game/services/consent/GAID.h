#pragma once

#include "game/services/consent/AAdvertisingIdentifier.h"

namespace VModules::UserConsent {

/// The advertising identifier on Android, and at home.
class GAID : public AAdvertisingIdentifier {
public:
    bool isTrackingAllowed() const override { return true; }

protected:
    Task<std::string> GetInternal() override;
};

}  // namespace VModules::UserConsent
