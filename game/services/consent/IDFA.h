/*
 * Declares the iOS identifier and the device interface it works through. IDFA asks
 * IosDevice::provider for everything that only the system knows, so the logic builds on other
 * platforms too, where the default provider answers. The request for permission is static, as is
 * its reply, so there is one wait for the whole program.
 */
#pragma once

#include <functional>
#include <memory>

#include "game/services/consent/AAdvertisingIdentifier.h"
#include "game/services/consent/TaskCompletionSource.h"

namespace VModules::UserConsent {

/// The advertising identifier on iOS, where newer systems want the player to be asked.
class IDFA : public AAdvertisingIdentifier {
public:
    // The numbers are those of the system's own status.
    enum class TrackingAuthorizationStatus { NOT_DETERMINED = 0, RESTRICTED = 1, DENIED = 2, AUTHORIZED = 3 };

    bool isTrackingAllowed() const override;
    Task<> RequestTrackingAuthorizationAsync() override;

protected:
    Task<std::string> GetInternal() override;

private:
    static void RequestTrackingAuthorizationExtern(std::function<void()> reply);
    static TrackingAuthorizationStatus GetTrackingAuthorizationStatusExtern();
    static void OnTrackingAuthorizationReply();

    // Filled while a request is open, empty otherwise. The reply takes it out before completing
    // it, so a second reply finds nothing to do.
    static inline std::optional<TaskCompletionSource> m_trackingAuthorizationRequest;  // until its reply
};

/// What an iOS device tells. A build for one brings its own provider.
struct IosDevice {
    class IProvider {
    public:
        virtual ~IProvider() = default;
        virtual std::string systemVersion() const = 0;
        virtual bool advertisingTrackingEnabled() const = 0;
        virtual std::string advertisingIdentifier() const = 0;
        virtual IDFA::TrackingAuthorizationStatus trackingAuthorizationStatus() const = 0;
        virtual void RequestTrackingAuthorization(std::function<void()> reply) = 0;
    };
    // Its version 0.0 counts as older than 14.5, so the player is never asked.
    class DefaultProvider : public IProvider {
    public:
        std::string systemVersion() const override { return "0.0"; }
        bool advertisingTrackingEnabled() const override { return false; }
        std::string advertisingIdentifier() const override { return ""; }
        IDFA::TrackingAuthorizationStatus trackingAuthorizationStatus() const override { return {}; }
        void RequestTrackingAuthorization(std::function<void()> reply) override { reply(); }
    };

    // Read anew at each call and used without a null test, so a replacement must be a real object.
    static inline std::shared_ptr<IProvider> provider = std::make_shared<DefaultProvider>();
};

}  // namespace VModules::UserConsent
