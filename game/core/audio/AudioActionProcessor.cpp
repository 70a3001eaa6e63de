/*
 * Computes what a playing AudioSource is set to: the variant's selected value times a factor that
 * can be set or faded, times what the variant's settings controller gives, and for pitch also
 * times the sound's own draw. Setters, fades and OnFrame all end in UpdateAudioParams, the one
 * place that writes to the source. Init has to come before the factors are set, because without an
 * item nothing is applied.
 */
#include "game/core/audio/AudioActionProcessor.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "game/core/audio/AudioBank.h"

namespace VAudioBank {

static const Known<AudioActionProcessor> known("AudioActionProcessor");

void AudioActionProcessor::OnCreate() {
    m_aSource = Get<AudioSource>();
}

// The factors and fades of an earlier sound stay as they were. When the component is reused,
// SetVolumePercent and SetPitchPercent must follow, which end the fades and apply the new values.
void AudioActionProcessor::Init(const AudioItem& item, float ownPitch) {
    m_audioItem = &item;
    m_ownPitch = ownPitch;
    m_totalTimeFromStart = 0;
}

bool AudioActionProcessor::hasEnded() const {
    return !m_aSource->isPlaying();
}

bool AudioActionProcessor::hasJustBegun(const std::vector<AudioItem>& variants) const {
    // The item is one of the variants if its address lies inside their array, so Init must be
    // given the bank's element and not a copy. Position counts samples: at a rate of 44100 the
    // moment lasts 1764 of them.
    constexpr float moment = 0.04f;
    return !hasEnded() && m_audioItem >= variants.data() && m_audioItem < variants.data() + variants.size() &&
           static_cast<float>(m_aSource->position()) < moment * static_cast<float>(m_aSource->clip()->rate());
}

void AudioActionProcessor::OnFrame() {
    // Without a controller the values change only through setters and fades, which apply them
    // themselves.
    if (m_audioItem && m_audioItem->audioSettingsController && !hasEnded()) UpdateAudioParams();
}

void AudioActionProcessor::UpdateAudioParams() {
    if (!m_aSource || !m_audioItem) return;
    if (m_aSource->isPlaying()) m_totalTimeFromStart += Clock::frameTime();
    float volume = m_audioItem->selectedVolume * m_actionVolumePercent;
    float pitch = m_audioItem->selectedPitch * m_ownPitch * m_actionPitchPercent;
    if (auto* controller = m_audioItem->audioSettingsController.get()) {
        // The share of the clip that has played. The 1 keeps an empty clip from dividing by zero.
        float played = static_cast<float>(m_aSource->position()) /
                       static_cast<float>(std::max<int64_t>(m_aSource->clip()->samples(), 1));
        volume *= controller->GetAudioVolumePercent(played, m_totalTimeFromStart);
        pitch *= controller->GetAudioPitchPercent(played, m_totalTimeFromStart);
    }
    m_aSource->pitch(pitch);
    m_aSource->volume(volume);
}

void AudioActionProcessor::SetVolumePercent(float percent) {
    // A fade left running would overwrite the new factor at its next frame.
    StopFadeVolumeActions();
    m_actionVolumePercent = percent;
    UpdateAudioParams();
}

void AudioActionProcessor::SetPitchPercent(float percent) {
    StopFadePitchActions();
    m_actionPitchPercent = percent;
    UpdateAudioParams();
}

// Fades

void AudioActionProcessor::FadeVolume(float endVolume, float seconds, const Curve& curve,
                                      std::function<void()> onComplete) {
    StopFadeVolumeActions();
    m_fadeVolumeAction = FadeVolumeAction(std::max(endVolume, 0.0f), seconds, curve, std::move(onComplete));
}

void AudioActionProcessor::FadePitch(float endPitch, float seconds, const Curve& curve,
                                     std::function<void()> onComplete) {
    StopFadePitchActions();
    m_fadePitchAction = FadePitchAction(endPitch, seconds, curve, std::move(onComplete));
}

// The curve is taken by value because the routine lives on over many frames, when the caller's
// reference may be gone.
Routine AudioActionProcessor::FadeVolumeAction(float end, float seconds, Curve curve,
                                               std::function<void()> onComplete) {
    // Starts from the present factor, so a fade that replaces another goes on from where that one
    // got to. With zero seconds the loop is skipped and the end value is set without a division.
    float start = m_actionVolumePercent;
    for (float elapsed = 0; elapsed < seconds;) {
        co_await EndOfFrame();
        elapsed += Clock::frameTime();
        // Falling is rising backwards, so that one curve serves both.
        m_actionVolumePercent = end > start ? start + (end - start) * curve.At(elapsed / seconds)
                                            : end + (start - end) * curve.At((seconds - elapsed) / seconds);
        UpdateAudioParams();
    }
    // The last frame can overshoot the duration, so the exact end is set here.
    m_actionVolumePercent = end;
    UpdateAudioParams();
    // Comes last because the callback may stop the sound and have its object destroyed.
    if (onComplete) onComplete();
}

Routine AudioActionProcessor::FadePitchAction(float end, float seconds, Curve curve,
                                              std::function<void()> onComplete) {
    float start = m_actionPitchPercent;
    for (float elapsed = 0; elapsed < seconds;) {
        co_await EndOfFrame();
        elapsed += Clock::frameTime();
        // Unlike the volume, a falling pitch reads the curve forwards too.
        m_actionPitchPercent = start + (end - start) * curve.At(elapsed / seconds);
        UpdateAudioParams();
    }
    m_actionPitchPercent = end;
    UpdateAudioParams();
    if (onComplete) onComplete();
}

}  // namespace VAudioBank
