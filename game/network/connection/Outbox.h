#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "game/network/connection/ServerAccessor.h"
#include "game/network/protocol/Records.h"

/// Requests on their way: first in the queue, then as numbered batches until their replies have come. From
/// any thread.
class Outbox {
public:
    using RequestInfo = ServerAccessor::RequestInfo;

    void Add(RequestInfo info);
    /// What is to be written now, framed: the unanswered batches if a login asked for them, and one new
    /// batch.
    std::string TakeBytes();
    /// The callbacks of the batch that this reply answers, one for each request.
    std::vector<Server::Callback> TakeCallbacks(int64_t messageId);

    bool hasBytes() const;
    bool hasUnanswered() const;

    /// Drops the queue, and keeps the unanswered batches.
    void Reset(std::string userId, std::string appVersion);
    /// Nothing can be answered any more on the one before.
    void BeginConnection();
    /// Goes into every later batch, and settles every registration.
    void SetUserId(std::string userId);
    void SetMessageId(int64_t latest);
    void ResendUnanswered();
    /// Their tokens are for no other server.
    void ForgetLogins();

private:
    using Queue = std::deque<RequestInfo>;
    struct MultirequestInfo {
        std::string request;  // as it was written
        std::vector<Server::Callback> callbacks;
        Queue companions;  // of a registration
        bool hasRegister = false;
        bool hasLogin = false;
    };

    // The bytes to write, with the lock held
    std::string TryToSendUnresponded();
    std::string ProcessRequestQueue();

    /// Where the next batch begins; the end when all must wait.
    Queue::const_iterator FirstToGo() const;
    const MultirequestInfo& MakeBatch(Queue::const_iterator first);
    int64_t NextMessageId();
    /// What travelled with them goes again.
    void ForgetRegistrations();

    mutable std::mutex m_mutex;
    Queue m_requestQueue;
    std::map<int64_t, MultirequestInfo> m_unrespondedRequests;
    int64_t m_messageId = 0;
    std::string m_uuid;
    std::string m_appVersion;
    bool m_shouldSendUnresponded = false;
    bool m_isRegistering = false;  // on this connection, and unanswered
};
