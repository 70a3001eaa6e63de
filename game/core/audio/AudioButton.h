#pragma once

#include "engine/objects/Component.h"
#include "game/core/audio/AudioIds.h"

/// Makes the button or switch on its object heard.
class AudioButton : public Component {
public:
    void OnFirstRun() override;
    static void OnClick(AudioIds audioId);

    static void Describe(auto& button) { button("m_audioId", &AudioButton::m_audioId); }

private:
    AudioIds m_audioId = AudioIds::None;
};
