/*
 * Parses JSON with comments and reports faults by file and line. ReadJson feeds the parser through
 * a Cursor that notes its place in a variable outside, and from this place the line is counted
 * when the parser or the check for repeated keys finds a fault.
 */
#include "tools/makecontent/Json.h"

#include <algorithm>
#include <set>
#include <stdexcept>

#include "tools/makecontent/Files.h"

namespace fs = std::filesystem;

namespace {

/// Walks through a text and lets others see how far it has come.
struct Cursor {
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    const char* place;
    // Points outside the cursor, because the parser works on copies of it.
    const char** seen;

    reference operator*() const { return *place; }
    Cursor& operator++() {
        *seen = ++place;
        return *this;
    }
    bool operator==(const Cursor& other) const { return place == other.place; }
    bool operator!=(const Cursor& other) const { return place != other.place; }
};

}  // namespace

Json ReadJson(const fs::path& file) {
    const std::string text = ReadFile(file);
    const char* const end = text.data() + text.size();
    const char* seen = text.data();
    const auto fault = [&](const std::string& what) {
        const auto line = 1 + std::count(text.data(), std::min(seen, end), '\n');
        return std::runtime_error(file.string() + ":" + std::to_string(line) + ": " + what);
    };
    // One set for each object that is still open, the innermost last, so equal keys in different
    // objects do not clash.
    std::vector<std::set<std::string>> keys;
    const auto check = [&](int, Json::parse_event_t event, Json& parsed) {
        if (event == Json::parse_event_t::object_start) keys.emplace_back();
        if (event == Json::parse_event_t::object_end) keys.pop_back();
        if (event == Json::parse_event_t::key && !keys.back().insert(parsed.get<std::string>()).second) {
            throw fault("the key " + parsed.dump() + " stands here a second time");
        }
        return true;
    };
    try {
        return Json::parse(Cursor{text.data(), &seen}, Cursor{end, &seen}, check, true, true);
    } catch (const Json::parse_error& error) {
        // Drops the library's own prefix up to the first colon, whose position would repeat ours.
        const std::string_view what = error.what();
        throw fault(std::string(what.substr(std::min(what.size(), what.find(": ") + 2))));
    }
}
