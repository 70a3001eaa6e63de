/*
 * Coroutines that take an object off the screen within 0.15 seconds of real time. The object can
 * be destroyed during any wait, so the references are tested again after each one.
 */
#include "game/ui/animation/FadeOut.h"

#include "engine/time/Waiting.h"
#include "engine/ui/CanvasGroup.h"
#include "game/ui/widgets/ShowHideController.h"

Task<> FadeOut(Ref<Object> object, float scale) {
    constexpr float seconds = 0.15f;
    if (!object) co_return;
    if (auto* panel = object->Get<ShowHideController>()) {
        panel->Hide();
        // A fixed wait, whatever the length of the panel's own closing.
        co_await RealSeconds(seconds);
        if (object) object->active(false);
        co_return;
    }
    Ref<CanvasGroup> group = object->Get<CanvasGroup>();
    if (!group) group = &object->Add<CanvasGroup>();
    const float alpha = group->alpha();
    const Vector2 size = object->localScale();
    const bool takesInput = group->takesInput();
    group->takesInput(false);
    const double start = Clock::realTime();
    for (float share = 0; share < 1; share = static_cast<float>(Clock::realTime() - start) / seconds) {
        group->alpha(alpha * (1 - share));
        // The square makes the shrinking lag behind the fading: with a scale of 0.5, half the time
        // gives half the alpha but still 0.875 of the size.
        object->localScale(size * Lerp(1.0f, scale, share * share));
        co_await NextFrame();
        if (!group) co_return;
    }
    object->active(false);
    // Put back for the next showing, since the object is only switched off.
    group->alpha(alpha);
    group->takesInput(takesInput);
    object->localScale(size);
}

Task<> FadeAway(Ref<Object> object) {
    co_await FadeOut(object);
    if (object) Destroy(object);
}
