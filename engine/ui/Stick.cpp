/*
 * Turns a drag into a value at most 1 long and hands it to two named input axes and a knob. The
 * axes exist only while the stick is enabled, and every change goes through Move, which keeps
 * value, axes and knob in step.
 */
#include "engine/ui/Stick.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

void Stick::SetAxes(const std::string& horizontal, const std::string& vertical) {
    m_horizontalName = horizontal;
    m_verticalName = vertical;
    if (isOn()) OnEnable();
}

void Stick::OnEnable() {
    m_horizontal.reset();
    m_vertical.reset();
    if (!m_horizontalName.empty()) m_horizontal.emplace(m_horizontalName);
    if (!m_verticalName.empty()) m_vertical.emplace(m_verticalName);
    // New axes take over the present value, so a change of names in the middle of a drag doesn't
    // lose it.
    Move(m_value);
}

void Stick::OnDisable() {
    // The zero has to go out while the axes still exist.
    Move({});
    m_horizontal.reset();
    m_vertical.reset();
}

void Stick::OnPointerDown(const Pointer&) {
    Move({});
}

void Stick::OnPointerUp(const Pointer&) {
    Move({});
}

void Stick::OnDrag(const Pointer& pointer) {
    auto* canvas = object().GetAbove<Canvas>();
    if (!canvas || m_reach <= 0) return;
    // With a canvas scale of 2 and a reach of 60, a drag of 60 pixels gives 0.5; one of 240 gives
    // 2 and is cut to 1.
    Vector2 way = (pointer.position - pointer.start) / (canvas->scaleFactor() * m_reach);
    Move(way / std::max(way.Length(), 1.0f));
}

void Stick::Move(Vector2 value) {
    m_value = value;
    if (m_horizontal) m_horizontal->value(value.x);
    if (m_vertical) m_vertical->value(value.y);
    if (m_knob && m_knob->rect()) m_knob->rect()->anchoredPosition(value * m_reach);
}

static const Known<Stick> known("Stick");
