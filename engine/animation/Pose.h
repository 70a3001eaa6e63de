#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/Curve.h"
#include "engine/objects/BoundCall.h"

/// A clip whose tracks and calls have found their targets.
struct BoundClip {
    struct Track {
        size_t field = 0;           // among those of the pose
        std::vector<Curve> curves;  // one for each part of a value that moves
        std::vector<float> times;   // of values that jump
        std::vector<std::shared_ptr<void>> values;
    };
    struct Call {
        double time;
        BoundCalls::Call call;
    };

    const AnimationClip& clip;
    std::vector<Track> tracks;
    std::vector<Call> calls;
};

/// The fields that clips drive below one object, with the values they had before.
class Pose {
public:
    explicit Pose(Object& root) : m_root(root) {}

    /// Looks up what the clip names. What it doesn't find is an exception, or, when it is not strict, an
    /// error line.
    std::shared_ptr<const BoundClip> Bind(const AnimationClip& clip, bool isStrict);

    /// Sets all fields of a clip as they are at a time, and lets go of those that it doesn't drive. A weight
    /// below 1 shows a mixture with the pose in which the blend started.
    void Show(const BoundClip* clip, float time, float weight = 1);
    void StartBlend();
    /// Returns all fields to their values from before.
    void GiveBack();
    /// Leaves all fields as they are.
    void LetGo();

private:
    using Parts = std::array<float, 4>;

    struct Driven {
        Ref<Living> target;
        void* object = nullptr;
        const Field* field = nullptr;
        size_t parts = 0;          // 0 for values that jump
        bool isAngle = false;      // turns the shorter way round
        bool isOwnSwitch = false;  // what turned the whole pose off must stay off
        bool isHeld = false;
        unsigned shownBy = 0;
        Parts before = {};
        Parts from = {};
        Parts now = {};
        std::shared_ptr<void> valueBefore;
        const void* shownValue = nullptr;
    };

    void BindTrack(const AnimationClip::Track& track, BoundClip& bound, Reader& reader);
    size_t IndexOf(const BoundCalls::Call& found);
    void Take(Driven& driven);
    void Move(Driven& driven, const Parts& aim, float weight);
    void Jump(Driven& driven, const void* value);
    void Return(Driven& driven, float weight);

    Object& m_root;
    std::vector<Driven> m_driven;
    unsigned m_showing = 0;  // number of the last showing
};
