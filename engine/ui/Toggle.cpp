/*
 * Holds an on or off state, shows it with two objects and a sliding knob, and reports changes. The
 * state and the two objects switch at once; only the knob's place trails behind, moved on by
 * OnFrame until it reaches 0 or 1.
 */
#include "engine/ui/Toggle.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Rectangle.h"

static constexpr float slideTime = 0.12f;

void Toggle::value(bool value) {
    if (m_value == value) return;
    SetQuietly(value);
    changed(value);
}

void Toggle::SetQuietly(bool value) {
    m_value = value;
    Show();
}

void Toggle::Show() {
    if (m_on) m_on->active(m_value);
    if (m_off) m_off->active(!m_value);
    if (!m_knob || !m_knob->rect()) return;
    Rectangle& knob = *m_knob->rect();
    knob.anchorMin({m_shown, knob.anchorMin().y});
    knob.anchorMax({m_shown, knob.anchorMax().y});
    // The pivot goes along, so that without an offset the knob's edge meets its parent's at either
    // end.
    knob.pivot({m_shown, knob.pivot().y});
}

void Toggle::OnPointerClick(const Pointer&) {
    if (!isReady()) return;
    value(!m_value);
    click();
}

void Toggle::OnEnable() {
    Control::OnEnable();
    // A toggle that comes up shows its state without sliding there.
    m_shown = m_value ? 1 : 0;
    Show();
}

void Toggle::OnFrame() {
    Control::OnFrame();
    // A frame of 0.03 seconds moves the knob a quarter of the way.
    float step = Clock::realFrameTime() / slideTime;
    float shown = m_value ? std::min(m_shown + step, 1.0f) : std::max(m_shown - step, 0.0f);
    if (shown == m_shown) return;
    m_shown = shown;
    Show();
}

static const Known<Toggle> known("Toggle");
