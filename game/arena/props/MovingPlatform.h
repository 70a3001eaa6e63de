#pragma once

#include "engine/objects/Component.h"
#include "game/core/Order.h"

class Body;

/// Carries cars to and fro between two points.
class MovingPlatform : public Component {
public:
    static constexpr int order = Order::platforms;

    void OnCreate() override;
    void OnFixedStep() override;

    static void Describe(auto& platform) {
        platform("_point1", &MovingPlatform::_point1);
        platform("_point2", &MovingPlatform::_point2);
        platform("_moveTime", &MovingPlatform::_moveTime);
        platform("_waitPointTime", &MovingPlatform::_waitPointTime);
        platform("_waitPointTimeCurrent", &MovingPlatform::_waitPointTimeCurrent);
        platform("m_oneTime", &MovingPlatform::m_oneTime);
        platform("_platform", &MovingPlatform::_platform);
    }

private:
    Ref<Object> _point1;
    Ref<Object> _point2;
    float _moveTime = 4;              // seconds for one way
    float _waitPointTime = 2;         // at each end
    float _waitPointTimeCurrent = 1;  // still to run
    bool m_oneTime = false;           // moves out once and stays there
    float _moveTimeCurrent = 0;
    bool _moveBack = false;
    Ref<Body> _platform;
};
