#pragma once

#include <span>
#include <string>
#include <vector>

#include "game/debug/driver/TestContext.h"

/// How one case ended.
struct CaseOutcome {
    std::string suite;
    std::string name;  // with its arguments
    TestContext::Status status = TestContext::Status::Passed;
    std::vector<std::string> lines;  // its error lines and its failure, or why it was skipped
    double seconds = 0;

    /// "Failed SUITE.CASE", and its lines below, indented.
    std::string Text() const;
    static std::string JUnit(std::span<const CaseOutcome> outcomes);
};
