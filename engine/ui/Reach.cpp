/*
 * Finds where to touch an object and whether a touch there would reach it, without pressing
 * anything. The place is the middle of its rectangle; the hit comes from `Pointers::At`, as for a
 * real press. The first check that fails gives the problem.
 */
#include "engine/ui/Reach.h"

#include "engine/device/Screen.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UnhurriedButton.h"

namespace {

/// The nearest object upwards that acts on a touch.
const Object* Taker(const Object* object) {
    // Hover, slide, wheel and mere release don't count as taking a touch.
    for (; object; object = object->parent())
        for (auto& component : object->components()) {
            Component* one = component.get();
            if (one->isOn() && (dynamic_cast<PointerClick*>(one) || dynamic_cast<PointerDown*>(one) ||
                                dynamic_cast<PointerDrag*>(one)))
                return object;
        }
    return nullptr;
}

}  // namespace

Reach Reach::For(std::string_view path) {
    Object* object = FindObject(path);
    return object ? For(*object) : Reach{{}, "\"" + std::string(path) + "\" is not there"};
}

Reach Reach::For(Object& object) {
    Canvas* canvas = object.GetAbove<Canvas>();
    if (!canvas || !object.rect()) return {{}, object.path() + " is no part of a screen"};
    Vector2 corners[4];
    object.rect()->Corners(corners);
    // Opposite corners, so the middle is right for a turned rectangle too.
    Vector2 place = canvas->ToScreen((corners[0] + corners[2]) / 2);
    if (!Box{{}, Screen::size()}.Contains(place)) return {place, object.path() + " lies outside the screen"};
    Object* hit = Pointers::At(place);
    if (!hit) return {place, object.path() + " takes no touch"};
    const Object* taker = Taker(hit);
    // Another object may be hit if the same handler takes both touches, such as a picture beside a
    // label in one button. Two objects without any handler don't count as alike.
    if (hit != &object && !hit->IsBelow(object) && (!taker || taker != Taker(&object)))
        return {place, object.path() + " is covered by " + hit->path()};
    auto* unhurried = taker ? taker->Get<UnhurriedButton>() : nullptr;
    if (unhurried && !unhurried->Answers(place)) return {place, object.path() + " doesn't answer yet"};
    return {place};
}
