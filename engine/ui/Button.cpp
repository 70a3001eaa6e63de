#include "engine/ui/Button.h"

#include "engine/objects/Known.h"

void Button::OnPointerDown(const Pointer& pointer) {
    Control::OnPointerDown(pointer);
    if (m_isHeld || !isReady()) return;
    m_isHeld = true;
    down();
}

void Button::OnPointerUp(const Pointer& pointer) {
    Control::OnPointerUp(pointer);
    LetGo();
}

void Button::OnPointerClick(const Pointer&) {
    if (isReady()) click();
}

void Button::OnDisable() {
    Control::OnDisable();
    LetGo();
}

void Button::LetGo() {
    if (!m_isHeld) return;
    m_isHeld = false;
    up();
}

static const Known<Button> known("Button");
