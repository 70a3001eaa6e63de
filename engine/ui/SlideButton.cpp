/*
 * In each late frame an unpressed button offers its object to sliding fingers; when one arrives
 * and the button accepts the hold, `reached` fires.
 */
#include "engine/ui/SlideButton.h"

#include "engine/objects/Known.h"
#include "engine/ui/Button.h"

static const Known<SlideButton> known("SlideButton");

void SlideButton::OnLateFrame() {
    auto* button = Get<Button>();
    if (button && !button->isPressed()) Pointers::SlideOnto(object());
}

void SlideButton::OnPointerSlide(const Pointer& pointer) {
    auto* button = Get<Button>();
    if (button && button->Hold(pointer)) reached();
}
