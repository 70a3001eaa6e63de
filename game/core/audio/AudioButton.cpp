#include "game/core/audio/AudioButton.h"

#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "game/core/audio/AudioController.h"

static const Known<AudioButton> known("AudioButton");

/// The sound belongs to nobody: whoever hears of the click before it may take the button away.
void AudioButton::OnFirstRun() {
    const Handler<> sound(nullptr, [id = m_audioId] { OnClick(id); });
    if (auto* button = Get<Button>()) button->click.Add(sound);
    if (auto* toggle = Get<Toggle>()) toggle->click.Add(sound);
}

void AudioButton::OnClick(AudioIds audioId) {
    if (audioId != AudioIds::None) AudioController::Play(audioId);
}
