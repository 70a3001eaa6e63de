#pragma once

#include <vector>

#include "engine/objects/Component.h"

class Button;
class Control;

/// In a fight, presses its button whenever a control or a key is pressed: nobody has to take a thumb off the
/// wheel to close a lesson.
class LessonCloseArea : public Component {
public:
    void OnEnable() override;
    void OnFrame() override;

    static void Describe(auto& area) { area.Needed("m_button", &LessonCloseArea::m_button); }

private:
    void Close();
    bool IsSliderHeld() const;

    Ref<Button> m_button;
    std::vector<Ref<Control>> m_sliders;  // they tell nobody of a press
    bool m_wasSliderHeld = false;
};
