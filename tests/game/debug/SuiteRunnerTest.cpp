/*
 * Runs small suites made of sample cases through the real SuiteRunner and checks the outcomes, the
 * reports posted to a service and the requests that edit a profile. The runner is a coroutine, so
 * Play drives frames until it has delivered its outcomes. Network traffic is answered by a canned
 * service inside the test, which also records what was sent.
 */
#include "game/debug/suites/SuiteRunner.h"

#include <nlohmann/json.hpp>

#include "engine/network/Https.h"
#include "engine/ui/Button.h"
#include "game/debug/driver/ProfileBuilder.h"
#include "game/debug/suites/Steps.h"
#include "game/debug/suites/Suite.h"
#include "tests/game/ScreenTest.h"

namespace {

using enum TestContext::Status;

class Samples : public BaseTest {
public:
    Task<> SetUp() { co_return; }

    Task<> Late(std::string seconds) {
        // Not awaited, so the button's delay and the patience of the tap run at the same time.
        Appear("Late" + seconds, std::stod(seconds)).Forget();
        co_await Steps::Tap("Late" + seconds);
    }
    Task<> Frozen() {
        // With time standing still the wait cannot end, and only the time-out gets the run past
        // this case. The cases after it need a running clock again.
        Clock::timeScale(0);
        co_await Steps::Wait(1);
    }
    Task<> Noisy() {
        // Logged from another thread, to show that such an error counts against the case as well.
        // The quotes and the line break must also survive being sent as JSON.
        std::thread([] { Log::Error("a \"quote\"\nand a break"); }).join();
        co_await Steps::Wait(1);
    }

private:
    // The name is taken by value because nobody awaits this task: a reference to the caller's
    // temporary string would dangle after the first wait.
    static Task<> Appear(std::string name, double seconds) {
        co_await Steps::Wait(seconds);
        CreateObject(name).Add<Button>();
    }
};

class SuiteRunnerTest : public ScreenTest {
protected:
    static std::vector<CaseOutcome> Play(const std::string& which) {
        std::optional<std::vector<CaseOutcome>> outcomes;
        // The lambda and outcomes are used by reference while the task runs. That holds because
        // the loop below does not let this function return before the result is there.
        auto play = [&]() -> Task<> { outcomes = co_await SuiteRunner::Run(which); };
        play().Forget();
        while (!outcomes) Frame::RunDriven(1);
        return *outcomes;
    }
};

// The two rows of Late lie on either side of the tap's patience: a button after 2.9 seconds is
// still found, one after 6.5 is not.
TEST_F(SuiteRunnerTest, ACaseFailsForWhatComesTooLateItsTimeOutOrAnErrorLineAndTheRunGoesOn) {
    Suite suite("Samples", &Samples::SetUp,
                {CASE(Samples, Frozen, .order = 1, .timeout = 100), CASE(Samples, Noisy, .order = 2),
                 CASE(Samples, Late, .order = 3, .rows = {{"2.9"}, {"6.5"}})});
    Start();
    std::string told;
    for (const CaseOutcome& outcome : Play("Samples")) told += outcome.Text();
    EXPECT_EQ(told, R"(Failed Samples.Frozen
    | The case ran past its time-out
Failed Samples.Noisy
    | a "quote"
and a break
Passed Samples.Late(2.9)
Failed Samples.Late(6.5)
    | <AUTOTEST> Element with name Late6.5 not found
)");
}

// Three of the four cases have a key, so three reports are expected. The ignored case is posted
// too, as not executed. Each post is answered with an error, and the passed case must remain
// passed.
TEST_F(SuiteRunnerTest, EachCaseWithAKeyIsPostedAndASilentServiceChangesNothing) {
    Suite suite("Samples", &Samples::SetUp,
                {CASE(Samples, Noisy, .key = "K-1", .order = 1),
                 CASE(Samples, Frozen, .key = "K-2", .order = 2, .ignore = "later"),
                 CASE(Samples, Late, .key = "K-3", .order = 3, .rows = {{"0"}}),
                 CASE(Samples, Late, .order = 4, .rows = {{"0"}})});
    Start();
    setenv("REPORT_HOST", "reports.invalid", 1);
    setenv("REPORT_PASSWORD", "hush-hush", 1);
    Log::Listener listener([](const Log::Line& line) {
        // The password must not appear in any log line, not even when a post fails.
        EXPECT_EQ(line.text.find("hush-hush"), std::string::npos);
        return false;
    });
    std::vector<Json> posts;
    Https::Canned service([&](const HttpsRequest& request) {
        if (request.password == "hush-hush") posts.push_back(Json::parse(request.body));
        return HttpsReply{.error = "too slow"};
    });
    auto outcomes = Play("Samples");
    unsetenv("REPORT_HOST");

    ASSERT_EQ(posts.size(), 3u);
    EXPECT_EQ(posts[0]["status"], "Fail");
    EXPECT_EQ(posts[0]["comment"], "a \"quote\"\nand a break");
    EXPECT_EQ(posts[1]["status"], "Not Executed");
    EXPECT_EQ(posts[2]["testCaseKey"], "K-3");
    EXPECT_EQ(outcomes.at(2).status, Passed);
}

TEST_F(SuiteRunnerTest, EachPropertyOfAProfileIsARequestOfItsOwn) {
    Start({.isOnline = true});
    setenv("PROFILE_SERVICE", "http://profiles.invalid/", 1);
    std::vector<std::string> asked;
    Https::Canned service([&](const HttpsRequest& request) {
        asked.push_back(request.method + " " + request.body);
        return HttpsReply{.status = 200};
    });
    ProfileBuilder::ChangeCurrentUserProfile()
        .AddParam("gold", "500")
        .AddParam("name", "\"B\"")
        .Build()
        .Forget();
    Frame::RunDriven(2);
    // Values are inserted as they were given, which is why 500 arrives as a number and the name
    // had to bring its own quotes.
    EXPECT_EQ(asked, (std::vector<std::string>{R"(PATCH {"gold" : 500})", R"(PATCH {"name" : "B"})"}));
}

}  // namespace
