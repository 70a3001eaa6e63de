/*
 * Lays cells of one size out in rows or columns and works out how much room they want. ShapeFor
 * turns the number of children and the present room into columns and rows, SizeOf turns those into
 * a size, and Set places the children from both. With a free count the shape follows the present
 * size, so the width has to be settled before MeasureHeight is asked.
 */
#include "engine/ui/GridLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"

namespace {

/// Rounded up.
int Quotient(int a, int b) {
    return (a + b - 1) / b;
}

}  // namespace

void GridLayout::cell(Vector2 value) {
    if (m_cell == value) return;
    m_cell = value;
    Changed();
}

void GridLayout::spacing(Vector2 value) {
    if (m_spacing == value) return;
    m_spacing = value;
    Changed();
}

void GridLayout::isUpright(bool value) {
    if (m_isUpright == value) return;
    m_isUpright = value;
    Changed();
}

void GridLayout::count(int value) {
    if (m_count == value) return;
    m_count = value;
    Changed();
}

GridLayout::Shape GridLayout::ShapeFor(int children) const {
    // A row of n cells has n - 1 gaps, so one gap is added to the room before dividing: 320 with
    // cells of 100 and gaps of 10 gives 330 / 110 = 3. One cell is taken even where none fits,
    // which also keeps Quotient from dividing by zero.
    auto fitting = [](float room, float cell, float spacing) {
        // A hair of tolerance, so that a grid fits into the size that it asked for.
        return std::max(static_cast<int>((room + spacing) / std::max(cell + spacing, 1.0f) + 0.001f), 1);
    };
    Vector2 room = Room();
    int inLine = m_count > 0   ? m_count
                 : m_isUpright ? fitting(room.y, m_cell.y, m_spacing.y)
                               : fitting(room.x, m_cell.x, m_spacing.x);
    int lines = Quotient(children, inLine);
    // Only after the lines are counted: two children where five would fit make a block two wide,
    // and that is what gets aligned.
    inLine = std::min(inLine, children);
    return m_isUpright ? Shape{lines, inLine} : Shape{inLine, lines};
}

Vector2 GridLayout::SizeOf(Shape shape) const {
    Vector2 count = {static_cast<float>(shape.columns), static_cast<float>(shape.rows)};
    Vector2 gaps = {std::max(count.x - 1, 0.0f), std::max(count.y - 1, 0.0f)};
    return count * m_cell + gaps * m_spacing;
}

void GridLayout::MeasureWidth() {
    int children = static_cast<int>(Children().size());
    Shape wide = ShapeFor(children);
    // With a free choice it would like to be about as wide as high.
    if (m_count == 0 && !m_isUpright)
        wide.columns = static_cast<int>(std::ceil(std::sqrt(static_cast<float>(children))));
    float padding = this->padding().Sum().x;
    bool isFree = m_count == 0 && !m_isUpright;
    m_preferred.x = SizeOf(wide).x + padding;
    // A free grid can shrink to a single column; a fixed or upright one cannot give way.
    m_smallest.x = isFree ? SizeOf({std::min(children, 1), 1}).x + padding : m_preferred.x;
}

void GridLayout::MeasureHeight() {
    m_preferred.y = SizeOf(ShapeFor(static_cast<int>(Children().size()))).y + padding().Sum().y;
}

void GridLayout::SetWidths() {
    Set(0);
}

void GridLayout::SetHeights() {
    // How many fit in a row is known only now, and in a column too.
    Set(0);
    Set(1);
}

void GridLayout::Set(int axis) {
    auto& children = Children();
    if (children.empty()) return;
    Shape shape = ShapeFor(static_cast<int>(children.size()));
    Vector2 point = PointOf(alignment());
    // The block is aligned as a whole, with y counted down from the top.
    Vector2 start = (Room() - SizeOf(shape)) * Vector2{point.x, 1 - point.y};
    for (int i = 0; i < static_cast<int>(children.size()); ++i) {
        // Child 5 lands in column 1, row 1 of four columns, or in column 1, row 2 of an upright
        // grid with three rows.
        int column = m_isUpright ? i / shape.rows : i % shape.columns;
        int row = m_isUpright ? i % shape.rows : i / shape.columns;
        Vector2 at =
            start + Vector2{static_cast<float>(column), static_cast<float>(row)} * (m_cell + m_spacing);
        Rectangle& child = *children[static_cast<size_t>(i)];
        if (axis == 0)
            Place(child, 0, at.x, m_cell.x);
        else
            Place(child, 1, at.y, m_cell.y);
    }
}

static const Known<GridLayout> known("GridLayout");
