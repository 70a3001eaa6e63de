#pragma once

#include <string>

#include "engine/objects/Component.h"

class Animator;
class Label;

/// One line between two fights, which goes on by itself.
class IntermediateResultScreen : public Component {
public:
    void Init(const std::string& message);
    /// Called by its animation.
    void OnShowEnded();

    static void Describe(auto& screen) {
        screen.Needed("m_text", &IntermediateResultScreen::m_text);
        screen.Needed("m_animator", &IntermediateResultScreen::m_animator);
        screen("OnShowEnded", &IntermediateResultScreen::OnShowEnded);
    }

private:
    Ref<Label> m_text;
    Ref<Animator> m_animator;
};
