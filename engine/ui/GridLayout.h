#pragma once

#include "engine/ui/LayoutGroup.h"

/// Places children of one size in rows from the upper left, or in columns.
class GridLayout : public LayoutGroup {
public:
    Vector2 cell() const { return m_cell; }
    void cell(Vector2 value);
    Vector2 spacing() const { return m_spacing; }
    void spacing(Vector2 value);
    /// Fills columns first.
    bool isUpright() const { return m_isUpright; }
    void isUpright(bool value);
    /// Cells in a row, or in a column of an upright grid. 0 means as many as fit.
    int count() const { return m_count; }
    void count(int value);

    void MeasureWidth() override;
    void MeasureHeight() override;
    float minWidth() const override { return m_smallest.x; }
    float preferredWidth() const override { return m_preferred.x; }
    float minHeight() const override { return m_preferred.y; }
    float preferredHeight() const override { return m_preferred.y; }
    void SetWidths() override;
    void SetHeights() override;

    static void Describe(auto& grid) {
        LayoutGroup::Describe(grid);
        grid("cell", &GridLayout::cell, &GridLayout::cell);
        grid("spacing", &GridLayout::spacing, &GridLayout::spacing);
        grid("isUpright", &GridLayout::isUpright, &GridLayout::isUpright);
        grid("count", &GridLayout::count, &GridLayout::count);
    }

private:
    struct Shape {
        int columns;
        int rows;
    };

    /// For the present size of the own rectangle.
    Shape ShapeFor(int children) const;
    Vector2 SizeOf(Shape shape) const;
    void Set(int axis);

    Vector2 m_cell = {100, 100};
    Vector2 m_spacing;
    bool m_isUpright = false;
    int m_count = 0;
    Vector2 m_smallest;
    Vector2 m_preferred;
};
