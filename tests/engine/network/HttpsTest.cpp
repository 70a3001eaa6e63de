/*
 * Sends requests to servers that run in a thread of this process and checks what arrives on either
 * side. Echo returns the request as the body, so a test can read in the reply what went over the
 * wire. Replies are delivered through frames, which is why the tests go through Wait or drive a
 * frame themselves. A server's certificate is accepted only while a Trust for it lives, and
 * TrustedServer ties the two together.
 */
#include "engine/network/Https.h"

#include <gmock/gmock.h>

#include <thread>

#include "engine/network/Trust.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"
#include "tests/engine/network/LocalServer.h"

namespace {

using testing::AllOf;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

// Drives a frame after each pause of 5 ms, because a task can't finish without frames. It gives up
// after 1000 rounds, at least 5 seconds, and then returns an empty reply instead of asking an
// unfinished task for its result.
HttpsReply Wait(Task<HttpsReply> task) {
    for (int i = 0; i < 1000 && !task.isDone(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        Frame::RunDriven(1);
    }
    EXPECT_TRUE(task.isDone());
    return task.isDone() ? task.Result() : HttpsReply();
}

std::string Answer(const std::string& body, const std::string& status = "200 OK") {
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\nConnection: close\r\n\r\n" + body;
}

/// Gives back what it was asked.
std::string Echo(const std::string& request) {
    return Answer(request);
}

class TrustedServer : public LocalServer {
public:
    explicit TrustedServer(std::function<std::string(const std::string&)> answer,
                           const std::string& host = "127.0.0.1")
        : LocalServer(Kind::Tls, host, std::move(answer)) {}

private:
    // The base class is built first, so the certificate already exists when this member asks for
    // it.
    Trust m_trust{certificate()};
};

TEST(HttpsTest, AsksWithHeadersFormsAndJson) {
    TrustedServer server(Echo);
    HttpsRequest get = HttpsRequest::Get(server.address() + "/config?name=" + Https::Encode("a b&c=ß"));
    // The line break inside the value must vanish, or the rest would arrive as a header of its
    // own. The server is expected to see the single line "X-Game: yesX-Other: no".
    get.headers = {{"X-Game", "yes\r\nX-Other: no"}};
    get.user = "Ada";
    // The password holds a colon itself. Basic authorization joins user and password with one, and
    // the first colon separates them.
    get.password = "se:cret";
    HttpsReply reply = Wait(Https::Send(get));
    EXPECT_TRUE(reply.isRight()) << reply.error;
    EXPECT_THAT(reply.body, AllOf(StartsWith("GET /config?name=a%20b%26c%3D%C3%9F HTTP/1.1\r\n"),
                                  HasSubstr("\r\nX-Game: yesX-Other: no\r\n"),
                                  HasSubstr("\r\nAuthorization: Basic QWRhOnNlOmNyZXQ=\r\n")));

    // Spaces become %20 here too, not plus signs, and an empty value keeps its name and equals
    // sign.
    reply = Wait(Https::Send(HttpsRequest::Form(server.address(), {{"appId", "1 & 2"}, {"b", ""}})));
    EXPECT_THAT(reply.body, AllOf(StartsWith("POST / "), HasSubstr("application/x-www-form-urlencoded"),
                                  EndsWith("\r\n\r\nappId=1%20%26%202&b=")));
    reply = Wait(Https::Send(HttpsRequest::PatchJson(server.address(), "{}")));
    EXPECT_THAT(reply.body, AllOf(StartsWith("PATCH / "), HasSubstr("Content-Type: application/json"),
                                  EndsWith("\r\n\r\n{}")));
}

// An answer with a bad status is an HTTP error and keeps its body. Without a usable answer it is a
// network error.
TEST(HttpsTest, TellsBadAnswersFromNone) {
    TrustedServer server([](const std::string& request) {
        if (request.starts_with("GET /long")) return Answer(std::string(2000, 'x'));
        return Answer("gone", "404 Not Found");
    });
    HttpsReply reply = Wait(Https::Send(HttpsRequest::Get(server.address())));
    EXPECT_TRUE(reply.isHttpError());
    EXPECT_EQ(reply.status, 404);
    EXPECT_EQ(reply.body, "gone");

    HttpsRequest tooLong = HttpsRequest::Get(server.address() + "/long");
    // The body of 2000 bytes exceeds this, and the part that did arrive must not be handed out.
    tooLong.sizeLimit = 1000;
    reply = Wait(Https::Send(tooLong));
    EXPECT_TRUE(reply.isNetworkError());
    EXPECT_EQ(reply.error, "the answer is too long");
    EXPECT_EQ(reply.body, "");

    // Port 1 stands for a place where nobody listens. The empty address after it has to fail
    // through the reply as well, not by an exception.
    EXPECT_TRUE(Wait(Https::Send(HttpsRequest::Get("https://127.0.0.1:1/"))).isNetworkError());
    EXPECT_TRUE(Wait(Https::Send(HttpsRequest::Get(""))).isNetworkError());
}

TEST(HttpsTest, RefusesWrongCertificates) {
    LocalServer unknown(LocalServer::Kind::Tls, "127.0.0.1", Echo);
    HttpsReply reply = Wait(Https::Send(HttpsRequest::Get(unknown.address())));
    EXPECT_TRUE(reply.isNetworkError());
    EXPECT_THAT(reply.error, HasSubstr("certificate"));

    TrustedServer someoneElse(Echo, "127.0.0.9");
    reply = Wait(Https::Send(HttpsRequest::Get(someoneElse.address())));
    EXPECT_TRUE(reply.isNetworkError());
    EXPECT_THAT(reply.error, HasSubstr("subject"));
}

TEST(HttpsTest, IsPlainOnlyWhenAskedFor) {
    LocalServer server(LocalServer::Kind::Plain, "127.0.0.1", Echo);
    HttpsRequest request = HttpsRequest::Get(server.address());
    EXPECT_TRUE(Wait(Https::Send(request)).isNetworkError());
    request.mayBePlain = true;
    EXPECT_TRUE(Wait(Https::Send(request)).isRight());
}

TEST(HttpsTest, GivesUpOnSilentServers) {
    LocalServer server(LocalServer::Kind::Silent, "127.0.0.1", Echo);
    HttpsRequest neverConnects = HttpsRequest::Get(server.address());
    neverConnects.connectLimit = 0.2;
    // A silent server gives an https address. Cutting off its first five letters and putting
    // "http" in front skips the handshake, so the request is sent and the wait for an answer
    // begins.
    HttpsRequest neverAnswers = HttpsRequest::Get("http" + server.address().substr(5));
    neverAnswers.mayBePlain = true;
    // Copied before the silence limit is set, so that the total limit alone is shortened here.
    HttpsRequest neverEnds = neverAnswers;
    neverAnswers.silenceLimit = 1;
    neverEnds.totalLimit = 0.2;
    for (const HttpsRequest& request : {neverConnects, neverAnswers, neverEnds}) {
        double before = Clock::Stopwatch();
        EXPECT_TRUE(Wait(Https::Send(request)).isNetworkError());
        // The server itself hangs up after 5 silent seconds. Staying below 4 shows that the
        // client's own limit ended the wait.
        EXPECT_LT(Clock::Stopwatch() - before, 4);
    }
}

TEST(HttpsTest, CannedRepliesArriveInTheNextFrame) {
    // While this object lives, requests are answered by the function and no server is needed.
    Https::Canned canned([](const HttpsRequest& request) { return HttpsReply{200, request.address, ""}; });
    Task<HttpsReply> task = Https::Send(HttpsRequest::Get("https://nobody.invalid/a"));
    EXPECT_FALSE(task.isDone());
    Frame::RunDriven(1);
    ASSERT_TRUE(task.isDone());
    EXPECT_EQ(task.Result().body, "https://nobody.invalid/a");
}

}  // namespace
