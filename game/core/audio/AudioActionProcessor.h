#pragma once

#include <functional>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/objects/Component.h"
#include "engine/time/Routine.h"

class AudioSource;

namespace VAudioBank {

struct AudioItem;

/// Sits on every sound that plays: works out its volume and pitch and fades them.
class AudioActionProcessor : public Component {
public:
    /// The sound keeps its own pitch, whatever others draw from the same settings.
    void Init(const AudioItem& item, float ownPitch);
    bool hasEnded() const;
    /// Whether it is one of these variants, and began a moment ago.
    bool hasJustBegun(const std::vector<AudioItem>& variants) const;

    /// Factors of the bank's values. Setting one ends its fade.
    void SetVolumePercent(float percent);
    void SetPitchPercent(float percent);

    /// A fade that is replaced or stopped never completes.
    void FadeVolume(float endVolume, float seconds, const Curve& curve, std::function<void()> onComplete);
    void FadePitch(float endPitch, float seconds, const Curve& curve, std::function<void()> onComplete);
    void StopFadeVolumeActions() { m_fadeVolumeAction.Stop(); }
    void StopFadePitchActions() { m_fadePitchAction.Stop(); }
    void StopAllActions() { Routine::StopAll(*this); }

    void UpdateAudioParams();

    void OnCreate() override;
    void OnFrame() override;

private:
    Routine FadeVolumeAction(float end, float seconds, Curve curve, std::function<void()> onComplete);
    Routine FadePitchAction(float end, float seconds, Curve curve, std::function<void()> onComplete);

    Ref<AudioSource> m_aSource;
    const AudioItem* m_audioItem = nullptr;  // the bank's, which stays
    float m_ownPitch = 1;
    float m_actionPitchPercent = 1;
    float m_actionVolumePercent = 1;
    float m_totalTimeFromStart = 0;
    Routine m_fadeVolumeAction;
    Routine m_fadePitchAction;
};

}  // namespace VAudioBank
