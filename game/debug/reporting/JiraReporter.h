#pragma once

#include <string>

/// Posts a case's outcome to the test-management service. Its host and account stand in the environment
/// variables REPORT_HOST, REPORT_USER and REPORT_PASSWORD.
class JiraReporter {
public:
    static constexpr const char* projectId = "MOXA2";

    /// Throws when it doesn't arrive.
    static void Report(const std::string& caseId, const std::string& result, const std::string& comment);

private:
    static std::string jiraServerUrl();
    static std::string userName();
    static std::string password();
};
