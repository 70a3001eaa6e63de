/*
 * Tells the surrounding layout when an element's wishes change; the setters do so only for a
 * different value and while it is on, since otherwise its sizes are not read.
 */
#include "engine/ui/LayoutElement.h"

#include "engine/objects/Known.h"
#include "engine/ui/Layout.h"

void LayoutElement::Set(float& field, float value) {
    if (field == value) return;
    field = value;
    if (isOn()) Layout::Changed(object());
}

void LayoutElement::isIgnored(bool value) {
    if (m_isIgnored == value) return;
    m_isIgnored = value;
    if (isOn()) Layout::Changed(object());
}

void LayoutElement::OnEnable() {
    Layout::Changed(object());
}

void LayoutElement::OnDisable() {
    Layout::Changed(object());
}

static const Known<LayoutElement> known("LayoutElement");
