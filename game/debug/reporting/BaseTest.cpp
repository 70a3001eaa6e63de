/*
 * Logs the outcome of the running case and then posts it through JiraReporter.
 */
#include "game/debug/reporting/BaseTest.h"

#include "game/debug/driver/Session.h"
#include "game/debug/reporting/JiraReporter.h"

void BaseTest::Report() {
    const TestContext& running = TestContext::current();
    // The key is the case's name at the service, so without one there is nothing to post to.
    if (running.key.empty()) return;
    std::string result(EnumName(running.status));
    Session::Log("TestCase: " + running.key + " Result: " + result + " Message: " + running.message);
    try {
        JiraReporter::Report(running.key, result, running.message);
    } catch (const std::exception& problem) {
        Session::Log(std::string("Failed to report into Jira ") + problem.what());
    }
}
