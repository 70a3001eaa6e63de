/*
 * Works out sizes and corners from anchors, pivot and the parent each time they are read, so
 * nothing here goes stale when a parent changes. Changes of anchors, pivot or size go through
 * `Set`, which ignores equal values and otherwise tells the object and the rectangles below it.
 */
#include "engine/ui/Rectangle.h"

#include "engine/objects/Known.h"
#include "engine/objects/Object.h"

void Rectangle::Tell(Object& object) {
    for (auto& component : object.components())
        if (component->ownClass().handlers & Class::RectChanged && component->isOn())
            component->OnRectChanged();
    // A child without a rectangle ends the walk on its branch.
    for (Object* child : object.children())
        if (child->rect() && child->isAlive()) Tell(*child);
}

Rectangle* Rectangle::ParentRect() const {
    return m_object.parent() ? m_object.parent()->rect() : nullptr;
}

Vector2 Rectangle::ParentSize() const {
    Rectangle* parent = ParentRect();
    return parent ? parent->size() : Vector2{};
}

Vector2 Rectangle::AnchorPoint() const {
    Rectangle* parent = ParentRect();
    if (!parent) return {};
    Vector2 size = parent->size();
    Vector2 corner = -parent->m_pivot * size;
    // In a parent 200 wide with its pivot in the middle, anchors 0 and 1 and an own pivot of 0.25
    // give -100 + 200 · 0.25 = -50.
    return corner + size * (m_anchorMin + (m_anchorMax - m_anchorMin) * m_pivot);
}

void Rectangle::Set(Vector2& field, Vector2 value) {
    if (field == value) return;
    field = value;
    m_object.PlaceChanged();
    Tell(m_object);
}

void Rectangle::anchorMin(Vector2 value) {
    Set(m_anchorMin, value);
}
void Rectangle::anchorMax(Vector2 value) {
    Set(m_anchorMax, value);
}
void Rectangle::pivot(Vector2 value) {
    Set(m_pivot, value);
}
void Rectangle::sizeDelta(Vector2 value) {
    Set(m_sizeDelta, value);
}

// Moves without changing any size, so `OnRectChanged` isn't sent.
void Rectangle::anchoredPosition(Vector2 value) {
    if (m_anchoredPosition == value) return;
    m_anchoredPosition = value;
    m_object.PlaceChanged();
}

void Rectangle::offsetMin(Vector2 value) {
    // Read before the size changes. With offsets -50 and 50 and a middle pivot, setting -30 gives
    // size 80 and position 10, so the other stays at 50.
    Vector2 other = offsetMax();
    sizeDelta(other - value);
    anchoredPosition(value + m_pivot * m_sizeDelta);
}

void Rectangle::offsetMax(Vector2 value) {
    Vector2 other = offsetMin();
    sizeDelta(value - other);
    anchoredPosition(other + m_pivot * m_sizeDelta);
}

Vector2 Rectangle::size() const {
    // Anchors in one point span nothing, so the parents needn't be asked.
    if (m_anchorMin == m_anchorMax) return m_sizeDelta;
    return (m_anchorMax - m_anchorMin) * ParentSize() + m_sizeDelta;
}

void Rectangle::size(Vector2 value) {
    // Between anchors 0 and 1 in a parent 200 wide, a width of 150 needs -50.
    sizeDelta(value - ParentSize() * (m_anchorMax - m_anchorMin));
}

Box Rectangle::box() const {
    Vector2 own = size();
    Vector2 corner = -m_pivot * own;
    return {corner, corner + own};
}

void Rectangle::Corners(Vector2 (&corners)[4]) const {
    Box own = box();
    const Matrix& toWorld = m_object.toWorld();
    corners[0] = toWorld.Point(own.min);
    corners[1] = toWorld.Point({own.min.x, own.max.y});
    corners[2] = toWorld.Point(own.max);
    corners[3] = toWorld.Point({own.max.x, own.min.y});
}
