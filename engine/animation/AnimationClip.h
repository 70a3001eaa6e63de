#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Asset.h"
#include "engine/objects/Json.h"

/// Fields that change over time and methods that are called at set moments, all seen from the object that
/// plays the clip. content/clips/popup/open.json loads as `Load<AnimationClip>("popup/open")`:
///
///     { "length": 0.25, "loop": false, "calls": [[0.25, "OnShown"], [0.1, "Sounds.Play", "ConfirmTap"]],
///       "tracks": { "Panel.scale": [[0, 0.6], [0.25, 1, "overshoot"]], "#CanvasGroup.alpha": [[0, 0], [0.1,
///       1]] } }
///
/// Tracks are written like curves (Curve.h); numbers, vectors and colours move, everything else jumps at its
/// key. Without a length the clip ends with its last key or call.
class AnimationClip : public Asset {
public:
    struct Track {
        std::string target;  // "path#Class.field"
        std::shared_ptr<const Json> keys;
    };
    struct Call {
        double time;
        std::shared_ptr<const Json> call;  // as content writes bound calls
    };

    double length() const { return m_length; }
    bool isLooping() const { return m_isLooping; }
    const std::vector<Track>& tracks() const { return m_tracks; }
    /// In the order of their times.
    const std::vector<Call>& calls() const { return m_calls; }

private:
    friend class AnimationReader;

    double m_length = 0;
    bool m_isLooping = false;
    std::vector<Track> m_tracks;
    std::vector<Call> m_calls;
};
