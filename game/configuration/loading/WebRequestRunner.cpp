#include "game/configuration/loading/WebRequestRunner.h"

#include "game/configuration/GameConfigDebug.h"

namespace VModules::GameConfiguration::ConfigLoader {

Task<HttpsReply> WebRequestRunner::StartWebRequest(HttpsRequest request) {
    GameConfigDebug::Log("SendRequest :: url: " + request.address);
    return Https::Send(std::move(request));
}

std::string WebRequestRunner::FaultOf(const HttpsReply& reply) {
    return (reply.isNetworkError() ? "NetworkError: " : "HttpError: ") + reply.error;
}

}  // namespace VModules::GameConfiguration::ConfigLoader
