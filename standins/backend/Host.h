#pragma once

#include <atomic>
#include <mutex>
#include <set>
#include <utility>

#include "engine/network/Certificate.h"
#include "game/network/protocol/Records.h"
#include "standins/backend/Faults.h"
#include "standins/backend/Listener.h"
#include "standins/backend/Rows.h"
#include "standins/backend/WebService.h"

namespace LocalBackEnd {

class Desk;

/// The whole local back end: balancer, geo feeder and game server on 127.0.0.1, on threads of their own.
class Host {
public:
    struct Setup {
        std::string folder;  // of backend.db
        Rows rows;
        uint64_t seed = 0;
        int port = 0;  // of the balancer; 0 takes a free one
        bool keepsRequests = false;
    };

    /// Listens when it returns; throws when it can't.
    explicit Host(Setup setup);
    ~Host();

    int port() const { return m_web->port(); }
    /// Made at each start.
    std::string certificate() const { return m_certificate.Pem(); }

    // For driven frames

    /// Its clock stands there until the next call, in place of the machine's.
    void time(int64_t unixMilliseconds) { m_time = unixMilliseconds; }
    Listener& gameServer() { return *m_listener; }

    // Switches for tests. Each has taken effect when it returns; the game hears of it within two frames.

    void faults(Faults faults);
    void rows(Rows rows);
    void HangUp();
    /// To all who are logged in: a `ServerMessage` in JSON text form, or any bytes.
    void Push(std::string_view json);
    void PushBytes(const std::string& bytes);
    /// For the account that logged in last. The game learns of it when it asks next.
    void SetLeague(const std::string& leagueId, uint32_t points, double secondsLeft);
    /// Ids with the seconds that each has left.
    void StartOffers(const std::vector<std::pair<std::string, double>>& offers);

    struct Received {
        std::string name;  // "get_offers"
        int64_t messageId;
        std::string uuid;
        int64_t time;
        std::shared_ptr<const Server::Request> request;
    };
    /// All so far, or those of this name. Empty unless it keeps them.
    std::vector<Received> requests(std::string_view name = {});

private:
    class Visit;

    int64_t Now() const;
    WebService::Page Get(const std::string& path);

    const Certificate m_certificate{"127.0.0.1"};
    const bool m_keepsRequests;
    std::atomic<int64_t> m_time = -1;
    std::mutex m_faultsMutex;  // for the web service's threads

    // Only on the listener's thread
    Faults m_faults;
    std::unique_ptr<Desk> m_desk;
    std::set<Visit*> m_visits;
    std::vector<Received> m_requests;
    std::string m_afterFirstLogin;

    std::unique_ptr<Listener> m_listener;
    std::unique_ptr<WebService> m_web;
};

}  // namespace LocalBackEnd
