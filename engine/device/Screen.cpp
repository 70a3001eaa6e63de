#include "engine/device/Screen.h"

namespace {

struct State {
    Vector2 size = {1280, 720};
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
    state.safeArea = {};
    changed();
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
    safeArea({Vector2{88, 42} * (size().y / 720), size()});
}
