/*
 * Keeps a button from answering until it has been within reach for a while. OnFrame restarts the
 * wait as long as the button is covered, and Answers checks the time and, if asked to outlast
 * taps, the finger's taps as well. Takes notes a refusal, which makes the button look switched off
 * until OnFrame finds that the refused finger would be answered or that the button is covered.
 */
#include "engine/ui/UnhurriedButton.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ClipRect.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Rectangle.h"

static const Known<UnhurriedButton> known("UnhurriedButton");

/// On the screen, in pixels.
static Box PlaceOf(const Object& object, const Canvas& canvas) {
    Vector2 corners[4];
    object.rect()->Corners(corners);
    // The corners may be turned, so the box is grown around all four.
    Box place;
    for (Vector2 corner : corners) place.Add(canvas.ToScreen(corner));
    return place;
}

bool UnhurriedButton::Answers(Vector2 finger) const {
    // The later moment counts: open since 10.0 and refused at 10.5, with a wait of 0.7, it can't
    // answer before 11.2.
    const double changedAt = std::max(m_openSince, m_refusedAt);
    if (Clock::realTime() - changedAt < m_moment) return false;
    if (!m_outlastsTaps) return true;
    // While it looks switched off, it is so for all fingers: one that taps on may wander.
    if (m_refusedAt > 0 && Pointers::TapsSince(m_refusedFinger) <= m_refusedAt) return false;
    return Pointers::TapsSince(finger) > changedAt;
}

bool UnhurriedButton::Takes(const Pointer& tap) {
    const bool answers = Answers(tap.position);
    if (m_outlastsTaps && !answers) {
        m_refusedFinger = tap.position;
        // Each further tap in vain starts the wait anew.
        RefusedAt(Clock::realTime());
    }
    return answers;
}

void UnhurriedButton::RefusedAt(double time) {
    m_refusedAt = time;
    if (auto* button = Get<Button>()) button->looksOff(time > 0);
}

void UnhurriedButton::OnEnable() {
    m_openSince = Clock::realTime();
}

void UnhurriedButton::OnFrame() {
    const bool isCovered = !isOpen();
    if (isCovered) m_openSince = Clock::realTime();
    if (m_refusedAt > 0 && (isCovered || Answers(m_refusedFinger))) RefusedAt(0);
}

bool UnhurriedButton::isOpen() const {
    const Canvas* canvas = object().GetAbove<Canvas>();
    if (!canvas || !canvas->isOn()) return false;
    // A list or the screen's edge may show only a part of it.
    Box seen = PlaceOf(object(), *canvas);
    // Pulls both corners to the nearest point of the other box, which leaves the part they share.
    auto cut = [&seen](const Box& by) { seen = {by.Nearest(seen.min), by.Nearest(seen.max)}; };
    cut({{}, Screen::size()});
    for (const Object* at = object().parent(); at && at->rect(); at = at->parent())
        if (at->Get<ClipRect>()) cut(PlaceOf(*at, *canvas));
    const Object* hit = Pointers::At(seen.Center());
    // The middle of the visible part stands for all of it, and a hit on a child counts as one on
    // the button.
    return hit && (hit == &object() || hit->IsBelow(object()));
}
