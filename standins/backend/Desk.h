#pragma once

#include <set>

#include "engine/base/Random.h"
#include "protocol_meta.pb.h"
#include "standins/backend/Database.h"
#include "standins/backend/Rows.h"

namespace LocalBackEnd {

/// What the back end knows of one connection.
struct Caller {
    bool hasTriedLogin = false;
    std::set<std::string> accounts;  // that have logged in on it
};

/// Answers batches of requests. Every request is safe to repeat, so it remembers no batch.
class Desk {
public:
    using Request = ProtocolMeta::ClientMessage::Request;
    using Response = ProtocolMeta::ServerMessage::Response;

    enum ErrorCode { NotLoggedIn = 1, WrongToken = 2, Refused = 3 };

    Desk(const std::string& file, Rows rows, uint64_t seed);

    Rows rows;
    /// The request of this name gets an error and changes nothing.
    std::string refused;

    /// The reply and any news after it; nothing for a batch that will be written again after the login.
    std::vector<ProtocolMeta::ServerMessage> Answer(const ProtocolMeta::ClientMessage& batch, Caller& caller,
                                                    int64_t now);
    /// Changes the account that logged in last.
    void Change(const std::function<void(Account&)>& change);

    /// As in the schema: "get_offers".
    static std::string NameOf(const Request& request);

private:
    bool LogIn(const ProtocolMeta::ClientMessage::Login& login);
    void Found(const std::string& id, const std::string& token);
    Response Register();
    Response AnswerFor(const std::string& accountId, const Request& request);
    void Respond(Account& account, const Request& request, Response& response);
    void RespondInLeague(Account& account, const Request& request, Response& response);
    void NotePurchases(Account& account, const ProtocolMeta::ClientMessage::AnalyticsData& data);

    Database m_database;
    Random m_random;
    int64_t m_now = 0;
    std::string m_lastLogin;
};

}  // namespace LocalBackEnd
