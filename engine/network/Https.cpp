/*
 * Sends HTTP requests through curl and turns what comes back into an `HttpsReply`. `Send` wraps
 * the request in a `Transfer` and queues it with `Line`, whose one thread prepares it, runs it
 * beside the others and posts the reply to the next frame. `SendAndWait` runs a `Transfer` on the
 * calling thread instead. While a `Canned` lives, both take their reply from its function and make
 * no `Transfer`. Requests to this machine that go through `Line` are also counted, so that
 * `AwaitLocal` can wait for them.
 */
#include "engine/network/Https.h"

#include <curl/curl.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <condition_variable>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

#include "engine/network/Trust.h"
#include "engine/time/Frame.h"

namespace {

Https::Canned* canned = nullptr;

/// Gives the answer at the beginning of the next frame.
void Answer(const TaskSource<HttpsReply>& source, HttpsReply reply) {
    // Source and reply are captured by value, since a `Transfer` they come from may be gone by
    // then; `mutable` lets the reply be moved on.
    Frame::Post([source, reply = std::move(reply)]() mutable { source.Complete(std::move(reply)); });
}

/// Whether the address names this machine.
bool IsLocal(const std::string& address) {
    CURLU* parts = curl_url();
    char* host = nullptr;
    if (curl_url_set(parts, CURLUPART_URL, address.c_str(), 0) == CURLUE_OK)
        curl_url_get(parts, CURLUPART_HOST, &host, 0);
    std::string name = host ? host : "";
    curl_free(host);
    curl_url_cleanup(parts);
    return name == "127.0.0.1" || name == "localhost" || name == "[::1]";
}

/// Counts the requests to this machine whose answers are not posted yet.
struct Unanswered {
    std::mutex mutex;
    std::condition_variable changed;
    int count = 0;

    static Unanswered& Shared() {
        static auto* unanswered = new Unanswered;
        return *unanswered;
    }
    void Add(int number) {
        std::lock_guard lock(mutex);
        count += number;
        changed.notify_all();
    }
};

/// One request on its way.
class Transfer {
public:
    Transfer(HttpsRequest request, TaskSource<HttpsReply> source)
        : m_request(std::move(request)), m_source(std::move(source)), m_curl(curl_easy_init()) {}
    ~Transfer() {
        curl_easy_cleanup(m_curl);
        curl_slist_free_all(m_headers);
    }
    Transfer(const Transfer&) = delete;

    CURL* Prepare();
    HttpsReply TakeReply(CURLcode result);
    void Finish(CURLcode result);
    bool isLocal() const { return m_isLocal; }

private:
    template <class V>
    void Set(CURLoption option, V value) {
        curl_easy_setopt(m_curl, option, value);
    }
    void SetLimits();
    void SetContent();
    static size_t Receive(char* bytes, size_t, size_t size, void* transfer);

    HttpsRequest m_request;
    bool m_isLocal = IsLocal(m_request.address);
    TaskSource<HttpsReply> m_source;
    CURL* m_curl;
    curl_slist* m_headers = nullptr;
    std::array<char, CURL_ERROR_SIZE> m_error = {};
    HttpsReply m_reply;
    // Taken when the request is made, so a `Trust` that ends before the line's thread prepares it
    // still counts.
    std::string m_trusted = Trust::All();
};

CURL* Transfer::Prepare() {
    Set(CURLOPT_URL, m_request.address.c_str());
    Set(CURLOPT_PROTOCOLS_STR, m_request.mayBePlain ? "http,https" : "https");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, 5L);
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_USERAGENT, GAME_NAME "/" GAME_VERSION);
    Set(CURLOPT_ACCEPT_ENCODING, "");
    // curl keeps pointers to this buffer and to `this` until the handle is cleaned up, so a
    // `Transfer` must stay where it is.
    Set(CURLOPT_ERRORBUFFER, m_error.data());
    Set(CURLOPT_TCP_NODELAY, 1L);
    if (isLocal()) Set(CURLOPT_PROXY, "");
    // Its folder of the system's certificates stays trusted beside these.
    curl_blob trusted = {m_trusted.data(), m_trusted.size(), CURL_BLOB_COPY};
    if (!m_trusted.empty()) Set(CURLOPT_CAINFO_BLOB, &trusted);
    Set(CURLOPT_WRITEFUNCTION, &Transfer::Receive);
    Set(CURLOPT_WRITEDATA, this);
    SetLimits();
    SetContent();
    return m_curl;
}

void Transfer::SetLimits() {
    // Rounded up, since 0 has a meaning of its own to curl: 0.0004 s becomes 1 ms, while 0 stays
    // 0.
    auto milliseconds = [](double seconds) { return static_cast<long>(std::ceil(seconds * 1000)); };
    Set(CURLOPT_CONNECTTIMEOUT_MS, milliseconds(m_request.connectLimit));
    Set(CURLOPT_TIMEOUT_MS, milliseconds(m_request.totalLimit));
    if (m_request.silenceLimit <= 0) return;
    // Less than 1 byte per second for this long ends the transfer; 0.5 s counts as 1 s.
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    Set(CURLOPT_LOW_SPEED_TIME, static_cast<long>(std::ceil(m_request.silenceLimit)));
}

void Transfer::SetContent() {
    for (auto& [name, value] : m_request.headers) {
        // A line break would begin another header.
        std::string line = name + ": " + value;
        std::erase_if(line, [](char c) { return c == '\r' || c == '\n'; });
        m_headers = curl_slist_append(m_headers, line.c_str());
    }
    // A header without a value takes out curl's own "Expect: 100-continue", which would hold back
    // larger bodies until the server agrees or a wait runs out.
    m_headers = curl_slist_append(m_headers, "Expect:");
    Set(CURLOPT_HTTPHEADER, m_headers);
    if (m_request.method != "GET") {
        // With the size given, a zero byte doesn't end the body. curl doesn't copy the body, so
        // `m_request` must outlive the transfer.
        Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(m_request.body.size()));
        Set(CURLOPT_POSTFIELDS, m_request.body.data());
        if (m_request.method != "POST") Set(CURLOPT_CUSTOMREQUEST, m_request.method.c_str());
    }
    if (m_request.user.empty()) return;
    Set(CURLOPT_HTTPAUTH, CURLAUTH_BASIC);
    Set(CURLOPT_USERNAME, m_request.user.c_str());
    Set(CURLOPT_PASSWORD, m_request.password.c_str());
}

size_t Transfer::Receive(char* bytes, size_t, size_t size, void* transfer) {
    auto& own = *static_cast<Transfer*>(transfer);
    // Returning another number than `size` makes curl stop with CURLE_WRITE_ERROR, which
    // `TakeReply` words as too long. An answer of exactly `sizeLimit` bytes passes.
    if (own.m_reply.body.size() + size > own.m_request.sizeLimit) return 0;
    own.m_reply.body.append(bytes, size);
    return size;
}

// A status such as 404 is no failure to curl: the reply keeps its body and gets an error text.
// When curl itself fails, the status stays 0 and the part received so far is dropped. The reply is
// moved out, so this works once.
HttpsReply Transfer::TakeReply(CURLcode result) {
    if (result == CURLE_OK) {
        long status = 0;
        curl_easy_getinfo(m_curl, CURLINFO_RESPONSE_CODE, &status);
        m_reply.status = static_cast<int>(status);
        if (status >= 400) m_reply.error = "the server answered " + std::to_string(status);
    } else {
        m_reply.body.clear();
        m_reply.error = result == CURLE_WRITE_ERROR ? "the answer is too long"
                        : m_error[0]                ? m_error.data()
                                                    : curl_easy_strerror(result);
    }
    return std::move(m_reply);
}

void Transfer::Finish(CURLcode result) {
    // Posted before counting down, so that `AwaitLocal` returns true only when the answer waits
    // for the next frame.
    Answer(m_source, TakeReply(result));
    if (isLocal()) Unanswered::Shared().Add(-1);
}

/// The thread that carries all requests.
class Line {
public:
    /// Never destroyed: whoever still waits when the program ends is left as he is.
    static Line& Shared() {
        static Line* line = new Line;
        static const struct End {
            ~End() { line->Stop(); }
        } end;
        return *line;
    }

    void Add(std::unique_ptr<Transfer> transfer) {
        // Counted before the thread can see it, or the count could fall below zero.
        if (transfer->isLocal()) Unanswered::Shared().Add(1);
        {
            std::lock_guard lock(m_mutex);
            m_new.push_back(std::move(transfer));
        }
        // Ends the poll in `Run` at once, or the next one if none is under way, so a new request
        // doesn't wait out the 10 seconds.
        curl_multi_wakeup(m_multi);
    }

private:
    Line() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        m_multi = curl_multi_init();
        m_thread = std::thread([this] { Run(); });
    }
    void Stop() {
        m_isOver = true;
        curl_multi_wakeup(m_multi);
        m_thread.join();
    }
    void Run();
    void TakeNew();

    std::mutex m_mutex;
    std::vector<std::unique_ptr<Transfer>> m_new;
    std::map<CURL*, std::unique_ptr<Transfer>> m_running;
    std::atomic<bool> m_isOver = false;
    CURLM* m_multi = nullptr;
    std::thread m_thread;
};

void Line::TakeNew() {
    // Guards `m_new` alone; `m_running` belongs to the line's thread.
    std::lock_guard lock(m_mutex);
    for (auto& transfer : m_new) {
        CURL* curl = transfer->Prepare();
        m_running[curl] = std::move(transfer);
        curl_multi_add_handle(m_multi, curl);
    }
    m_new.clear();
}

void Line::Run() {
    while (!m_isOver) {
        TakeNew();
        int running = 0, left = 0;
        curl_multi_perform(m_multi, &running);
        while (CURLMsg* message = curl_multi_info_read(m_multi, &left)) {
            // Handle and result are copied first, because removing the handle invalidates the
            // message.
            CURL* curl = message->easy_handle;
            CURLcode result = message->data.result;
            curl_multi_remove_handle(m_multi, curl);
            // The extracted node ends with this statement and takes the `Transfer` and its handle
            // along.
            m_running.extract(curl).mapped()->Finish(result);
        }
        curl_multi_poll(m_multi, nullptr, 0, 10000, nullptr);
    }
}

}  // namespace

HttpsRequest HttpsRequest::Get(std::string address) {
    HttpsRequest request;
    request.address = std::move(address);
    return request;
}

HttpsRequest HttpsRequest::Form(std::string address, const Pairs& fields) {
    HttpsRequest request = Get(std::move(address));
    request.method = "POST";
    request.headers = {{"Content-Type", "application/x-www-form-urlencoded"}};
    request.body = Https::EncodeAll(fields);
    return request;
}

HttpsRequest HttpsRequest::PostJson(std::string address, std::string json) {
    HttpsRequest request = Get(std::move(address));
    request.method = "POST";
    request.headers = {{"Content-Type", "application/json"}};
    request.body = std::move(json);
    return request;
}

HttpsRequest HttpsRequest::PatchJson(std::string address, std::string json) {
    HttpsRequest request = PostJson(std::move(address), std::move(json));
    request.method = "PATCH";
    return request;
}

HttpsReply Https::SendAndWait(HttpsRequest request) {
    if (canned) return canned->m_answer(request);
    Transfer transfer(std::move(request), {});
    return transfer.TakeReply(curl_easy_perform(transfer.Prepare()));
}

Task<HttpsReply> Https::Send(HttpsRequest request) {
    TaskSource<HttpsReply> source;
    // The function is called right here, but its reply still comes with the next frame like any
    // other.
    if (canned)
        Answer(source, canned->m_answer(request));
    else
        Line::Shared().Add(std::make_unique<Transfer>(std::move(request), source));
    return source.task();
}

std::string Https::Encode(std::string_view value) {
    std::string encoded;
    // Unsigned, so that bytes from 128 up give a valid index: "é" in UTF-8 is C3 A9 and becomes
    // "%C3%A9".
    for (unsigned char c : value) {
        if ((c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' ||
            c == '.' || c == '_' || c == '~')
            encoded += static_cast<char>(c);
        else
            encoded.append({'%', "0123456789ABCDEF"[c >> 4], "0123456789ABCDEF"[c & 15]});
    }
    return encoded;
}

std::string Https::EncodeAll(const HttpsRequest::Pairs& fields) {
    std::string encoded;
    // Each pair adds at least "=", so only the first goes without "&": ("a", "1 2") and ("b", "3")
    // become "a=1%202&b=3".
    for (auto& [key, value] : fields)
        encoded.append(encoded.empty() ? "" : "&").append(Encode(key)).append("=").append(Encode(value));
    return encoded;
}

bool Https::AwaitLocal(double seconds) {
    Unanswered& local = Unanswered::Shared();
    std::unique_lock lock(local.mutex);
    // Waiting releases the lock so that `Finish` can count down. With nothing outstanding it
    // returns true at once.
    return local.changed.wait_for(lock, std::chrono::duration<double>(seconds), [&] { return !local.count; });
}

// The previous one is kept and put back by the destructor, so they nest and must end in reverse
// order.
Https::Canned::Canned(std::function<HttpsReply(const HttpsRequest&)> answer)
    : m_answer(std::move(answer)), m_outer(std::exchange(canned, this)) {}

Https::Canned::~Canned() {
    canned = m_outer;
}
