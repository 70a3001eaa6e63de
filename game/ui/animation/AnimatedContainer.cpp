/*
 * Passes showing and hiding on to a ShowHideController and turns the size ratio into layout sizes
 * or a scale. The ratio changes without a call to this class, so UpdateSize runs again in each
 * late frame. The two helper components are looked up on first use and kept.
 */
#include "game/ui/animation/AnimatedContainer.h"

#include "engine/objects/Known.h"
#include "engine/ui/LayoutElement.h"

static const Known<AnimatedContainer> known("AnimatedContainer");

namespace {

// Keeps the scale off zero: a ratio of 0 still gives 0.01.
constexpr float smallestScale = 0.01f;

Vector2 AtLeast(Vector2 size, float least) {
    return {std::max(size.x, least), std::max(size.y, least)};
}

}  // namespace

void AnimatedContainer::Show() {
    m_isShown = true;
    showHideController().Show();
}

void AnimatedContainer::ShowNow() {
    m_isShown = true;
    showHideController().ShowNow();
}

void AnimatedContainer::Hide() {
    m_isShown = false;
    showHideController().Hide();
}

void AnimatedContainer::HideNow() {
    m_isShown = false;
    showHideController().HideNow();
}

void AnimatedContainer::child(Object* value) {
    if (m_child) m_child->SetParent(nullptr);
    m_child = value;
    if (!value) return;
    value->SetParent(&object(), Keep::Values);
    // Set after the parent, since a local position counts from the parent: the child lands on the
    // container's origin.
    value->localPosition(Vector3());
}

void AnimatedContainer::baseSize(Vector2 value) {
    m_baseSize = AtLeast(value, 0);
    UpdateSize();
}

void AnimatedContainer::animatorController(Ref<AnimationMachine> value) {
    Get<Animator>()->machine(value);
    // The new machine knows nothing of what the old one was asked for.
    if (m_isShown) Show();
}

LayoutElement& AnimatedContainer::layoutElement() {
    if (!m_layoutElement) m_layoutElement = Get<LayoutElement>();
    return *m_layoutElement;
}

ShowHideController& AnimatedContainer::showHideController() {
    if (!m_showHideController) m_showHideController = Get<ShowHideController>();
    return *m_showHideController;
}

void AnimatedContainer::OnAuthored() {
    // A size written straight into the field has not passed the setter, so negative sides are
    // raised to 0 here too.
    m_baseSize = AtLeast(m_baseSize, 0);
}

void AnimatedContainer::UpdateSize() {
    // With a base of 100 by 100 and a ratio of 0.25, Size asks for 25 by 25, and for 1 by 1 at
    // ratio 0. Scale keeps asking for the full 100 by 100.
    Vector2 size = m_type == Type::Size ? AtLeast(m_baseSize * m_sizeRatio, 1) : m_baseSize;
    LayoutElement& element = layoutElement();
    element.minWidth(size.x);
    element.preferredWidth(size.x);
    element.minHeight(size.y);
    element.preferredHeight(size.y);
    if (m_type == Type::Scale) object().localScale(AtLeast({m_sizeRatio, m_sizeRatio}, smallestScale));
}
