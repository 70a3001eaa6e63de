/*
 * Turns positions of fingers and mouse into events for the objects under them. A press settles its
 * handlers when it goes down; later moves hover, slide or drag, and lifting ends the press, with a
 * click if it is still due. The list of fingers and the ring of recent presses are shared by all
 * these calls. Handlers run in the middle of them and may press, lift or cancel in turn, so
 * pointers are copied before delivery and fingers are looked up again by number afterwards.
 */
#include "engine/ui/Pointers.h"

#include <algorithm>
#include <array>
#include <vector>

#include "engine/base/Log.h"
#include "engine/device/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawingOrder.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace {

// Stays in the list while the finger is down; the mouse keeps its entry after lifting because it
// goes on hovering, so `isDown` tells whether there is a press.
struct Finger {
    Pointer pointer;
    size_t press = 0;  // its place in the ring
    bool isDown = false;
    // Who hears of this press
    Ref<Object> release;
    // Emptied when the press slides elsewhere, so that it can't end in a click.
    Ref<Object> click;
    Ref<Object> drag;
    // `pointer.isDragging` says that this finger has moved far enough, `drags` that it owns the
    // dragged object. Two fingers on one list may both have the first, but just one has the
    // second.
    bool drags = false;                // and no other finger does
    std::vector<Ref<Object>> entered;  // from the innermost outwards
};

/// Between two taps of a finger that taps on and on, in seconds.
constexpr double longestGap = 2;

struct Press {
    // Minus infinity marks an empty entry: it is older than any gap allows, so `TapsSince` passes
    // over it.
    double from = -INFINITY;
    double until = -INFINITY;
    Vector2 place;
};

// Adding or erasing moves the entries, so a `Finger*` must not be kept across an event.
std::vector<Finger> fingers;
std::array<Press, 64> presses;  // the latest, in a ring
// Counts on without end; the remainder by the ring's size gives the place.
size_t nextPress = 0;
DrawingOrder order;
Vector2 lastPosition;
bool allowsSeveral = true;

Finger* Find(int number) {
    for (Finger& finger : fingers)
        if (finger.pointer.finger == number) return &finger;
    return nullptr;
}

/// None when it isn't down, or no longer: whoever handles an event may end the press.
Finger* FindDown(int number) {
    Finger* finger = Find(number);
    return finger && finger->isDown ? finger : nullptr;
}

// Components that are switched off or dying don't count, so the search upwards goes on past them.
template <class H>
bool Handles(const Object& object) {
    for (auto& component : object.components())
        if (component->isOn() && component->isAlive() && dynamic_cast<H*>(component.get())) return true;
    return false;
}

/// The nearest object upwards that handles an event.
template <class H>
Object* HandlerFrom(Object* object) {
    while (object && !Handles<H>(*object)) object = object->parent();
    return object;
}

// An exception from a handler is logged and ends here, so that the caller still finishes its
// bookkeeping and its other events. Components further on in the same object miss this event.
template <class H>
void Deliver(Object* object, const Pointer& pointer, void (H::*event)(const Pointer&)) {
    if (!object) return;
    try {
        Send(*object, pointer, event);
    } catch (const std::exception& problem) {
        Log::Error("{0} can't handle a pointer: {1}", object->path(), problem.what());
    }
}

Graphic* GraphicSeenBy(const Camera* camera, Vector2 position) {
    auto drawables = order.Now();
    // Backwards, because what is drawn last lies on top.
    for (size_t i = drawables.size(); i-- > 0;) {
        if (!drawables[i]->drawsAllBelow() || !drawables[i]->isAlive() || !drawables[i]->IsSeenBy(camera))
            continue;
        auto* canvas = dynamic_cast<Canvas*>(drawables[i]);
        if (Graphic* hit = canvas ? canvas->GraphicAt(position) : nullptr) return hit;
    }
    return nullptr;
}

/// Tells those that the pointer has left and those that it has reached.
void Hover(int number, Object* under) {
    Finger* finger = Find(number);
    // A finger that moves within one object asks for no memory.
    Object* first = HandlerFrom<PointerHover>(under);
    // Comparing the innermost handler is enough, as the others follow from it through the parents.
    if (finger->entered.empty() ? !first : finger->entered.front().get() == first) return;
    std::vector<Ref<Object>> now;
    for (Object* at = first; at; at = HandlerFrom<PointerHover>(at->parent())) now.push_back(at);
    // Stored before anyone is told, so that a handler that causes another move compares with the
    // new state.
    std::vector<Ref<Object>> before = std::exchange(finger->entered, now);
    Pointer pointer = finger->pointer;
    auto isIn = [](auto& list, const Ref<Object>& object) {
        return std::any_of(list.begin(), list.end(), [&](auto& one) { return one.SameAs(object); });
    };
    // Only the difference is told, leaving before entering. From one tile to its neighbour in the
    // same panel, the first tile is left, the second entered, and the panel hears nothing.
    for (auto& object : before)
        if (!isIn(now, object)) Deliver(object, pointer, &PointerHover::OnPointerLeave);
    for (auto& object : now)
        if (!isIn(before, object)) Deliver(object, pointer, &PointerHover::OnPointerEnter);
}

// Grows with the screen: 10 pixels at a height of 720, 15 at 1080.
float LeastDrag() {
    return 10 * Screen::size().y / 720;
}

/// The object on which a finger is lifted. What is pressed may shrink away from under a still finger, unless
/// something else came up there.
Object* UnderLifted(const Pointer& pointer) {
    Object* under = Pointers::At(pointer.position);
    // Without a target, or once the finger has moved as far as a drag needs, what lies there now
    // counts.
    if (!pointer.target || Distance(pointer.position, pointer.start) >= LeastDrag()) return under;
    bool isOnSameCanvas = !under || under->GetAbove<Canvas>() == pointer.target->GetAbove<Canvas>();
    return isOnSameCanvas ? pointer.target.get() : under;
}

bool IsDragged(const Ref<Object>& object) {
    return std::any_of(fingers.begin(), fingers.end(),
                       [&](Finger& finger) { return finger.drags && finger.drag.SameAs(object); });
}

// A press that hit no handler may slide too; one that is held by an object without `PointerSlide`
// stays there.
bool MaySlide(const Finger& finger) {
    return finger.isDown && !finger.pointer.isDragging &&
           (!finger.release || Handles<PointerSlide>(*finger.release));
}

/// A press goes on there as one of the object under the finger, if both allow it.
void Slide(int number, Object* under) {
    Finger* finger = Find(number);
    if (!finger || !MaySlide(*finger)) return;
    Ref<Object> reached = HandlerFrom<PointerSlide>(under), left = finger->release;
    if (!reached || reached.SameAs(left)) return;
    // Changed before the events, so that if the old object's handler ends the press, the new one
    // hears `OnPointerUp`.
    finger->release = reached;
    finger->click = nullptr;
    Pointer pointer = finger->pointer;
    Deliver(left, pointer, &PointerUp::OnPointerUp);
    if (FindDown(number)) Deliver(reached, pointer, &PointerSlide::OnPointerSlide);
}

/// Ends a press. Fingers vanish with it, the mouse stays.
void End(int number, Object* under) {
    Finger* finger = Find(number);
    // The events below use this copy, since handlers may change the list. Clearing `isDown` first
    // keeps a nested call from ending the same press twice.
    Finger ended = *finger;
    finger->isDown = finger->drags = false;
    // Whoever has held still for so long has paused, too.
    Press& press = presses[ended.press];
    // Pressed at 10 s and lifted at 10.3, a tap lasts until 10.3; lifted at 13, it still counts as
    // over at 10. The emptied entry of a drag stays empty, as its start is infinitely long ago.
    if (Clock::realTime() - press.from < longestGap) press.until = Clock::realTime();
    Deliver(ended.release, ended.pointer, &PointerUp::OnPointerUp);
    if (ended.drags) Deliver(ended.drag, ended.pointer, &PointerDrag::OnEndDrag);
    // Compares handlers, not hits: down on a button's label and up on its picture is still a click
    // on the button.
    if (!ended.pointer.isDragging && ended.click && HandlerFrom<PointerClick>(under) == ended.click)
        Deliver(ended.click, ended.pointer, &PointerClick::OnPointerClick);
    if (number == Pointers::mouse || !Find(number)) return;
    Hover(number, nullptr);
    // A handler of the leave event may have pressed again with this number; that press is kept.
    std::erase_if(fingers, [&](Finger& one) { return one.pointer.finger == number && !one.isDown; });
}

}  // namespace

// Asks first for what is seen without a camera, then the cameras from last to first. Those that
// draw into a target are left out, as their picture isn't on the screen itself.
Object* Pointers::At(Vector2 position) {
    Graphic* hit = GraphicSeenBy(nullptr, position);
    auto& cameras = Camera::all();
    for (size_t i = cameras.size(); !hit && i-- > 0;)
        if (!cameras[i]->target()) hit = GraphicSeenBy(cameras[i], position);
    return hit ? &hit->object() : nullptr;
}

void Pointers::Down(int number, Vector2 position) {
    lastPosition = position;
    // After 64 presses the oldest is overwritten.
    const size_t press = nextPress++ % presses.size();
    // Noted before anything can refuse the press, so taps that hit nothing or come from an ignored
    // second finger count for `TapsSince` as well.
    presses[press] = {Clock::realTime(), Clock::realTime(), position};
    if (FindDown(number)) End(number, nullptr);  // nobody told that it was lifted
    if (!allowsSeveral && isDown()) return;
    if (!Find(number)) fingers.push_back({.pointer = {.finger = number}});
    // A press outside is still kept as down, but without a target or handlers.
    bool isInPicture = Box{{0, 0}, Screen::size()}.Contains(position);
    Object* under = isInPicture ? At(position) : nullptr;
    Finger* finger = Find(number);
    finger->isDown = true;
    finger->press = press;
    finger->pointer = {.finger = number, .position = position, .start = position, .target = under};
    // Each kind of event finds its own handler upwards, so a button inside a list can get the
    // click and the list the drag.
    finger->release = HandlerFrom<PointerUp>(under);
    finger->click = HandlerFrom<PointerClick>(under);
    finger->drag = HandlerFrom<PointerDrag>(under);
    Pointer pointer = finger->pointer;
    Ref<Object> drag = finger->drag;
    Hover(number, under);
    // A second finger on something that is already being dragged doesn't announce itself. The
    // press is checked before each event, because the one before may have ended it.
    if (FindDown(number) && !IsDragged(drag)) Deliver(drag, pointer, &PointerDrag::OnInitializePotentialDrag);
    if (FindDown(number))
        Deliver(HandlerFrom<PointerDown>(pointer.target), pointer, &PointerDown::OnPointerDown);
}

void Pointers::Move(int number, Vector2 position) {
    lastPosition = position;
    // The mouse hovers without a press; a finger is known only from its `Down`.
    if (number == mouse && !Find(number)) fingers.push_back({.pointer = {.finger = number}});
    Finger* finger = Find(number);
    if (!finger || finger->pointer.position == position) return;
    finger->pointer.change = position - finger->pointer.position;
    finger->pointer.position = position;
    Object* under = At(position);
    Hover(number, under);
    Slide(number, under);
    // Hovering and sliding have run handlers, so the old pointer may no longer hold.
    finger = FindDown(number);
    if (!finger || !finger->drag) return;

    // The distance matters only for the start; once dragging, the smallest move counts.
    if (!finger->pointer.isDragging && Distance(position, finger->pointer.start) < LeastDrag()) return;
    bool wasDragging = std::exchange(finger->pointer.isDragging, true);
    // Emptied, so it is no tap any more.
    if (!wasDragging) presses[finger->press] = {};
    Pointer pointer = finger->pointer;
    // What was pressed inside it is let go.
    if (!wasDragging && !finger->release.SameAs(finger->drag))
        Deliver(std::exchange(finger->release, nullptr), pointer, &PointerUp::OnPointerUp);
    finger = FindDown(number);
    if (!finger) return;
    // What was switched off has forgotten its drag and begins anew.
    bool isOn = finger->drag && Handles<PointerDrag>(*finger->drag);
    finger->drags = finger->drags && isOn;
    if (!finger->drags) {
        // While another finger drags the object this one waits, and begins with its first move
        // after that one has let go.
        if (!isOn || IsDragged(finger->drag)) return;
        finger->drags = true;
        Deliver(finger->drag, pointer, &PointerDrag::OnBeginDrag);
        finger = FindDown(number);
        if (!finger) return;
    }
    Deliver(finger->drag, pointer, &PointerDrag::OnDrag);
}

void Pointers::Up(int number, Vector2 position) {
    if (!FindDown(number)) return;
    // Brings hover, slide and drag to the last place before the press ends there. Handlers may
    // have ended it meanwhile, hence the second look.
    Move(number, position);
    if (Finger* finger = FindDown(number)) End(number, UnderLifted(finger->pointer));
}

void Pointers::CancelAll() {
    // Numbers are collected first, because `End` erases from the list that is walked here.
    std::vector<int> down;
    for (Finger& finger : fingers)
        if (finger.isDown) down.push_back(finger.pointer.finger);
    for (int number : down)
        if (FindDown(number)) End(number, nullptr);
    // Comes last, since `End` still writes into the ring.
    presses.fill({});
}

void Pointers::Wheel(Vector2 position, Vector2 turns) {
    lastPosition = position;
    Object* under = At(position);
    Pointer pointer = {
        .finger = mouse, .position = position, .start = position, .wheel = turns, .target = under};
    Object* turned = HandlerFrom<PointerWheel>(under);
    // The wheel doesn't work against a finger that is dragging the same object.
    if (!IsDragged(turned)) Deliver(turned, pointer, &PointerWheel::OnScroll);
}

void Pointers::SlideOnto(Object& object) {
    // By index, with the size read anew each time, because `Slide` runs handlers that may change
    // the list.
    for (size_t i = 0; i < fingers.size(); ++i) {
        Finger& finger = fingers[i];
        Object* under = MaySlide(finger) ? At(finger.pointer.position) : nullptr;
        if (HandlerFrom<PointerSlide>(under) != &object) continue;
        // It was switched off, and begins anew.
        if (finger.release.get() == &object) finger.release = nullptr;
        Slide(finger.pointer.finger, under);
    }
}

bool Pointers::multiTouch() {
    return allowsSeveral;
}

void Pointers::multiTouch(bool value) {
    allowsSeveral = value;
}

double Pointers::TapsSince(Vector2 near) {
    // About 103 pixels on a screen 720 high.
    const float reach = Screen::size().y / 7;
    double first = Clock::realTime();
    // Goes back from the latest press and moves `first` to the start of each that joins on. At 10
    // s, taps at 8.5 to 8.6 and 7 to 7.2 give 8.5, then 7. Presses elsewhere are skipped and don't
    // break the chain.
    for (size_t back = 1; back <= presses.size(); ++back) {
        // With fewer presses than places the subtraction wraps round, which still gives the right
        // place because 64 is a power of two: 0 - 1 becomes 63.
        const Press& press = presses[(nextPress - back) % presses.size()];
        if (press.until > first - longestGap && Distance(press.place, near) < reach) first = press.from;
    }
    return first;
}

Vector2 Pointers::position() {
    return lastPosition;
}

bool Pointers::isDown() {
    // An entry alone doesn't mean a press, as the mouse's stays.
    return std::any_of(fingers.begin(), fingers.end(), [](Finger& finger) { return finger.isDown; });
}
