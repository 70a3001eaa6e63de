/*
 * Turns pointer events into `click`, `down` and `up`, with `m_isHeld` pairing each `up` with an
 * earlier hold.
 */
#include "engine/ui/Button.h"

#include "engine/objects/Known.h"
#include "engine/ui/UnhurriedButton.h"

bool Button::Hold(const Pointer& pointer) {
    Control::OnPointerDown(pointer);
    return !m_isHeld && (m_isHeld = isReady());
}

void Button::OnPointerDown(const Pointer& pointer) {
    if (Hold(pointer)) down();
}

void Button::OnPointerUp(const Pointer& pointer) {
    Control::OnPointerUp(pointer);
    if (!isPressed()) LetGo();
}

void Button::OnPointerClick(const Pointer& pointer) {
    auto* unhurried = Get<UnhurriedButton>();
    if ((!unhurried || unhurried->Takes(pointer)) && isReady()) click();
}

void Button::OnDisable() {
    Control::OnDisable();
    LetGo();
}

void Button::LetGo() {
    if (!m_isHeld) return;
    // Cleared before `up` is raised, so a handler that disables the button doesn't cause a second
    // `up`.
    m_isHeld = false;
    up();
}

static const Known<Button> known("Button");
