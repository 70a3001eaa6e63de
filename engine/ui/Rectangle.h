#pragma once

#include "engine/base/Vector.h"

class Object;

/// The place and size of an interface object, hung between four anchors in its parent. Lengths are canvas
/// units, y points up. Sizes are right whenever they are read, also on templates and before any layout.
class Rectangle {
public:
    explicit Rectangle(Object& object) : m_object(object) {}

    Vector2 anchorMin() const { return m_anchorMin; }
    Vector2 anchorMax() const { return m_anchorMax; }
    Vector2 pivot() const { return m_pivot; }
    /// From the anchors' own pivot point to the rectangle's.
    Vector2 anchoredPosition() const { return m_anchoredPosition; }
    /// Added to what the anchors span.
    Vector2 sizeDelta() const { return m_sizeDelta; }

    // Writing anchors or pivot keeps the other numbers, so the rectangle may jump.
    void anchorMin(Vector2 value);
    void anchorMax(Vector2 value);
    void pivot(Vector2 value);
    void anchoredPosition(Vector2 value);
    void sizeDelta(Vector2 value);

    /// The corners' distances from the anchors. Writing one keeps the other.
    Vector2 offsetMin() const { return m_anchoredPosition - m_pivot * m_sizeDelta; }
    Vector2 offsetMax() const { return m_anchoredPosition + (Vector2{1, 1} - m_pivot) * m_sizeDelta; }
    void offsetMin(Vector2 value);
    void offsetMax(Vector2 value);

    Vector2 size() const;
    /// Changes sizeDelta so that the size is this, whatever the anchors span.
    void size(Vector2 value);
    void width(float value) { size({value, size().y}); }
    void height(float value) { size({size().x, value}); }
    /// In the object's own coordinates, from -pivot · size.
    Box box() const;
    /// In the world, in the order lower left, upper left, upper right, lower right.
    void Corners(Vector2 (&corners)[4]) const;

    Object& object() const { return m_object; }

private:
    friend class Object;

    Rectangle* ParentRect() const;
    Vector2 ParentSize() const;
    /// Where the anchors put the pivot, in the parent's coordinates, without anchoredPosition.
    Vector2 AnchorPoint() const;
    void Set(Vector2& field, Vector2 value);
    /// Tells an object's components and all below it, which may hang in it.
    static void Tell(Object& object);

    Object& m_object;
    Vector2 m_anchorMin = {0.5f, 0.5f};
    Vector2 m_anchorMax = {0.5f, 0.5f};
    Vector2 m_pivot = {0.5f, 0.5f};
    Vector2 m_anchoredPosition;
    Vector2 m_sizeDelta = {100, 100};
};
