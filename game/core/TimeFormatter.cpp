/*
 * Cuts a number of seconds into whole units and writes the largest of them as text. Format has
 * SplitInverval do the cutting, then walks from days down until it has maxParts units, and also
 * gives back what lies below the last unit it reached.
 */
#include "game/core/TimeFormatter.h"

#include "engine/base/Format.h"
#include "game/core/localization/Localization.h"

TimeFormatter::SplittedInterval TimeFormatter::SplitInverval(double left) {
    auto take = [&left](double unit) {
        int count = static_cast<int>(left / unit);
        left -= count * unit;
        return count;
    };
    // Each call takes its unit off what is left, so days must come first: 93784.5 gives 1, 2, 3
    // and 4, and the remaining 0.5 becomes 500 milliseconds.
    int days = take(86400), hours = take(3600), minutes = take(60), seconds = take(1);
    return {days, hours, minutes, seconds, static_cast<int>(left * 1000)};
}

TimeFormatter::FormattedInterval TimeFormatter::Format(double duration, size_t maxParts) {
    SplittedInterval interval = SplitInverval(duration);
    const struct {
        int value;
        const LocalizationKey& unit;
        float fraction;
    } parts[] = {
        {interval.days, LocalizationAlias::TIME_SHORT_DAYS, interval.daysFractionInSeconds()},
        {interval.hours, LocalizationAlias::TIME_SHORT_HOURS, interval.hoursFractionInSeconds()},
        {interval.minutes, LocalizationAlias::TIME_SHORT_MINUTES, interval.minutesFractionInSeconds()},
        {interval.seconds, LocalizationAlias::TIME_SHORT_SECONDS, interval.secondsFractionInSeconds()}};
    std::string text;
    size_t count = 0;
    for (auto& part : parts) {
        bool isLast = &part == &parts[3];
        // Only zeros in front are skipped: 86400 with two parts still shows "00" hours, and 0
        // shows its seconds instead of an empty text.
        if (part.value == 0 && count == 0 && !isLast) continue;
        if (count == maxParts) return {text, part.fraction};
        text += ::Format(count++ ? " {0:D2}" : "{0}", part.value) + Localization::GetText(part.unit);
    }
    return {text, interval.secondsFractionInSeconds()};
}
