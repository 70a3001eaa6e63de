#include "tools/makecontent/Texts.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>

#include "tools/makecontent/Files.h"
#include "tools/makecontent/Output.h"

namespace fs = std::filesystem;
using nlohmann::json;

namespace {

/// Walks through a text and lets others see how far it has come.
struct Cursor {
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    const char* place;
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

void CheckJson(const fs::path& file, std::string_view text) {
    const char* const end = text.data() + text.size();
    const char* seen = text.data();
    const auto fail = [&](const std::string& what) {
        const auto line = 1 + std::count(text.data(), std::min(seen, end), '\n');
        throw std::runtime_error(file.string() + ":" + std::to_string(line) + ": " + what);
    };
    std::vector<std::set<std::string>> keys;
    const auto check = [&](int, json::parse_event_t event, json& parsed) {
        if (event == json::parse_event_t::object_start) keys.emplace_back();
        if (event == json::parse_event_t::object_end) keys.pop_back();
        if (event == json::parse_event_t::key && !keys.back().insert(parsed.get<std::string>()).second) {
            fail("the key " + parsed.dump() + " stands here a second time");
        }
        return true;
    };
    try {
        (void)json::parse(Cursor{text.data(), &seen}, Cursor{end, &seen}, check);
    } catch (const json::parse_error& error) {
        const std::string_view what = error.what();
        fail(std::string(what.substr(std::min(what.size(), what.find(": ") + 2))));
    }
}

void MakeTexts(const fs::path& content, Output& output) {
    for (const fs::path& file : FilesBelow(content)) {
        const fs::path name = file.lexically_relative(content);
        output.Put(name, file);
        if (file.extension() == ".json" && output.IsNew(name, file)) CheckJson(file, ReadFile(file));
    }
}
