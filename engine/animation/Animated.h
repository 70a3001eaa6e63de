#pragma once

/// Whatever plays clips and moves on once a frame, in the animation stage.
class Animated {
public:
    virtual ~Animated() = default;
    virtual void Animate() = 0;
};
