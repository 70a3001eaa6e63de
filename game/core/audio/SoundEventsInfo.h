#pragma once

#include <functional>
#include <memory>
#include <string>
#include <type_traits>

#include "engine/animation/Curve.h"
#include "engine/objects/Object.h"

namespace VAudioBank {

struct AudioTokenData;

/// Keeps a sound playing until it is released through `AudioController::Stop`.
using AudioToken = std::shared_ptr<const AudioTokenData>;

namespace SoundUtils {
/// How sounds and slots are numbered.
template <class E>
constexpr int GetEnumValue(E value) {
    static_assert(std::is_same_v<std::underlying_type_t<E>, int>);
    return static_cast<int>(value);
}
}  // namespace SoundUtils

/// The number of a sound or a slot, as such or as a value of any enumeration.
struct SoundNumber {
    constexpr SoundNumber(int value) : value(value) {}
    template <class E>
        requires std::is_enum_v<E>
    constexpr SoundNumber(E value) : value(SoundUtils::GetEnumValue(value)) {}
    constexpr operator int() const { return value; }

    int value;
};

}  // namespace VAudioBank

/// What the audio controller can be asked for, as records. Percents are factors: 1 changes nothing.
namespace SoundEventsInfo {

using VAudioBank::AudioToken;
using VAudioBank::SoundNumber;

enum class PlayType { NORMAL = 0, LOOP = 1 };

struct PlaySound {
    SoundNumber audioID;
    SoundNumber audioSourceItemID = -1;  // no slot
    float volumePercent = -1;            // -1 stands for 1
    float pitchPercent = -1;
    PlayType playType = PlayType::NORMAL;
    Ref<Object> parent;
};

struct PlaySoundWithToken : PlaySound {
    std::string tokenInfo;  // who holds it, for the log
};

struct StopSound {
    SoundNumber audioSourceItemId = -1;
    AudioToken token;
};

struct UpdateVolumePercent {
    SoundNumber audioSourceItemID;
    float volumePercent;
};

struct UpdatePitchPercent {
    SoundNumber audioSourceItemID;
    float pitchPercent;
};

struct UpdateAudioMixerParameter {
    float value;
    std::string audioMixerParameterName;
};

struct FadeVolume {
    SoundNumber audioSourceItemID;
    float endVolumePercent;
    float duration;  // seconds
    Curve curve;
    bool stopInEnd = false;
    std::function<void()> onComplete;
};

struct FadePitch {
    SoundNumber audioSourceItemID;
    float endPitchPercent;
    float duration;
    Curve curve;
    bool stopInEnd = false;
    std::function<void()> onComplete;
};

struct ChangePauseState {
    SoundNumber audioSourceItemID;
    bool isPaused;
};

}  // namespace SoundEventsInfo
