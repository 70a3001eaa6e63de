#pragma once

#include <span>
#include <vector>

/// Breaks a row of elements into lines of nearly equal length.
class MultilineLayoutSolver {
public:
    /// Places of a line's first and last element.
    struct Range {
        int start = 0;
        int end = 0;

        bool operator==(const Range&) const = default;
    };

    /// At most so many lines, which pay the square of what they are too short or too long; the last may be
    /// short for nothing.
    static std::vector<Range> SplitToEqualLines(std::span<const float> sizes, int linesCount, float spacing);

    // `starts[n]` is where the last line begins when only the first n elements are broken into lines.
    static std::vector<Range> UnpackSolution(const std::vector<size_t>& starts);
    static int UnpackSolutionLinesCount(const std::vector<size_t>& starts, size_t count);
};
