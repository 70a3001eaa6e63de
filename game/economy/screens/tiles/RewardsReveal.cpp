/*
 * Makes the children of its object grow in one after the other. `Reveal` starts a `BringIn` for
 * every child at once, each delayed by `m_apart` more than the one before.
 */
#include "game/economy/screens/tiles/RewardsReveal.h"

#include "engine/animation/Curve.h"
#include "engine/objects/Known.h"
#include "game/core/audio/AudioController.h"
#include "game/economy/screens/tiles/RewardVisual.h"

static const Known<RewardsReveal> known("RewardsReveal");

void RewardsReveal::Reveal() {
    float delay = 0;
    for (Object* reward : object().children()) {
        BringIn(reward, delay);
        delay += m_apart;
    }
}

Routine RewardsReveal::BringIn(Ref<Object> reward, float delay) {
    constexpr float seconds = 0.2f;
    static const Curve growth(Curve::Shape::Overshoot);
    if (!reward) co_return;
    // The size is kept and the child hidden before the wait, so none is seen ahead of its turn.
    // After each wait the child may be gone and is tested again.
    const Vector2 size = reward->localScale();
    reward->localScale({0, 0});
    co_await Seconds(delay);
    AudioController::Play(AudioIds::ItemAppear);
    if (auto* tile = reward ? reward->Get<RewardVisual>() : nullptr) tile->CountFrom(0);
    for (float time = 0; reward && time < seconds; time += Clock::frameTime()) {
        float share = growth.At(time / seconds);
        // With `m_flips` only the width grows.
        reward->localScale(size * Vector2(share, m_flips ? 1 : share));
        co_await NextFrame();
    }
    // The loop stops short of the curve's end, so the exact size is set here.
    if (reward) reward->localScale(size);
}
