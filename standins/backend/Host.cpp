/*
 * Puts Desk behind a listener for the game's connections and a web service whose root page tells
 * the listener's port. Each connection has a Visit, which joins the incoming bytes into batches,
 * has Desk answer them and writes the replies, spoilt as the faults demand. The switches for tests
 * reach Desk and the visits through the listener's Run. The web service reads the faults as well,
 * and for that they have a mutex.
 */
#include "standins/backend/Host.h"

#include <google/protobuf/util/json_util.h>

#include <chrono>
#include <filesystem>
#include <fstream>

#include "engine/base/Log.h"
#include "engine/device/Option.h"
#include "game/network/protocol/Framing.h"
#include "standins/backend/Desk.h"
#include "standins/backend/OfferRound.h"

using ProtocolMeta::ClientMessage;
using ProtocolMeta::ServerMessage;

namespace LocalBackEnd {

namespace {

const Option pushOption("--push", "FILE",
                        "the local back end sends this message (JSON) after the first login");

/// The game's batches end long before; see `Outbox`.
constexpr size_t largestBatch = 1 << 20;
// Bounds the work of one batch, as small requests could fit in great number into the size above.
constexpr int mostRequests = 5000;

std::string FramedFromJson(std::string_view json) {
    ServerMessage message;
    auto status = google::protobuf::util::JsonStringToMessage(std::string(json), &message);
    // Bad JSON throws with the parser's message before anything is sent.
    if (!status.ok()) throw std::invalid_argument(std::string(status.message()));
    return Framing::Framed(message);
}

// An empty result means that nothing is pushed. An unreadable or wrong file costs an error line
// but doesn't stop the start.
std::string MessageToPush() {
    if (!pushOption.isGiven()) return "";
    try {
        std::ifstream file(pushOption.text());
        if (!file) throw std::invalid_argument("it can't be read");
        return FramedFromJson(std::string(std::istreambuf_iterator<char>(file), {}));
    } catch (const std::exception& problem) {
        Log::In("backend").Error("{0} is not pushed: {1}", pushOption.text(), problem.what());
        return "";
    }
}

int64_t Milliseconds(double seconds) {
    // Cuts off fractions of a millisecond: 1.5 gives 1500, and 0.0019 gives 1.
    return static_cast<int64_t>(seconds * 1000);
}

}  // namespace

/// What happens on one connection.
class Host::Visit {
public:
    // The host's set holds plain pointers, so the destructor must take this one out again.
    Visit(Host& host, Line& line) : line(line), m_host(host) { host.m_visits.insert(this); }
    ~Visit() { m_host.m_visits.erase(this); }

    Line& line;
    bool isLoggedIn() const { return !m_caller.accounts.empty(); }

    /// Whether a whole batch has come.
    bool Receive(std::string_view bytes) {
        m_framing.Add(bytes);
        bool isWhole = false;
        // One call may bring part of a batch or several. After a cut, the batches still waiting
        // are neither kept nor answered.
        for (ClientMessage batch; !m_isCut && m_framing.Take(batch);) {
            if (batch.requests_size() > mostRequests)
                throw std::runtime_error("a batch has more than " + std::to_string(mostRequests) +
                                         " requests");
            isWhole = true;
            if (m_host.m_keepsRequests) Keep(batch);
            // A silent back end still keeps the requests, so a test can see what came.
            if (m_host.m_faults.isSilent) continue;
            for (ServerMessage& message : m_host.m_desk->Answer(batch, m_caller, m_host.Now())) Send(message);
            // The exchange empties the message, so only the first connection to log in gets it,
            // after the reply to its login.
            if (isLoggedIn() && !m_host.m_afterFirstLogin.empty())
                line.Write(std::exchange(m_host.m_afterFirstLogin, {}));
        }
        return isWhole;
    }

private:
    void Keep(const ClientMessage& batch) {
        // Each request is copied, since the loop in Receive uses the batch again.
        for (const Server::Request& request : batch.requests())
            m_host.m_requests.push_back({Desk::NameOf(request), batch.message_id(), batch.uuid(),
                                         m_host.Now(), std::make_shared<Server::Request>(request)});
    }

    void Send(ServerMessage& message) {
        const Faults& faults = m_host.m_faults;
        if (faults.dropsLastResponse && message.responses_size()) message.mutable_responses()->RemoveLast();
        std::string bytes = Framing::Framed(message);
        // Put in front of the reply, so that both go out in one write.
        if (faults.joinsMessages) bytes.insert(0, FramedFromJson(R"({"responses": [{"ack": {}}]})"));
        // Desk has already acted by now, so the changes are stored though the client gets no full
        // reply.
        m_isCut = faults.cut != Faults::Cut::Never;
        // A message of 101 bytes is cut to 50, or to none before the reply.
        if (m_isCut) bytes.resize(faults.cut == Faults::Cut::InMidMessage ? bytes.size() / 2 : 0);
        // With no bytes left the step is 0, but then the loop below doesn't run at all.
        size_t piece = faults.writesSingleBytes ? 1 : bytes.size();
        for (size_t at = 0; at < bytes.size(); at += piece) line.Write(bytes.substr(at, piece));
        if (m_isCut) line.HangUp();
    }

    Host& m_host;
    Caller m_caller;
    Framing m_framing{largestBatch};
    bool m_isCut = false;
};

Host::Host(Setup setup) : m_keepsRequests(setup.keepsRequests), m_afterFirstLogin(MessageToPush()) {
    // Narrows the rights only of a folder created here; one that exists keeps its own.
    if (std::filesystem::create_directories(setup.folder))
        std::filesystem::permissions(setup.folder, std::filesystem::perms::owner_all);
    // The order counts: connections need the desk, and the web page needs the listener's port. The
    // listener asks for port 0, for which the system picks a free one.
    m_desk = std::make_unique<Desk>(setup.folder + "/backend.db", std::move(setup.rows), setup.seed);
    m_listener = std::make_unique<Listener>(m_certificate, 0, [this](Line& line) -> Listener::Receiver {
        if (m_faults.isDown) line.HangUp();
        return [visit = std::make_shared<Visit>(*this, line)](auto bytes) { return visit->Receive(bytes); };
    });
    m_web = std::make_unique<WebService>(m_certificate, setup.port, [this](auto& path) { return Get(path); });
}

Host::~Host() = default;

int64_t Host::Now() const {
    using namespace std::chrono;
    // A time of 0 or more stands still for tests; a negative one means the system clock.
    if (m_time >= 0) return m_time;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

WebService::Page Host::Get(const std::string& path) {
    std::lock_guard lock(m_faultsMutex);
    // Comes before the paths, so every page fails while the back end is down.
    if (m_faults.isDown) return {503};
    if (path == "/feeder/geo") return {200, "US"};
    if (path != "/") return {404};
    std::string server = R"({"status":"OK","instance":{"host":"127.0.0.1","port":)" +
                         std::to_string(m_listener->port()) + "}}";
    return {m_faults.balancerStatus, m_faults.balancerBody.value_or(server), "application/json"};
}

// Switches

void Host::faults(Faults faults) {
    // Run orders the change with the connections, which read the faults without the mutex; the
    // lock is for Get.
    m_listener->Run([&] {
        std::lock_guard lock(m_faultsMutex);
        m_faults = faults;
        m_desk->refused = faults.refusedRequest;
        m_listener->Show(faults.certificate ? *faults.certificate : m_certificate);
    });
    // Follows once the fault is set, so that whoever connects again is hung up on too.
    if (faults.isDown) HangUp();
}

void Host::rows(Rows rows) {
    m_listener->Run([&] { m_desk->rows = std::move(rows); });
}

void Host::HangUp() {
    m_listener->Run([this] {
        for (Visit* visit : m_visits) visit->line.HangUp();
    });
}

void Host::Push(std::string_view json) {
    // The JSON is parsed before Run, so a wrong message reaches no connection.
    PushBytes(FramedFromJson(json));
}

void Host::PushBytes(const std::string& bytes) {
    m_listener->Run([&] {
        // Connections without a login get nothing.
        for (Visit* visit : m_visits)
            if (visit->isLoggedIn()) visit->line.Write(bytes);
    });
}

void Host::SetLeague(const std::string& leagueId, uint32_t points, double secondsLeft) {
    m_listener->Run([&] {
        auto row = std::ranges::find(m_desk->rows.leagues, leagueId, &Rows::League::id);
        if (row == m_desk->rows.leagues.end()) throw std::invalid_argument("there is no league " + leagueId);
        // Counted back from the wanted end: with now at 1000000, 10 seconds left and a duration of
        // 60000, the start is 950000. The seed is kept below.
        int64_t start = Now() + Milliseconds(secondsLeft) - row->duration;
        m_desk->Change(
            [&](Account& account) { account.league = {leagueId, account.league.seed, start, points}; });
    });
}

void Host::StartOffers(const std::vector<std::pair<std::string, double>>& offers) {
    m_listener->Run([&] {
        // All offers begin in one change, so if one throws, none is stored.
        m_desk->Change([&](Account& account) {
            OfferRound round(m_desk->rows, account.offers, Now());
            for (auto& [id, secondsLeft] : offers) round.Begin(id, Milliseconds(secondsLeft));
        });
    });
}

std::vector<Host::Received> Host::requests(std::string_view name) {
    std::vector<Received> found;
    m_listener->Run([&] {
        // An empty name finds all, in the order they came. The list stays empty unless the set-up
        // asked to keep requests.
        for (const Received& received : m_requests)
            if (name.empty() || received.name == name) found.push_back(received);
    });
    return found;
}

}  // namespace LocalBackEnd
