/*
 * Runs a back end within the game's own process and tells those who wait where to connect. Start
 * builds the host on another thread, EndFrame looks for the outcome, and FinishStart takes the
 * host over and completes the balancer's task with its port. If building fails or takes longer
 * than the patience allows, the task completes with an empty ServerInfo and the game plays
 * offline. Await needs a host that has started.
 */
#include "game/start/BackEndAtHome.h"

#include <nlohmann/json.hpp>

#include "engine/device/Application.h"
#include "engine/files/DataFolder.h"
#include "engine/objects/ValueType.h"
#include "engine/time/Clock.h"
#include "game/configuration/Config.h"
#include "standins/backend/Host.h"

using LocalBackEnd::Host;
using Time = std::chrono::steady_clock;

namespace {

constexpr std::chrono::duration<double> patience(BackEnd::patience);
/// For a player who has closed the window.
constexpr std::chrono::duration<double> farewell(1);

/// On a thread that may be left behind.
template <class F>
auto Begin(F work) {
    // The future of a packaged task doesn't block when it is dropped, as one from std::async
    // would. What the work throws comes out of get().
    std::packaged_task<std::invoke_result_t<F>()> task(std::move(work));
    auto result = task.get_future();
    std::thread(std::move(task)).detach();
    return result;
}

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
    // Whoever still waits for an address gets an empty one and isn't left hanging.
    m_balancer.Complete(ServerInfo());
    if (!m_host && !m_starting.valid()) return;
    // The host ends on another thread, so that a slow end delays the caller only up to the limit.
    // A start under way is waited for there as well, before its result is let go.
    Begin([host = std::move(m_host), starting = std::move(m_starting)]() mutable {
        host.reset();
        if (starting.valid()) starting.wait();
        starting = {};
    }).wait_for(Clock::isDriven() ? patience : farewell);
}

Task<ServerInfo> BackEndAtHome::Start() {
    // A second call shares the first one's task. After a failure that task is done, so no new
    // start is tried.
    if (m_starting.valid() || m_balancer.isDone()) return m_balancer.task();
    Host::Setup setup = {
        .folder = DataFolder::path(), .seed = Application::seed(), .keepsRequests = m_keepsRequests};
    m_latestStart = Time::now() + std::chrono::duration_cast<Time::duration>(patience);
    // The rows are copied here, on the calling thread, so the new thread doesn't read the config
    // while the game uses it.
    m_starting = Begin([setup, rows = CopyOfRows()]() mutable {
        setup.rows = LocalBackEnd::Rows::Read(rows, Content::ReadJson("settings/Nicknames.json"));
        return std::make_unique<Host>(std::move(setup));
    });
    return m_balancer.task();
}

void BackEndAtHome::EndFrame() {
    if (m_starting.valid()) AwaitStart();
    if (m_host && Clock::isDriven()) m_host->time(Clock::UtcMilliseconds());
}

void BackEndAtHome::AwaitStart() {
    // With a driven clock the frame blocks until the host is ready or the deadline has passed.
    // Otherwise the limit is now, so the frame only looks and goes on.
    auto limit = Clock::isDriven() ? m_latestStart : Time::now();
    if (m_starting.wait_until(limit) == std::future_status::ready) return FinishStart();
    if (Time::now() < m_latestStart) return;
    // The thread may still finish, but nobody picks up its host any more.
    m_starting = {};
    PlayOffline("the disk doesn't answer");
}

void BackEndAtHome::PlayOffline(std::string_view reason) {
    Log::In("backend").Error("the local back end can't start, so the game plays offline: {0}", reason);
    m_balancer.Complete(ServerInfo());
}

void BackEndAtHome::FinishStart() {
    try {
        // Throws again what the thread threw. Either way m_starting is no longer valid afterwards,
        // so EndFrame stops asking.
        m_host = m_starting.get();
    } catch (const std::exception& problem) {
        return PlayOffline(problem.what());
    }
    // Set before the task completes, so that it is there when those who wait go on to connect.
    m_trust.emplace(m_host->certificate());
    m_balancer.Complete(ServerInfo("127.0.0.1", m_host->port(), ""));
}

HomeBackEnd::Traffic BackEndAtHome::Await(int clientPort, uint64_t bytesSent) {
    // An empty answer means that the patience ran out, and it becomes an exception.
    auto traffic = m_host->gameServer().Await(clientPort, bytesSent, BackEnd::patience);
    if (!traffic) throw std::runtime_error("the local back end doesn't deal with what was sent");
    return {traffic->bytesWritten, traffic->hasHungUp};
}
