#include "game/network/connection/Balancer.h"

#include <map>

#include "engine/base/Log.h"
#include "game/configuration/ApplicationSettings.h"

ServerInfo Balancer::GetBalancerInfo(ServerEnvironment environment) {
    // No back end runs yet; its hosts will be named here.
    static const std::string development, secondDevelopment, production;
    static const std::map<ServerEnvironment, ServerInfo> balancers = {
        {ServerEnvironment::Localhost, {"127.0.0.1", 9000, "Local"}},
        {ServerEnvironment::Development, {development, 7712, "Dev"}},
        {ServerEnvironment::Dev2, {secondDevelopment, 7712, "Dev2"}},
        {ServerEnvironment::QA, {development, 7702, "QA"}},
        {ServerEnvironment::Playtest, {development, 7722, "Playtest"}},
        {ServerEnvironment::Prerelease, {development, 7732, "Prerelease"}},
        {ServerEnvironment::Production, {production, 7720, ""}},
    };
    auto found = balancers.find(environment);
    if (found != balancers.end()) return found->second;
    Log::In("network").Error("Balancer issue");
    return {};
}
