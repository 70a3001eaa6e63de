/*
 * Finds the cheapest breaks from the front: for the first n elements it keeps the lowest cost and
 * where their last line starts, building on the results for fewer elements. Walking those starts
 * back from the end then yields the lines.
 */
#include "game/ui/flexible/MultilineLayoutSolver.h"

#include <algorithm>
#include <cfloat>
#include <numeric>

using Range = MultilineLayoutSolver::Range;

namespace {

float LineLength(std::span<const float> sizes, int linesCount, float spacing) {
    int gaps = std::max(static_cast<int>(sizes.size()) - linesCount - 1, 0);
    float sum = std::accumulate(sizes.begin(), sizes.end(), 0.0f) + static_cast<float>(gaps) * spacing;
    // No break can make a line shorter than its longest element, so the target is never below
    // that.
    return std::max(std::ranges::max(sizes), sum / static_cast<float>(linesCount));
}

/// Of a line from `start` up to, but without, `end`.
float Cost(std::span<const float> sizes, size_t start, size_t end, float length, float spacing) {
    float slack = length - sizes[start];
    // Length 100 with sizes 40 and 30 and spacing 10 leaves 20. Too long a line goes below zero,
    // and squaring makes that cost as well.
    for (size_t i = start + 1; i < end; ++i) slack = slack - sizes[i] - spacing;
    if (end == sizes.size() && slack >= 0) return 0;
    // Of equal ways to break, the one that breaks later is cheaper.
    return slack * slack - static_cast<float>(start + 1 + end);
}

}  // namespace

std::vector<Range> MultilineLayoutSolver::SplitToEqualLines(std::span<const float> sizes, int linesCount,
                                                            float spacing) {
    if (sizes.empty()) return {};
    if (linesCount < 2) return {{0, static_cast<int>(sizes.size()) - 1}};
    float length = LineLength(sizes, linesCount, spacing);
    // Index n stands for the first n elements, hence one more than there are; none at all cost
    // nothing.
    std::vector<float> best(sizes.size() + 1, FLT_MAX);
    std::vector<size_t> starts(sizes.size() + 1);
    best[0] = 0;
    for (size_t end = 1; end <= sizes.size(); ++end)
        for (size_t start = 0; start < end; ++start) {
            float cost = best[start] + Cost(sizes, start, end, length, spacing);
            // What comes before must leave one line to spare. A start of 0 has no lines before it
            // and passes this. On equal cost the earlier start stays.
            if (cost >= best[end] || UnpackSolutionLinesCount(starts, start) >= linesCount) continue;
            best[end] = cost;
            starts[end] = start;
        }
    return UnpackSolution(starts);
}

std::vector<Range> MultilineLayoutSolver::UnpackSolution(const std::vector<size_t>& starts) {
    std::vector<Range> lines;
    for (size_t end = starts.size() - 1; end > 0; end = starts[end])
        lines.push_back({static_cast<int>(starts[end]), static_cast<int>(end) - 1});
    std::ranges::reverse(lines);
    return lines;
}

int MultilineLayoutSolver::UnpackSolutionLinesCount(const std::vector<size_t>& starts, size_t count) {
    int lines = 0;
    for (size_t end = count; end > 0; end = starts[end]) ++lines;
    return lines;
}
