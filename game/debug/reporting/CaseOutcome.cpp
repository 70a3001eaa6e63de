/*
 * Turns finished cases into plain text for people and into a JUnit report for tools. JUnit counts
 * the outcomes by status for its header, then writes one element for each case, with its lines
 * joined into a single message.
 */
#include "game/debug/reporting/CaseOutcome.h"

using enum TestContext::Status;

static std::string Escaped(std::string_view text) {
    std::string escaped;
    for (char letter : text) {
        // A line break becomes "&#10;", since a bare one in an attribute is read as a space. It
        // has to be caught before the next branch, which drops control characters. The unsigned
        // cast there keeps UTF-8 bytes above 127 where char is signed.
        if (std::string_view("<>&\"\n").find(letter) != std::string_view::npos)
            escaped += "&#" + std::to_string(letter) + ";";
        else if (static_cast<unsigned char>(letter) >= ' ')
            escaped += letter;
    }
    return escaped;
}

std::string CaseOutcome::Text() const {
    std::string text = Format("{0} {1}.{2}\n", EnumName(status), suite, name);
    for (const std::string& line : lines) text += "    | " + line + "\n";
    return text;
}

std::string CaseOutcome::JUnit(std::span<const CaseOutcome> outcomes) {
    auto count = [&](TestContext::Status status) {
        return static_cast<int>(std::ranges::count(outcomes, status, &CaseOutcome::status));
    };
    std::string xml = Format(
        "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<testsuite name=\"{0}\" tests=\"{1}\" failures=\"{2}\" skipped=\"{3}\">\n",
        GAME_NAME, static_cast<int>(outcomes.size()), count(Failed), count(Skipped));
    for (const CaseOutcome& outcome : outcomes) {
        xml += Format("  <testcase classname=\"{0}\" name=\"{1}\" time=\"{2:F2}\">", outcome.suite,
                      Escaped(outcome.name), outcome.seconds);
        std::string told;
        for (const std::string& line : outcome.lines) told += (told.empty() ? "" : "\n") + line;
        // A passed case stays an empty element; what is neither passed nor failed counts as
        // skipped.
        if (outcome.status != Passed)
            xml += Format("<{0} message=\"{1}\"/>", outcome.status == Failed ? "failure" : "skipped",
                          Escaped(told));
        xml += "</testcase>\n";
    }
    return xml + "</testsuite>\n";
}
