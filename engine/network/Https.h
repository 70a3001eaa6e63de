#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/time/Task.h"

struct HttpsRequest {
    using Pairs = std::vector<std::pair<std::string, std::string>>;

    std::string method = "GET";
    std::string address;
    Pairs headers;
    std::string body;

    std::string user;  ///< basic authentication, unless empty
    std::string password;

    // Seconds
    double connectLimit = 10;
    double silenceLimit = 15;     ///< without a byte either way, once connected; 0 for none
    double totalLimit = 0;        ///< 0 for none
    size_t sizeLimit = 16 << 20;  ///< bytes of the answer

    /// Plain http:// is refused unless this is set.
    bool mayBePlain = false;

    static HttpsRequest Get(std::string address);
    static HttpsRequest Form(std::string address, const Pairs& fields);
    static HttpsRequest PostJson(std::string address, std::string json);
    static HttpsRequest PatchJson(std::string address, std::string json);
};

struct HttpsReply {
    int status = 0;  ///< 0 when no answer came
    std::string body;
    std::string error;  ///< what went wrong, for messages

    /// Not reached, too slow, an untrusted certificate, too long.
    bool isNetworkError() const { return status == 0; }
    bool isHttpError() const { return status >= 400; }
    bool isRight() const { return status != 0 && status < 400; }
};

/// Asks web services. Certificates are always checked, see `Trust`. `HttpsReply reply = co_await
/// Https::Send(request);` goes on on the main thread, whatever became of the scene that asked.
class Https {
public:
    static Task<HttpsReply> Send(HttpsRequest request);
    /// Blocks the calling thread until the answer is there: for tools only.
    static HttpsReply SendAndWait(HttpsRequest request);

    /// For values within an address: "a b&c" becomes "a%20b%26c".
    static std::string Encode(std::string_view value);
    /// "key=value&…" with everything encoded.
    static std::string EncodeAll(const HttpsRequest::Pairs& fields);

    /// Blocks until every request to this machine has its answer ready for the next frame; false when that
    /// takes longer. For driven frames, which would otherwise outrun any server.
    static bool AwaitLocal(double seconds);

    /// While it lives, its function answers all requests, and nothing leaves the device.
    class Canned {
    public:
        explicit Canned(std::function<HttpsReply(const HttpsRequest&)> answer);
        ~Canned();
        Canned(const Canned&) = delete;

    private:
        friend class Https;
        std::function<HttpsReply(const HttpsRequest&)> m_answer;
        Canned* m_outer;
    };
};
