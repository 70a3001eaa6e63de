/*
 * Reads settings from the environment and sends requests to services, turning each failure into an
 * exception.
 */
#include "game/debug/reporting/OutsideService.h"

#include <cstdlib>

std::string OutsideService::Setting(const char* variable) {
    const char* value = std::getenv(variable);
    return value ? value : "";
}

HttpsReply OutsideService::Ask(HttpsRequest request) {
    // Catches the empty address that comes from an unset host.
    if (request.address.find("://") == std::string::npos) throw std::runtime_error("no host is set");
    request.totalLimit = 10;
    HttpsReply reply = Https::SendAndWait(std::move(request));
    // An answer with an error status is told by its number, other failures by their text.
    if (!reply.isRight())
        throw std::runtime_error(reply.isHttpError() ? Format("HTTP {0}", reply.status) : reply.error);
    return reply;
}
