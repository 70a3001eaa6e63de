#pragma once

#include "engine/base/Color.h"
#include "engine/ui/Alignment.h"
#include "game/ui/flexible/MultilineLayoutSolver.h"

class Rectangle;

/// Measures the ways in which elements can stand in lines. In all that is "rotated", x runs along a line and
/// y across the lines, from the upper left corner.
class FlexibleContainerMath {
public:
    enum class Orientation { Horisontal, Vertical };
    enum class RelativeAlignment { TopLeft, Center, BottomRight };

    /// Converts between the screen's axes and the rotated ones, both ways.
    struct Axis {
        Orientation orientation;

        Vector2 RotateVector(Vector2 v) const {
            return orientation == Orientation::Vertical ? Vector2{v.y, v.x} : v;
        }
        std::pair<bool, bool> RotateFlags(bool x, bool y) const {
            return orientation == Orientation::Vertical ? std::pair(y, x) : std::pair(x, y);
        }
    };
    struct Element {
        Rectangle* transform = nullptr;
        Vector2 rotatedBaseSize;
        Vector2 rotatedPosition;
        Vector2 rotatedSize;
        Color color = {};  ///< The caller's own; no layout reads it.
    };
    struct Line {
        int startIndex = 0;
        int endIndex = 0;
        Vector2 rotatedSize;
        Vector2 rotatedSizeWithoutSpacing;

        int count() const { return endIndex - startIndex + 1; }
    };
    struct Layout {
        int linesCount = 0;      ///< That were asked for; there may be fewer.
        int elementsInLine = 0;  ///< In the fullest one.
        std::vector<Line> lines;
        Vector2 rotatedSize;
        Vector2 rotatedSizeWithoutSpacing;
        float rotatedAspectRatio = 0;
        float distanceToContainerAspectRatio = 0;
        float scale = 0;  ///< At which it just fits.
    };

    /// One for each number of lines, from one to as many as there are elements.
    static std::vector<Layout> CreateLayouts(std::span<const Element> elements, Vector2 spacing,
                                             Vector2 containerSize);
    static std::vector<Line> CreateLines(std::span<const Element> elements,
                                         std::span<const MultilineLayoutSolver::Range> ranges,
                                         Vector2 spacing);
    /// With and without the spacing.
    static std::pair<Vector2, Vector2> CalculateLayoutRotatedSize(std::span<const Line> lines,
                                                                  Vector2 spacing);

    /// With y growing downwards.
    static Vector2 GetAlignmentAnchor(Alignment alignment) {
        return {PointOf(alignment).x, 1 - PointOf(alignment).y};
    }
    static float GetAlignmentAnchor(RelativeAlignment alignment) { return static_cast<float>(alignment) / 2; }
};
