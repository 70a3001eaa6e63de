#include "engine/ui/Button.h"

#include "engine/objects/Known.h"

void Button::OnPointerClick(const Pointer&) {
    if (isReady()) click();
}

static const Known<Button> known("Button");
