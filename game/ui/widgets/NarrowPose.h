#pragma once

#include "engine/animation/ClipPlayer.h"

/// Holds a looping clip while its rectangle is narrow: how a screen makes room on a tablet.
class NarrowPose : public ClipPlayer {
public:
    void OnEnable() override;
    void OnRectChanged() override;

    static void Describe(auto& pose) {
        ClipPlayer::Describe(pose);
        pose("m_below", &NarrowPose::m_below);
    }

private:
    float m_below = 1150;  // width
};
