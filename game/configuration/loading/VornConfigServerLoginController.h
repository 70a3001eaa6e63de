#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/network/Https.h"
#include "game/configuration/loading/VornConfigServerSettings.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// Learns from the configuration service who this device is and which version of the document is the newest.
class VornConfigServerLoginController {
public:
    using Login = std::function<void(const std::string& clientId, const std::string& dataVersion)>;
    using LoginError = std::function<void(int code, const std::string& message)>;

    std::string clientId;
    std::string dataVersion;

    /// Ends when one of the two has been called; the controller must live so long.
    Task<> Initialize(Ref<VornConfigServerSettings> settings, Login onLogin, LoginError onLoginError);
    /// The next login asks for a new client id.
    static void ClearUserCache();

private:
    // False when they failed and have said so
    Task<bool> GetClientId();
    Task<bool> DownloadConfigVersion();
    Task<HttpsReply> Ask(HttpsRequest request);
    /// A reply that is right but of no use is refused as "no `wanted`".
    bool Accept(const HttpsReply& reply, const std::string& answer, std::string_view wanted) const;

    Ref<VornConfigServerSettings> m_settings;
    LoginError OnLoginError;
};

}  // namespace VModules::GameConfiguration::ConfigLoader
