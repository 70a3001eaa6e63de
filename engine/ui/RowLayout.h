#pragma once

#include "engine/ui/LayoutGroup.h"

/// What a row and a column have in common.
class LineLayout : public LayoutGroup {
public:
    float spacing() const { return m_spacing; }
    void spacing(float value);
    /// Whether children get the sizes they ask for, or keep their own and are only placed.
    bool sizesWidth() const { return m_sizesWidth; }
    void sizesWidth(bool value);
    bool sizesHeight() const { return m_sizesHeight; }
    void sizesHeight(bool value);
    /// Children that ask for nothing take equal shares of the room that is left.
    bool expandsWidth() const { return m_expandsWidth; }
    void expandsWidth(bool value);
    bool expandsHeight() const { return m_expandsHeight; }
    void expandsHeight(bool value);
    bool isReversed() const { return m_isReversed; }
    void isReversed(bool value);

    static void Describe(auto& line) {
        LayoutGroup::Describe(line);
        line("spacing", &LineLayout::spacing, &LineLayout::spacing);
        line("sizesWidth", &LineLayout::sizesWidth, &LineLayout::sizesWidth);
        line("sizesHeight", &LineLayout::sizesHeight, &LineLayout::sizesHeight);
        line("expandsWidth", &LineLayout::expandsWidth, &LineLayout::expandsWidth);
        line("expandsHeight", &LineLayout::expandsHeight, &LineLayout::expandsHeight);
        line("isReversed", &LineLayout::isReversed, &LineLayout::isReversed);
    }

private:
    float m_spacing = 0;
    bool m_sizesWidth = false;
    bool m_sizesHeight = false;
    bool m_expandsWidth = false;
    bool m_expandsHeight = false;
    bool m_isReversed = false;
};

/// Places children beside each other, from left to right.
class RowLayout : public LineLayout {
public:
    void SetWidths() override;
    void SetHeights() override;
};

/// Places children below each other, from top to bottom.
class ColumnLayout : public LineLayout {
public:
    void SetWidths() override;
    void SetHeights() override;
};
