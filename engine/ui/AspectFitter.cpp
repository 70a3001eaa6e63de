/*
 * Derives a rectangle's size from a ratio, either one side from the other or both from the
 * parent's size. Setters, enabling and changes of the rectangle all end in `Fit`, which sets the
 * size anew.
 */
#include "engine/ui/AspectFitter.h"

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"

void AspectFitter::mode(Mode value) {
    if (m_mode == value) return;
    m_mode = value;
    Fit();
}

void AspectFitter::ratio(float value) {
    if (m_ratio == value) return;
    m_ratio = value;
    Fit();
}

void AspectFitter::OnEnable() {
    Fit();
}

void AspectFitter::OnRectChanged() {
    Fit();
}

void AspectFitter::Fit() {
    Rectangle* rect = object().rect();
    // Setting a size below may come back through `OnRectChanged`; `m_isFitting` ends that call at
    // once.
    if (!isOn() || !rect || m_ratio <= 0 || m_isFitting) return;
    m_isFitting = true;
    Vector2 size = rect->size();
    switch (m_mode) {
        case Mode::None:
            break;
        case Mode::HeightFromWidth:
            rect->height(size.x / m_ratio);
            break;
        case Mode::WidthFromHeight:
            rect->width(size.y * m_ratio);
            break;
        case Mode::FitInParent:
        case Mode::CoverParent: {
            Rectangle* parent = object().parent() ? object().parent()->rect() : nullptr;
            if (!parent) break;
            Vector2 room = parent->size();
            // A room of 200 by 100 with ratio 1.5 is wider than 150, so fitting takes the height
            // and gives 150 by 100, while covering takes the width and gives 200 by 133.
            bool isLimitedByHeight = (room.x > room.y * m_ratio) == (m_mode == Mode::FitInParent);
            rect->anchorMin({0, 0});
            rect->anchorMax({1, 1});
            rect->anchoredPosition({});
            rect->size(isLimitedByHeight ? Vector2{room.y * m_ratio, room.y}
                                         : Vector2{room.x, room.x / m_ratio});
            break;
        }
    }
    m_isFitting = false;
}

static const Known<AspectFitter> known("AspectFitter");
