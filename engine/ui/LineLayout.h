#pragma once

#include "engine/ui/LayoutGroup.h"

/// Places children one after another. Each gets at least what it needs, then a share of what it would like,
/// and what remains goes to the flexible ones. Children that ask for nothing keep their own size.
class LineLayout : public LayoutGroup {
public:
    float spacing() const { return m_spacing; }
    void spacing(float value);
    /// Children share all the room, equally unless they say otherwise.
    bool expandsWidth() const { return m_expandsWidth; }
    void expandsWidth(bool value);
    bool expandsHeight() const { return m_expandsHeight; }
    void expandsHeight(bool value);
    bool isReversed() const { return m_isReversed; }
    void isReversed(bool value);

    void MeasureWidth() override { Measure(0); }
    void MeasureHeight() override { Measure(1); }
    float minWidth() const override { return m_wishes[0].min; }
    float preferredWidth() const override { return m_wishes[0].preferred; }
    float flexibleWidth() const override { return m_wishes[0].flexible; }
    float minHeight() const override { return m_wishes[1].min; }
    float preferredHeight() const override { return m_wishes[1].preferred; }
    float flexibleHeight() const override { return m_wishes[1].flexible; }
    void SetWidths() override { Set(0); }
    void SetHeights() override { Set(1); }

    static void Describe(auto& line) {
        LayoutGroup::Describe(line);
        line("spacing", &LineLayout::spacing, &LineLayout::spacing);
        line("expandsWidth", &LineLayout::expandsWidth, &LineLayout::expandsWidth);
        line("expandsHeight", &LineLayout::expandsHeight, &LineLayout::expandsHeight);
        line("isReversed", &LineLayout::isReversed, &LineLayout::isReversed);
    }

protected:
    explicit LineLayout(int axis) : m_axis(axis) {}

private:
    struct Wish {
        float min = 0;
        float preferred = 0;
        float flexible = 0;
    };

    Wish WishOf(const Rectangle& child, int axis) const;
    void Measure(int axis);
    void Set(int axis);

    const int m_axis;  // 0 for a row, 1 for a column
    float m_spacing = 0;
    bool m_expandsWidth = false;
    bool m_expandsHeight = false;
    bool m_isReversed = false;
    Wish m_wishes[2];
};

/// Places children beside each other, from left to right.
class RowLayout : public LineLayout {
public:
    RowLayout() : LineLayout(0) {}
};

/// Places children below each other, from top to bottom.
class ColumnLayout : public LineLayout {
public:
    ColumnLayout() : LineLayout(1) {}
};
