#pragma once

#include "engine/network/Https.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// Asks the configuration service.
struct WebRequestRunner {
    /// The answer comes whatever becomes of the scene that asked.
    static Task<HttpsReply> StartWebRequest(HttpsRequest request);
    /// What went wrong, for the log.
    static std::string FaultOf(const HttpsReply& reply);
};

}  // namespace VModules::GameConfiguration::ConfigLoader
