/*
 * Queues requests, packs them into numbered, framed batches, and keeps each batch until a reply
 * with its number fetches the callbacks. TakeBytes repeats the unanswered batches if that was
 * asked for, then adds at most one new batch. While there is no user id, a batch can begin only at
 * a registration or at analytics that head the queue. Public methods take the lock, and private
 * ones rely on it being held.
 */
#include "game/network/connection/Outbox.h"

#include <algorithm>
#include <limits>

#include "game/network/protocol/Framing.h"
#include "protocol_meta.pb.h"

/// A server has to hold a batch whole, and may refuse one that is endless. Analytics wait for days.
static constexpr size_t fullBatch = 256 << 10, mostRequests = 500;

static constexpr auto isRegister = [](const auto& queued) { return queued.request->has_register_(); };

void Outbox::Add(RequestInfo info) {
    std::lock_guard lock(m_mutex);
    // The answer to a second registration would replace the account of the first.
    if (isRegister(info) && (m_isRegistering || std::ranges::any_of(m_requestQueue, isRegister))) return;
    m_requestQueue.push_back(std::move(info));
}

std::string Outbox::TakeBytes() {
    std::lock_guard lock(m_mutex);
    // Must run before the new batch is made: MakeBatch stores it among the unanswered ones, and it
    // would be written twice.
    std::string bytes = TryToSendUnresponded();
    return bytes + ProcessRequestQueue();
}

std::string Outbox::TryToSendUnresponded() {
    std::string bytes;
    if (std::exchange(m_shouldSendUnresponded, false))
        for (auto& [number, batch] : m_unrespondedRequests) bytes += batch.request;
    return bytes;
}

std::string Outbox::ProcessRequestQueue() {
    auto first = FirstToGo();
    return first == m_requestQueue.end() ? "" : MakeBatch(first).request;
}

Outbox::Queue::const_iterator Outbox::FirstToGo() const {
    auto head = m_requestQueue.begin();
    if (m_requestQueue.empty() || !m_uuid.empty() || head->request->has_analytics_data()) return head;
    // What stands before the registration stays queued. Without a registration this is the end,
    // and nothing goes.
    return std::ranges::find_if(m_requestQueue, isRegister);
}

const Outbox::MultirequestInfo& Outbox::MakeBatch(Queue::const_iterator first) {
    ProtocolMeta::ClientMessage message;
    message.set_uuid(m_uuid);
    message.set_protocol_version(m_appVersion);
    message.set_message_id(NextMessageId());
    MultirequestInfo batch;
    auto next = first;
    size_t size = 0;
    // Asked before each request is added, so the last one may carry the batch past the limit of
    // 262144 bytes: at 262000 another 1000 still fit. A registration closes its batch.
    auto isFull = [&] {
        return batch.hasRegister || size >= fullBatch || batch.callbacks.size() == mostRequests;
    };
    for (; next != m_requestQueue.end() && !isFull(); ++next) {
        *message.add_requests() = *next->request;
        size += next->request->ByteSizeLong();
        batch.callbacks.push_back(next->callback);
        batch.hasRegister = next->request->has_register_();
        batch.hasLogin |= next->request->has_login();
    }
    // The registration is the last one taken, so companions are those before it: from A, B,
    // register they are A and B. They are copied before the erase so that ForgetRegistrations can
    // queue them again.
    if (batch.hasRegister) batch.companions.assign(first, std::prev(next));
    m_requestQueue.erase(first, next);
    m_isRegistering |= batch.hasRegister;
    batch.request = Framing::Framed(message);
    return m_unrespondedRequests[message.message_id()] = std::move(batch);
}

/// The server may have set the counter back onto a batch that still waits.
int64_t Outbox::NextMessageId() {
    // Counts up, starts again at 1 after the largest number, and skips numbers in use: with the
    // counter at 7 and batch 8 waiting, the next is 9.
    do m_messageId = m_messageId < std::numeric_limits<int64_t>::max() ? m_messageId + 1 : 1;
    while (m_unrespondedRequests.contains(m_messageId));
    return m_messageId;
}

std::vector<Server::Callback> Outbox::TakeCallbacks(int64_t messageId) {
    std::lock_guard lock(m_mutex);
    // Taking the entry out means that a second reply with the same number finds no callbacks to
    // run.
    auto answered = m_unrespondedRequests.extract(messageId);
    if (!answered) return {};
    if (answered.mapped().hasRegister) m_isRegistering = false;
    return std::move(answered.mapped().callbacks);
}

bool Outbox::hasBytes() const {
    std::lock_guard lock(m_mutex);
    return m_shouldSendUnresponded || FirstToGo() != m_requestQueue.end();
}

bool Outbox::hasUnanswered() const {
    std::lock_guard lock(m_mutex);
    return !m_unrespondedRequests.empty();
}

void Outbox::Reset(std::string userId, std::string appVersion) {
    std::lock_guard lock(m_mutex);
    // Comes before the clearing, since it puts companions back into the queue, and they must be
    // dropped with the rest.
    ForgetRegistrations();
    m_requestQueue.clear();
    m_uuid = std::move(userId);
    m_appVersion = std::move(appVersion);
}

void Outbox::BeginConnection() {
    std::lock_guard lock(m_mutex);
    ForgetRegistrations();
}

void Outbox::SetUserId(std::string userId) {
    std::lock_guard lock(m_mutex);
    m_uuid = std::move(userId);
    // Companions never include a registration, so the next call can't bring one back into the
    // queue.
    std::erase_if(m_requestQueue, isRegister);
    ForgetRegistrations();
}

void Outbox::ForgetRegistrations() {
    Queue again;
    std::erase_if(m_unrespondedRequests, [&again](const auto& entry) {
        const Queue& companions = entry.second.companions;
        again.insert(again.end(), companions.begin(), companions.end());
        return entry.second.hasRegister;
    });
    // They go to the front, in the order of their batches, ahead of requests that were queued
    // later.
    m_requestQueue.insert(m_requestQueue.begin(), again.begin(), again.end());
    m_isRegistering = false;
}

void Outbox::SetMessageId(int64_t latest) {
    std::lock_guard lock(m_mutex);
    m_messageId = latest;
}

void Outbox::ResendUnanswered() {
    std::lock_guard lock(m_mutex);
    m_shouldSendUnresponded = true;
}

void Outbox::ForgetLogins() {
    std::lock_guard lock(m_mutex);
    // A batch is already framed as one message, so it goes whole; from the queue only the logins
    // are taken.
    std::erase_if(m_unrespondedRequests, [](const auto& entry) { return entry.second.hasLogin; });
    std::erase_if(m_requestQueue, [](const auto& queued) { return queued.request->has_login(); });
}
