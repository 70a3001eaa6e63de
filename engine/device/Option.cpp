/*
 * Lets code declare command-line options as objects that enter themselves in a shared list when
 * they are built. `Read` resets them and fills them from the line, after which each object answers
 * for its own values. It stops at the first mistake, and options before that stay set. The list
 * holds bare pointers that are never taken out, so an option must live as long as the list is
 * used.
 */
#include "engine/device/Option.h"

#include <algorithm>
#include <charconv>

#include "engine/base/Numbers.h"
#include "engine/device/Application.h"

namespace {

// Made on first use, because static options in different files are built in no fixed order.
std::vector<Option*>& All() {
    static std::vector<Option*> all;
    return all;
}

// Splits at each single blank. An empty text gives no words, so such an option takes no values.
std::vector<std::string> Words(const std::string& text) {
    std::vector<std::string> words(1);
    for (char c : text) c == ' ' ? (void)words.emplace_back() : words.back().push_back(c);
    if (words.back().empty()) words.pop_back();
    return words;
}

}  // namespace

Option::Option(std::string name, const std::string& values, std::string help)
    : m_name(std::move(name)), m_values(Words(values)), m_help(std::move(help)) {
    All().push_back(this);
}

// An index beyond the given values is allowed and yields a shared empty string.
const std::string& Option::text(size_t index) const {
    static const std::string none;
    return index < m_given.size() ? m_given[index] : none;
}

int Option::number(int otherwise, size_t index) const {
    int number = otherwise;
    // `from_chars` leaves the number untouched when it finds no digits or too many for an int, so
    // `otherwise` remains. "12x" gives 12.
    std::from_chars(text(index).data(), text(index).data() + text(index).size(), number);
    return number;
}

void Option::Expect(const std::vector<std::string>& known) const {
    // An option that wasn't given has no values and passes.
    for (auto& value : m_given)
        if (!std::ranges::count(known, value)) {
            std::string all;
            for (auto& one : known) all += " " + one;
            Application::Abort(m_name + " knows no \"" + value + "\", only" + all, 2);
        }
}

std::string Option::Read(std::span<const std::string> line) {
    for (Option* option : All()) {
        option->m_isGiven = false;
        option->m_given.clear();
    }
    for (size_t i = 0; i < line.size(); ++i) {
        auto found =
            std::find_if(All().begin(), All().end(), [&](Option* one) { return one->m_name == line[i]; });
        if (found == All().end()) return "there is no option \"" + line[i] + "\"";
        Option& option = **found;
        option.m_isGiven = true;
        // When an option is repeated, its last values count.
        option.m_given.clear();
        // Takes the following words whatever they look like, even another option's name. For
        // "--fight A B" at 0 this leaves `i` at 2, and the outer loop goes on at 3.
        for (const std::string& value : option.m_values) {
            // An empty one comes from a script's empty variable, and `--data` would mean the player's own
            // files.
            if (++i == line.size() || line[i].empty()) return option.m_name + " lacks its " + value;
            if (value == "N" && !ParseNumber<int>(line[i]))
                return option.m_name + " needs a whole number, not \"" + line[i] + "\"";
            option.m_given.push_back(line[i]);
        }
    }
    return "";
}

std::string Option::List() {
    std::vector<std::pair<std::string, std::string>> lines;
    size_t width = 0;
    for (Option* option : All()) {
        std::string usage = option->m_name;
        for (const std::string& value : option->m_values) usage += " " + value;
        width = std::max(width, usage.size());
        lines.emplace_back(usage, option->m_help);
    }
    // The order in which options were built means nothing to a reader. The padding below needs the
    // widest usage, hence the second loop.
    std::sort(lines.begin(), lines.end());
    std::string list;
    for (auto& [usage, help] : lines)
        list += "  " + usage + std::string(width + 2 - usage.size(), ' ') + help + "\n";
    return list;
}
