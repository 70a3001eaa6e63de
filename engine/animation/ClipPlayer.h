#pragma once

#include <memory>

#include "engine/animation/Animated.h"
#include "engine/animation/AnimationClip.h"
#include "engine/objects/Component.h"

class Pose;
struct BoundClip;

/// Plays single clips on its object, without a machine.
class ClipPlayer : public Component, public Animated {
public:
    ClipPlayer();
    ~ClipPlayer() override;

    /// What `Play()` plays.
    Ref<AnimationClip> clip;
    bool playsAtStart = false;
    bool isRealTime = false;

    /// From the beginning.
    void Play();
    void Play(Ref<AnimationClip> other);
    /// Gives the fields back the values they had before. A clip that ends by itself leaves them as they are.
    void Stop();
    bool isPlaying() const { return m_isPlaying; }

    void OnAuthored() override;
    void OnEnable() override;
    void OnDisable() override;
    void Animate() override;

    static void Describe(auto& player) {
        player("clip", &ClipPlayer::clip);
        player("playsAtStart", &ClipPlayer::playsAtStart);
        player("isRealTime", &ClipPlayer::isRealTime);
        player("Play", static_cast<void (ClipPlayer::*)()>(&ClipPlayer::Play));
        player("Stop", &ClipPlayer::Stop);
    }

private:
    std::unique_ptr<Pose> m_pose;
    std::shared_ptr<const BoundClip> m_playing;
    double m_time = 0;
    bool m_isPlaying = false;
    bool m_hasBegun = false;
};
