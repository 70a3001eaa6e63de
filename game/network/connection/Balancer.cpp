/*
 * Asks an environment's balancer over HTTPS which server to play on. FindServer starts
 * RaiseOutcome without waiting for it; that awaits RequestServerInfo, which lets BackEnd::Reach
 * settle the address, sends the query and parses the JSON reply. Failures travel back as a
 * ServerInfo with an empty host, which RaiseOutcome turns into BalancerError.
 */
#include "game/network/connection/Balancer.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/base/Guid.h"
#include "engine/base/Log.h"
#include "engine/network/Https.h"
#include "engine/objects/Json.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/network/Account.h"
#include "game/network/connection/BackEnd.h"

namespace {

// Counts requests between sending and reply. ServerAccessor::AwaitWire slows driven frames to real
// pace while it is above 0.
int queriesOnTheirWay = 0;

std::string WebAddress(const ServerInfo& server, std::string_view path) {
    return Format("https://{0}:{1}{2}", server.host, std::to_string(server.port), path);
}

// Before registration the whole parameter is left out, instead of being sent empty.
std::string UuidPart() {
    auto userId = Account::UserIdBytes();
    return userId ? "&uuid=" + Guid::FromMixed(*userId).Text() : "";
}

Task<> RaiseOutcome(ServerEnvironment environment) {
    ServerInfo server = co_await Balancer::RequestServerInfo(environment);
    // After GoOffline neither event is raised, not even the error.
    if (!BackEnd::isOnline()) co_return;
    // The server of an environment that was left meanwhile must not get the new one's account.
    if (server.host.empty() || environment != ApplicationSettings::server)
        EventManager::Raise(ApplicationEvents::BalancerError());
    else
        EventManager::Raise(ApplicationEvents::BalancerResponse(server));
}

}  // namespace

ServerInfo Balancer::GetBalancerInfo(ServerEnvironment environment) {
    // Until hosts are named here, these environments play against the back end at home.
    static const std::string development, secondDevelopment, production;
    // Host, port and short name. Development, QA, Playtest and Prerelease share one host variable
    // and differ by port.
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

void Balancer::FindServer(ServerEnvironment environment) {
    RaiseOutcome(environment).Forget();
}

Task<ServerInfo> Balancer::RequestServerInfo(ServerEnvironment environment) {
    if (!co_await BackEnd::Reach()) co_return {};
    HttpsRequest request = HttpsRequest::Get(GetBalancerRequestURL(environment));
    // Milliseconds become seconds, and dividing by 1000.0 keeps the fraction: 2500 gives 2.5 for
    // both limits.
    request.totalLimit = request.connectLimit = ApplicationSettings::balancerTimeoutMs / 1000.0;
    ++queriesOnTheirWay;
    HttpsReply reply = co_await Https::Send(std::move(request));
    --queriesOnTheirWay;
    if (reply.isRight()) co_return DeserializeServerInfo(reply.body);
    Log::In("network").Warning("Error receiving balancer data {0}", reply.error);
    Log::Info("Exception: {0}", reply.error);
    co_return {};
}

bool Balancer::isAsked() {
    return queriesOnTheirWay > 0;
}

// The argument plays no part: the address comes from balancerInfo, which is why RequestServerInfo
// awaits Reach first.
std::string Balancer::GetBalancerRequestURL(ServerEnvironment) {
    const ServerInfo& balancer = ApplicationSettings::balancerInfo;
    if (balancer.host.empty()) {
        Log::Error("wrong host data");
        return "";
    }
    std::string address = WebAddress(balancer, "/?version=1" + UuidPart());
    Log::In("network").Info("balancer {0}", address);
    return address;
}

ServerInfo Balancer::DeserializeServerInfo(std::string_view data) {
    if (data.empty()) return {};
    try {
        Json json = ParseJson(data);
        const Json& instance = json.at("instance");
        // A missing status or host throws and ends in the error line below, while a missing port
        // becomes 0. A status other than "OK" or an empty host gets the same error line without
        // throwing.
        BalancerResponse reply = {json.at("status"), {instance.at("host"), instance.value("port", 0)}};
        if (reply.status == "OK" && !reply.instance.host.empty())
            return {reply.instance.host, reply.instance.port, ""};
    } catch (const Json::exception&) {
    }
    Log::Error("bad balancer response");
    return {};
}

Task<std::string> Balancer::GetGeoFeederURL() {
    // Reach may only now start the back end at home, so balancerInfo is read after it.
    if (!co_await BackEnd::Reach()) co_return "";
    co_return WebAddress(ApplicationSettings::balancerInfo, "/feeder/geo");
}
