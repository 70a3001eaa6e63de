/*
 * Collects the topmost objects whose layout is out of date and lays out each of their trees in
 * four passes. Changed() fills `marked`, Update() empties it through Rebuild(), and `running` lets
 * components see that a pass is what moves their rectangles. A component that stores its wishes
 * while measuring, such as LineLayout, must have been measured before MinSize() and the like are
 * asked.
 */
#include "engine/ui/Layout.h"

#include <algorithm>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/ui/LayoutValues.h"
#include "engine/ui/Rectangle.h"

namespace {

std::vector<Ref<Object>> marked;
std::vector<Ref<Object>> inWork;
// A count, not a flag, because Rebuild() may be called from inside another one: the end of the
// inner one must not report the outer one as finished.
int running = 0;

/// Calls something for each component of a kind that is on.
template <class T, class F>
void Each(const Object& object, F call) {
    for (size_t i = 0; i < object.components().size(); ++i) {
        Component* component = object.components()[i].get();
        if (!component->isOn() || !component->isAlive()) continue;
        if (T* one = dynamic_cast<T*>(component)) call(*one);
    }
}

bool HasSetter(const Object& object) {
    bool hasOne = false;
    Each<LayoutSetter>(object, [&](LayoutSetter&) { hasOne = true; });
    return hasOne;
}

template <class F>
void EachChild(const Object& object, F call) {
    for (size_t i = 0; i < object.children().size(); ++i) {
        Object* child = object.children()[i];
        if (child->isAlive() && child->active() && child->rect()) call(*child);
    }
}

// Children first, since a group adds up the wishes that its children have just measured.
void Measure(Object& object, void (LayoutValues::*measure)()) {
    EachChild(object, [&](Object& child) { Measure(child, measure); });
    Each<LayoutValues>(object, [&](LayoutValues& values) { (values.*measure)(); });
}

void Set(Object& object, void (LayoutSetter::*set)()) {
    for (bool own : {true, false})
        Each<LayoutSetter>(object, [&](LayoutSetter& setter) {
            if (setter.setsItself() == own) (setter.*set)();
        });
    EachChild(object, [&](Object& child) { Set(child, set); });
}

// Gives -1 if nobody has an opinion. With 40 at priority 0 and 25 at priority 1 the result is 25;
// if the second is negative it is passed over and 40 stays.
float Value(const Object& object, float (LayoutValues::*value)() const) {
    float best = -1;
    int priority = INT32_MIN;
    Each<LayoutValues>(object, [&](LayoutValues& values) {
        float own = (values.*value)();
        if (own < 0 || values.layoutPriority() < priority) return;
        best = values.layoutPriority() > priority ? own : std::max(best, own);
        priority = values.layoutPriority();
    });
    return best;
}

}  // namespace

void Layout::Changed(Object& object) {
    // Up to where nothing around it is laid out any more.
    Object* top = HasSetter(object) ? &object : nullptr;
    // A text in a row in a column marks the column. The first parent without a rectangle or a
    // setter ends the walk.
    for (Object* at = object.parent(); at && at->rect() && HasSetter(*at); at = at->parent()) top = at;
    if (!top) return;
    bool isKnown = std::any_of(marked.begin(), marked.end(), [&](auto& one) { return one.get() == top; });
    if (!isKnown) marked.push_back(top);
}

void Layout::Rebuild(Object& object) {
    ++running;
    Measure(object, &LayoutValues::MeasureWidth);
    Set(object, &LayoutSetter::SetWidths);
    Measure(object, &LayoutValues::MeasureHeight);
    Set(object, &LayoutSetter::SetHeights);
    --running;
}

void Layout::Update() {
    if (marked.empty()) return;
    // What gets marked during the loop goes into the other list, so the loop's iterators stay
    // good.
    std::swap(marked, inWork);
    for (auto& object : inWork)
        if (object && object->isActiveInTree()) Rebuild(*object);
    inWork.clear();
}

bool Layout::isRunning() {
    return running > 0;
}

Vector2 Layout::MinSize(const Object& object) {
    return {Value(object, &LayoutValues::minWidth), Value(object, &LayoutValues::minHeight)};
}

Vector2 Layout::PreferredSize(const Object& object) {
    return {Value(object, &LayoutValues::preferredWidth), Value(object, &LayoutValues::preferredHeight)};
}

Vector2 Layout::FlexibleSize(const Object& object) {
    return {Value(object, &LayoutValues::flexibleWidth), Value(object, &LayoutValues::flexibleHeight)};
}
