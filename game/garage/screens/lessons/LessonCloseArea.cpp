/*
 * Turns a press on the other controls of the same canvas, or a key, into a click on its own
 * button. OnEnable hooks the buttons and collects the remaining controls, which OnFrame has to
 * poll. Without an arena both do nothing.
 */
#include "game/garage/screens/lessons/LessonCloseArea.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "game/arena/ArenaController.h"
#include "game/cars/control/PlayerCarController.h"

static const Known<LessonCloseArea> known("LessonCloseArea");

void LessonCloseArea::OnEnable() {
    auto* hud = object().GetAbove<Canvas>();
    if (!hud || !ArenaController::instance()) return;
    m_sliders.clear();
    for (Control* control : hud->object().GetAllBelow<Control>(true)) {
        auto* button = dynamic_cast<Button*>(control);
        if (!button)
            m_sliders.emplace_back(control);
        else if (button != m_button)
            button->down.Add(this, &LessonCloseArea::Close);
    }
    // A control already held when the lesson appears does not close it; it must be let go and
    // pressed again.
    m_wasSliderHeld = IsSliderHeld();
}

void LessonCloseArea::OnFrame() {
    auto* arena = ArenaController::instance();
    if (!arena) return;
    bool isSliderHeld = IsSliderHeld();
    if ((isSliderHeld && !m_wasSliderHeld) ||
        std::ranges::any_of(arena->m_playerCarControllers,
                            [](auto& side) { return side->WasAnyKeyPressed(); }))
        Close();
    m_wasSliderHeld = isSliderHeld;
}

bool LessonCloseArea::IsSliderHeld() const {
    return std::ranges::any_of(m_sliders, [](auto& slider) { return slider && slider->isPressed(); });
}

void LessonCloseArea::Close() {
    m_button->click();
}
