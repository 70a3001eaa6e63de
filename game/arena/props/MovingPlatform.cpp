/*
 * A clock that runs up to `_moveTime` and back to 0 sets how far the platform is between its two
 * points, and waits at either end hold that clock still. With `m_oneTime` the clock isn't turned
 * back, so the platform stays at the second point.
 */
#include "game/arena/props/MovingPlatform.h"

#include <cmath>

#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "game/arena/props/PlatformEdge.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"

static const Known<MovingPlatform> known("MovingPlatform");
static const Known<PlatformEdge> knownEdge("PlatformEdge");

void MovingPlatform::OnCreate() {
    if (_point1) object().position(_point1->position());
}

void MovingPlatform::OnFixedStep() {
    auto* clock = GameComponentsLocator::Get<TimeController>();
    if (_moveTime <= 0 || !_point1 || !_point2 || !_platform || !clock) return;
    float dt = clock->DeltaTime();
    if (_waitPointTimeCurrent > 0)
        _waitPointTimeCurrent -= dt;
    else if (!_moveBack)
        _moveTimeCurrent += dt;
    else if (!m_oneTime)
        _moveTimeCurrent -= dt;

    // Only overshooting an end turns the platform: with 4 seconds for a way, 4.02 is cut to 4 and
    // the wait begins. Resting exactly on 4 doesn't start another wait.
    if (_moveTimeCurrent < 0 || _moveTimeCurrent > _moveTime) {
        _moveBack = _moveTimeCurrent > 0;
        _moveTimeCurrent = _moveBack ? _moveTime : 0;
        _waitPointTimeCurrent = _waitPointTime;
    }
    // The cosine makes it start and stop gently: after 1 of 4 seconds it has gone about 0.15 of
    // the way, after 2 seconds half.
    float way = 0.5f - 0.5f * std::cos(pi * _moveTimeCurrent / _moveTime);
    _platform->MoveTo(Lerp(_point1->position().flat(), _point2->position().flat(), way));
}
