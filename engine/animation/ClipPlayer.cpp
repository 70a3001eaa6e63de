/*
 * Plays one clip at a time on its object through a pose made at the first Play. AnimationStage
 * drives Animate between OnEnable and OnDisable, and the first call after Play shows time 0 before
 * any time passes.
 */
#include "engine/animation/ClipPlayer.h"

#include <cmath>

#include "engine/animation/AnimationStage.h"
#include "engine/objects/Known.h"

static const Known<ClipPlayer> known("ClipPlayer");

ClipPlayer::ClipPlayer() = default;
ClipPlayer::~ClipPlayer() {
    AnimationStage::Remove(*this);
}

void ClipPlayer::Play() {
    Play(clip);
}

void ClipPlayer::Play(Ref<AnimationClip> other) {
    if (!other) return;
    if (!m_pose) m_pose = std::make_unique<Pose>(object());
    if (!m_playing || &m_playing->clip != other) m_playing = m_pose->Bind(*other, false);
    m_isPlaying = true;
    m_hasBegun = false;
}

void ClipPlayer::Stop() {
    m_isPlaying = false;
    if (m_pose) m_pose->GiveBack();
}

void ClipPlayer::Animate() {
    if (!isAlive() || !m_isPlaying) return;
    // This copy keeps the bound clip alive if one of its calls plays another clip on this player.
    auto playing = m_playing;
    double length = playing->clip.length();
    bool isLooping = playing->clip.isLooping() && length > 0;
    if (m_hasBegun) {
        double before = m_time;
        m_time += static_cast<double>(AnimationStage::FrameTime(isRealTime));
        AnimationStage::Call(playing, before, m_time);
    } else {
        m_hasBegun = true;
        m_time = 0;
        AnimationStage::CallAt(playing, 0);
    }
    m_pose->Show(playing.get(), static_cast<float>(isLooping ? std::fmod(m_time, length) : m_time));
    if (isLooping || m_time + AnimationStage::hair < length) return;
    m_isPlaying = false;
    m_pose->LetGo();
}

void ClipPlayer::OnAuthored() {
    if (clip) Pose(object()).Bind(*clip, true);
}

void ClipPlayer::OnEnable() {
    AnimationStage::Add(*this);
    if (playsAtStart) Play();
}

void ClipPlayer::OnDisable() {
    AnimationStage::Remove(*this);
    // Disabling only the component leaves m_isPlaying set, so the clip goes on once enabled again,
    // unless playsAtStart begins it anew.
    if (isAlive() && !object().isActiveInTree()) Stop();
}
