#pragma once

/// What a component tells the layout about the size of its object. Among all of an object the highest
/// priority wins, value by value; a negative value is no opinion; equal priorities give the larger one.
class LayoutValues {
public:
    virtual ~LayoutValues() = default;

    /// Called before the values are read, first for all widths, then for all heights.
    virtual void MeasureWidth() {}
    virtual void MeasureHeight() {}

    virtual float minWidth() const { return -1; }
    virtual float preferredWidth() const { return -1; }
    virtual float flexibleWidth() const { return -1; }
    virtual float minHeight() const { return -1; }
    virtual float preferredHeight() const { return -1; }
    virtual float flexibleHeight() const { return -1; }
    virtual int layoutPriority() const { return 0; }
};

/// A component that sets rectangles during layout: its own, or those of its children.
class LayoutSetter {
public:
    virtual ~LayoutSetter() = default;
    virtual void SetWidths() = 0;
    virtual void SetHeights() = 0;
    /// The own size must be known before children are placed in it.
    virtual bool setsItself() const { return true; }
};
