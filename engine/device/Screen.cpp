/*
 * Keeps the picture's size, its margins in the window and the area free of notches, and raises
 * `changed` when size or safe area differ from before. `FitInto` derives size and margins from a
 * window, holding the picture's shape between 4:3 and 2.4:1.
 */
#include "engine/device/Screen.h"

#include <algorithm>
#include <cmath>

namespace {

struct State {
    Vector2 size = {1280, 720};
    Vector2 margin;
    float dotsPerInch = 0;
    Box safeArea;  // empty: all of it
} state;

}  // namespace

Event<> Screen::changed;

Vector2 Screen::size() {
    return state.size;
}

void Screen::size(Vector2 value) {
    if (state.size == value) return;
    state.size = value;
    // The old area was measured for the old size. Set the size first, then the safe area, or the
    // latter is lost.
    state.safeArea = {};
    changed();
}

void Screen::FitInto(Vector2 window) {
    constexpr float narrowest = 4.0f / 3, widest = 2.4f;
    // A window of 2000 x 720 is wider than 720 * 2.4 = 1728, so 136 go on each side. The margin is
    // stored first, so that listeners to `changed` already read the new one.
    state.margin = {std::floor(std::max(window.x - window.y * widest, 0.0f) / 2),
                    std::floor(std::max(window.y - window.x / narrowest, 0.0f) / 2)};
    size(window - state.margin * 2);
}

Vector2 Screen::margin() {
    return state.margin;
}

float Screen::dotsPerInch() {
    return state.dotsPerInch;
}

void Screen::dotsPerInch(float value) {
    state.dotsPerInch = value;
}

Box Screen::safeArea() {
    return state.safeArea.isEmpty() ? Box{{0, 0}, state.size} : state.safeArea;
}

void Screen::safeArea(const Box& value) {
    if (state.safeArea == value) return;
    state.safeArea = value;
    changed();
}

void Screen::ActAsIfNotched() {
    // The offsets are meant for a height of 720; at 1440 they double to 176 and 84.
    safeArea({Vector2{88, 42} * (size().y / 720), size()});
}
