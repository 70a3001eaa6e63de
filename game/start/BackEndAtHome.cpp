#include "game/start/BackEndAtHome.h"

#include <nlohmann/json.hpp>

#include "engine/device/Application.h"
#include "engine/files/DataFolder.h"
#include "engine/objects/ValueType.h"
#include "engine/time/Clock.h"
#include "game/configuration/Config.h"
#include "standins/backend/Host.h"

using LocalBackEnd::Host;

namespace {

template <class Row>
Json Written(const std::vector<Row>& rows) {
    Json json;
    Writer writer(Writer::Manner::Save);
    TypeOf<std::vector<Row>>().Write(&rows, json, writer);
    return json;
}

Json CopyOfRows() {
    const Config::ConfigData* data = Config::Data();
    if (!data) return Json::object();
    return {{"competitiveLeagues", Written(data->competitiveLeagues)},
            {"competitiveLeaguesBots", Written(data->competitiveLeaguesBots)},
            {"competitiveLeaguesCommonSettings", Written(data->competitiveLeaguesCommonSettings)},
            {"offers", Written(data->offers)},
            {"storeItems", Written(data->storeItems)}};
}

}  // namespace

BackEndAtHome::BackEndAtHome(bool keepsRequests) : m_keepsRequests(keepsRequests) {}

BackEndAtHome::~BackEndAtHome() {
    m_balancer.Complete(ServerInfo());
}

Task<ServerInfo> BackEndAtHome::Start() {
    if (m_starting.valid() || m_balancer.isDone()) return m_balancer.task();
    Host::Setup setup = {
        .folder = DataFolder::path(), .seed = Application::seed(), .keepsRequests = m_keepsRequests};
    m_starting = std::async(std::launch::async, [setup, rows = CopyOfRows()]() mutable {
        setup.rows = LocalBackEnd::Rows::Read(rows, Content::ReadJson("settings/Nicknames.json"));
        return std::make_unique<Host>(std::move(setup));
    });
    return m_balancer.task();
}

void BackEndAtHome::EndFrame() {
    if (m_starting.valid() &&
        (Clock::isDriven() || m_starting.wait_for(std::chrono::seconds(0)) == std::future_status::ready))
        FinishStart();
    if (m_host && Clock::isDriven()) m_host->time(Clock::UtcMilliseconds());
}

void BackEndAtHome::FinishStart() {
    try {
        m_host = m_starting.get();
    } catch (const std::exception& problem) {
        Log::In("backend").Error("the local back end can't start, so the game plays offline: {0}",
                                 problem.what());
        return m_balancer.Complete(ServerInfo());
    }
    m_trust.emplace(m_host->certificate());
    m_balancer.Complete(ServerInfo("127.0.0.1", m_host->port(), ""));
}

HomeBackEnd::Traffic BackEndAtHome::Await(int clientPort, uint64_t bytesSent) {
    auto traffic = m_host->gameServer().Await(clientPort, bytesSent, BackEnd::patience);
    if (!traffic) throw std::runtime_error("the local back end doesn't deal with what was sent");
    return {traffic->bytesWritten, traffic->hasHungUp};
}
