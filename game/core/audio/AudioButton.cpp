#include "game/core/audio/AudioButton.h"

#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "game/core/audio/AudioController.h"

static const Known<AudioButton> known("AudioButton");

void AudioButton::OnFirstRun() {
    if (auto* button = Get<Button>()) button->click.Add(this, &AudioButton::OnClick);
    if (auto* toggle = Get<Toggle>()) toggle->click.Add(this, &AudioButton::OnClick);
}

void AudioButton::OnClick() {
    if (m_audioId != AudioIds::None) AudioController::Play(m_audioId);
}
