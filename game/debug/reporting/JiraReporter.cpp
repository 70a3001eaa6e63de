/*
 * Writes a case's outcome as JSON and sends it with the account from the environment. The text is
 * put together by hand, so each value passes through Quoted to get its quotation marks and
 * escapes.
 */
#include "game/debug/reporting/JiraReporter.h"

#include <nlohmann/json.hpp>

#include "game/debug/driver/Session.h"
#include "game/debug/reporting/OutsideService.h"

static std::string Quoted(const std::string& text) {
    // Broken UTF-8 in a message is replaced, where the default handler would throw.
    return Json(text).dump(-1, ' ', false, Json::error_handler_t::replace);
}

// A result with no counterpart here goes out unchanged.
static std::string StatusOf(const std::string& result) {
    return result == "Failed"    ? "Fail"
           : result == "Passed"  ? "Pass"
           : result == "Skipped" ? "Not Executed"
                                 : result;
}

std::string JiraReporter::jiraServerUrl() {
    // Without a host the address stays empty, which OutsideService::Ask refuses before sending.
    std::string host = OutsideService::Setting("REPORT_HOST");
    return host.empty() ? "" : "https://" + host + "/rest/atm/1.0/testresult";
}

std::string JiraReporter::userName() {
    return OutsideService::Setting("REPORT_USER");
}

std::string JiraReporter::password() {
    return OutsideService::Setting("REPORT_PASSWORD");
}

void JiraReporter::Report(const std::string& caseId, const std::string& result, const std::string& comment) {
    // Used twice in the body: for the case as a whole and for its script result 0.
    std::string outcome = "\"status\": " + Quoted(StatusOf(result)) + ",\"comment\": " + Quoted(comment);
    std::string body = "{\"projectKey\": " + Quoted(projectId) + ",\"testCaseKey\": " + Quoted(caseId) + "," +
                       outcome + ",\"version\": " + Quoted(GAME_VERSION) +
                       ",\"scriptResults\": [{\"index\": 0," + outcome + "}]}";
    Session::Log("LOG: " + body);
    auto request = HttpsRequest::PostJson(jiraServerUrl(), body);
    request.user = userName();
    request.password = password();
    OutsideService::Ask(std::move(request));
}
