/*
 * Converts between text such as "90 sec" and a number of seconds, with one table of units serving
 * both directions. The constructor splits the text at its single blank, reads the count and
 * multiplies it by the seconds of the unit. ToString goes through the units from the largest down
 * and writes the first one that fits.
 */
#include "game/configuration/document/Duration.h"

#include <array>
#include <charconv>
#include <stdexcept>
#include <vector>

#include "engine/base/Format.h"

namespace VModules::GameConfiguration::SpecialTypes {

namespace {

struct Unit {
    float seconds;
    std::vector<std::string_view> words;  // the last two are written: one, several
};

// The interval is the index into the table, so the rows must keep the order of the enum, from
// SECOND = 0 to WEEK = 4.
const Unit& UnitOf(Duration::Interval interval) {
    static const std::vector<Unit> units = {
        {1, {"s", "sec", "secs", "second", "seconds"}},
        {60, {"m", "min", "mins", "minute", "minutes"}},
        {3600, {"h", "hour", "hours"}},
        {86400, {"d", "day", "days"}},
        {604800, {"w", "week", "weeks"}},
    };
    return units[static_cast<size_t>(interval)];
}

// ToString depends on this order: 7200 has to meet HOUR before MINUTE to become "2 hours" and not
// "120 minutes".
constexpr std::array largestFirst = {Duration::Interval::WEEK, Duration::Interval::DAY,
                                     Duration::Interval::HOUR, Duration::Interval::MINUTE,
                                     Duration::Interval::SECOND};

std::string_view Trimmed(std::string_view text) {
    const char* blanks = " \t\r\n\f\v";
    size_t start = text.find_first_not_of(blanks);
    if (start == text.npos) return {};
    return text.substr(start, text.find_last_not_of(blanks) - start + 1);
}

float CountFrom(std::string_view text) {
    if (text.empty()) return 0;
    float count = 0;
    // from_chars stops at the first character it can't use, so the end is checked too; otherwise
    // "5x" would pass as 5.
    auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), count);
    if (problem != std::errc() || end != text.data() + text.size())
        throw std::invalid_argument("\"" + std::string(text) + "\" is no number");
    return count;
}

float SecondsFrom(std::string_view word) {
    // A missing unit means seconds, so "5" followed by a blank gives 5.
    if (word.empty()) return 1;
    for (auto interval : largestFirst)
        for (std::string_view known : UnitOf(interval).words)
            if (word == known) return UnitOf(interval).seconds;
    throw std::invalid_argument(Format("Incorrect interval '{0}'", word));
}

}  // namespace

Duration::Duration(std::string_view text) {
    size_t blank = text.find(' ');
    // A second blank is refused wherever it stands, even at the end. Trimming the two parts
    // therefore only removes tabs, line breaks and the like.
    if (blank == text.npos || text.find(' ', blank + 1) != text.npos)
        throw std::invalid_argument("a duration is a count, one blank and a unit");
    float count = CountFrom(Trimmed(text.substr(0, blank)));
    // "1.5 d" gives 1.5 * 86400 = 129600.
    secondsValue = count * SecondsFrom(Trimmed(text.substr(blank + 1)));
}

std::string Duration::ToString() const {
    for (auto interval : largestFirst) {
        const Unit& unit = UnitOf(interval);
        // 90 is passed over until MINUTE, where 90 / 60 gives "1.5 minutes"; 86400 gives a count
        // of exactly 1 at DAY and so takes the singular, "1 day".
        if (secondsValue < unit.seconds) continue;
        float count = secondsValue / unit.seconds;
        return ShortestText(count) + " " + std::string(unit.words[unit.words.size() - (count == 1 ? 2 : 1)]);
    }
    // Reached for anything under one second, including zero and negative lengths.
    return "";
}

}  // namespace VModules::GameConfiguration::SpecialTypes
