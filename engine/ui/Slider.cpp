/*
 * Turns a pointer's place along a track into a number within a range, and shows it through the
 * anchors of a fill and a knob. Dragging and code both go through the `value` setter, which limits
 * the number and then stores, shows and reports it only if it differs.
 */
#include "engine/ui/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Known.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

float Slider::Allowed(float value) const {
    // The inner max keeps the bounds in order, as clamp demands: with a minimum of 5 and a maximum
    // of 3 every value becomes 5.
    value = std::clamp(value, m_min, std::max(m_min, m_max));
    return m_isWhole ? std::round(value) : value;
}

void Slider::value(float value) {
    value = Allowed(value);
    if (m_value == value) return;
    SetQuietly(value);
    changed(value);
}

void Slider::SetQuietly(float value) {
    m_value = Allowed(value);
    Show();
}

void Slider::SetRange(float min, float max) {
    m_min = min;
    m_max = max;
    value(m_value);
    // The setter returns early when the number stays the same, yet its share of the new range may
    // differ.
    Show();
}

void Slider::isWhole(bool value) {
    m_isWhole = value;
    this->value(m_value);
}

void Slider::Show() {
    float share = m_max > m_min ? (m_value - m_min) / (m_max - m_min) : 0;
    if (Rectangle* fill = m_fill ? m_fill->rect() : nullptr) {
        fill->anchorMin({0, fill->anchorMin().y});
        fill->anchorMax({share, fill->anchorMax().y});
    }
    if (Rectangle* knob = m_knob ? m_knob->rect() : nullptr) {
        knob->anchorMin({share, knob->anchorMin().y});
        knob->anchorMax({share, knob->anchorMax().y});
    }
}

void Slider::Follow(const Pointer& pointer) {
    // The knob's anchors are shares of its parent, so the finger is measured along that parent
    // too.
    Object* way = m_knob ? m_knob->parent() : &object();
    auto* canvas = object().GetAbove<Canvas>();
    if (!isReady() || !canvas || !way->rect()) return;
    Box box = way->rect()->box();
    float place = way->toWorld().Inverse().Point(canvas->ToWorld(pointer.position)).x;
    if (box.Size().x > 0) value(Lerp(m_min, m_max, Clamp01((place - box.min.x) / box.Size().x)));
}

void Slider::OnPointerDown(const Pointer& pointer) {
    // Asked before the base class handles the press: a finger that lands while another holds the
    // slider doesn't make the value jump.
    bool isFree = !isPressed();
    Control::OnPointerDown(pointer);
    if (isFree) Follow(pointer);
}

void Slider::OnDrag(const Pointer& pointer) {
    Follow(pointer);
}

void Slider::OnEnable() {
    Control::OnEnable();
    Show();
}

static const Known<Slider> known("Slider");
