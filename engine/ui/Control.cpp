/*
 * Turns the state of a control into looks. Each frame, and at once on a press, ShowState picks a
 * tint, a covering sprite and a scale from whether the control is ready, pressed, selected or
 * hovered. The pointer callbacks keep the fingers and the hover flag that it reads. Readiness also
 * depends on the groups above the object, which FindGroups remembers until the tree changes.
 */
#include "engine/ui/Control.h"

#include <algorithm>

#include "engine/time/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace {

// Seconds for the whole way back from the pressed scale: with 0.9 and frames of 0.03 s a step is
// 0.1 * 0.03 / 0.12 = 0.025, so four frames.
constexpr float springTime = 0.12f;

float Towards(float from, float to, float step) {
    return from < to ? std::min(from + step, to) : std::max(from - step, to);
}

Color Towards(const Color& from, const Color& to, float step) {
    return {Towards(from.r, to.r, step), Towards(from.g, to.g, step), Towards(from.b, to.b, step),
            Towards(from.a, to.a, step)};
}

}  // namespace

// The topmost object in an unbroken chain of rectangles and its tree version are the key of the
// cache. The groups are gathered again only when one of them differs, and from all ancestors, past
// that topmost one too.
void Control::FindGroups() const {
    const Object* top = &object();
    while (top->parent() && top->parent()->rect()) top = top->parent();
    if (m_groupsBelow == top && m_groupsVersion == top->treeVersion()) return;
    m_groupsBelow = top;
    m_groupsVersion = top->treeVersion();
    m_groups.clear();
    for (Object* at = &object(); at; at = at->parent())
        if (auto* group = at->Get<CanvasGroup>()) m_groups.push_back(group);
}

bool Control::isReady() const {
    if (!m_interactable || !isOn()) return false;
    FindGroups();
    // An empty reference or a group that is off has no say.
    return std::all_of(m_groups.begin(), m_groups.end(),
                       [](auto& group) { return !group || !group->isOn() || group->interactable(); });
}

Graphic* Control::target() const {
    return m_target ? m_target.get() : Get<Graphic>();
}

void Control::target(Ref<Graphic> value) {
    m_target = value;
    if (isOn()) ShowState(m_tints.fade);
}

void Control::ShowState(float seconds) {
    bool isReady = !m_looksOff && this->isReady();
    bool isPressed = isReady && this->isPressed();
    const Color& tint = !isReady       ? m_tints.disabled
                        : isPressed    ? m_tints.pressed
                        : isSelected() ? m_tints.selected
                        : m_isHovered  ? m_tints.hovered
                                       : m_tints.normal;
    if (Graphic* graphic = target()) {
        // With a fade of 0.1 s a frame of 0.02 s moves each channel by at most 0.2. Passing the
        // fade itself as the time gives a step of 1, which spans a channel from 0 to 1 at once.
        if (graphic->tint() != tint)
            graphic->tint(m_tints.fade > 0 ? Towards(graphic->tint(), tint, seconds / m_tints.fade) : tint);
        if (auto* image = m_pressedSprite || m_selectedSprite || m_disabledSprite
                              ? dynamic_cast<Image*>(graphic)
                              : nullptr)
            image->cover(!isReady       ? m_disabledSprite
                         : isPressed    ? m_pressedSprite
                         : isSelected() ? m_selectedSprite
                                        : Ref<Sprite>());
    }
    // Down at once, back like a spring.
    float scale =
        isPressed ? m_pressedScale : Towards(m_scale, 1, (1 - m_pressedScale) * seconds / springTime);
    if (scale == m_scale) return;
    // Only the ratio is applied, so a scale that others gave the object survives: going from 1 to
    // 0.9 multiplies by 0.9, and coming back divides it out again.
    object().localScale(object().localScale() * (scale / m_scale));
    m_scale = scale;
}

void Control::OnEnable() {
    ShowState(m_tints.fade);
}

// Forgets fingers and hover, so that it does not come back pressed, and takes its own share out of
// the object's scale.
void Control::OnDisable() {
    m_fingers.clear();
    m_isHovered = false;
    if (m_scale == 1) return;
    object().localScale(object().localScale() / m_scale);
    m_scale = 1;
}

void Control::OnFrame() {
    ShowState(Clock::realFrameTime());
}

void Control::OnPointerDown(const Pointer& pointer) {
    if (!std::ranges::count(m_fingers, pointer.finger)) m_fingers.push_back(pointer.finger);
    // With no time passed the tint stays put unless the fade is 0, but the pressed scale takes
    // hold now.
    ShowState(0);
}

void Control::OnPointerUp(const Pointer& pointer) {
    std::erase(m_fingers, pointer.finger);
}

void Control::OnPointerEnter(const Pointer&) {
    m_isHovered = true;
}

void Control::OnPointerLeave(const Pointer&) {
    m_isHovered = false;
}
