#pragma once

#include <string>
#include <string_view>

/// Turns a time that is left into a short text: "2d 05h".
class TimeFormatter {
public:
    struct SplittedInterval {
        int days;
        int hours;
        int minutes;
        int seconds;
        int milliseconds;

        // What is below one unit, in seconds
        float daysFractionInSeconds() const {
            return static_cast<float>(hours * 3600) + hoursFractionInSeconds();
        }
        float hoursFractionInSeconds() const {
            return static_cast<float>(minutes * 60) + minutesFractionInSeconds();
        }
        float minutesFractionInSeconds() const {
            return static_cast<float>(seconds) + secondsFractionInSeconds();
        }
        float secondsFractionInSeconds() const { return static_cast<float>(milliseconds) / 1000; }
    };
    struct FormattedInterval {
        std::string value;
        float timeToChangingInSeconds;  // until the text may be another one
    };

    static SplittedInterval SplitInverval(double seconds);
    /// Two units at most.
    static FormattedInterval ShortFormat(double seconds) { return Format(seconds, 2); }
    static FormattedInterval ShortestFormat(double seconds) { return Format(seconds, 1); }
    // The units are named by the language's texts, whatever template is given.
    static FormattedInterval ShortFormat(double seconds, std::string_view /*nameTemplate*/) {
        return ShortFormat(seconds);
    }
    static FormattedInterval ShortestFormat(double seconds, std::string_view /*nameTemplate*/) {
        return ShortestFormat(seconds);
    }

private:
    static FormattedInterval Format(double seconds, size_t maxParts);
};
