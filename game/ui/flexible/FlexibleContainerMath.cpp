/*
 * Turns element sizes into layouts to choose from: the solver breaks the row into ranges, each
 * range is measured as a line, the lines add up to a block, and the block is compared with the
 * container in scale and shape. All sizes are unscaled. No elements give no layouts.
 */
#include "game/ui/flexible/FlexibleContainerMath.h"

using Math = FlexibleContainerMath;

std::vector<Math::Layout> Math::CreateLayouts(std::span<const Element> elements, Vector2 spacing,
                                              Vector2 containerSize) {
    std::vector<float> sizes;
    for (const Element& element : elements) sizes.push_back(element.rotatedBaseSize.x);
    std::vector<Layout> layouts;
    for (int count = 1; count <= std::ssize(elements); ++count) {
        Layout& layout = layouts.emplace_back();
        layout.linesCount = count;
        layout.lines =
            CreateLines(elements, MultilineLayoutSolver::SplitToEqualLines(sizes, count, spacing.x), spacing);
        layout.elementsInLine = std::ranges::max(layout.lines, {}, &Line::count).count();
        std::tie(layout.rotatedSize, layout.rotatedSizeWithoutSpacing) =
            CalculateLayoutRotatedSize(layout.lines, spacing);
        // The spacing counts here because it is scaled along with the elements: a block of 300 by
        // 100 in 600 by 150 gives min(2, 1.5) = 1.5.
        Vector2 fit = containerSize / layout.rotatedSize;
        layout.scale = std::min(fit.x, fit.y);
        layout.rotatedAspectRatio = layout.rotatedSize.x / layout.rotatedSize.y;
        layout.distanceToContainerAspectRatio =
            std::abs(layout.rotatedAspectRatio - containerSize.x / containerSize.y);
    }
    return layouts;
}

std::vector<Math::Line> Math::CreateLines(std::span<const Element> elements,
                                          std::span<const MultilineLayoutSolver::Range> ranges,
                                          Vector2 spacing) {
    std::vector<Line> lines;
    for (auto [start, end] : ranges) {
        Vector2 size;
        for (int i = start; i <= end; ++i) {
            Vector2 own = elements[static_cast<size_t>(i)].rotatedBaseSize;
            // Along the line sizes add up; across it the largest counts.
            size = {size.x + own.x, std::max(size.y, own.y)};
        }
        // The end is included, so end minus start is the number of gaps: elements 1 to 3 have two.
        lines.push_back({start, end, size + Vector2{spacing.x * static_cast<float>(end - start), 0}, size});
    }
    return lines;
}

std::pair<Vector2, Vector2> Math::CalculateLayoutRotatedSize(std::span<const Line> lines, Vector2 spacing) {
    Vector2 size, bare;
    for (const Line& line : lines) {
        size = {std::max(size.x, line.rotatedSize.x), size.y + line.rotatedSize.y};
        // The height has no spacing in it until the loop is over, so both sizes can share it.
        bare = {std::max(bare.x, line.rotatedSizeWithoutSpacing.x), size.y};
    }
    // Without this check the unsigned size less one would wrap around for no lines.
    if (!lines.empty()) size.y += spacing.y * static_cast<float>(lines.size() - 1);
    return {size, bare};
}
