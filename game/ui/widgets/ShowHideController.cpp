/*
 * Turns calls to show or hide into parameters of the object's animator. The lasting state is the
 * bool "Shown"; the triggers only choose a way there. Clips report their ends through the On
 * methods, which raise the events.
 */
#include "game/ui/widgets/ShowHideController.h"

#include "engine/objects/Known.h"

static const Known<ShowHideController> known("ShowHideController");

namespace {

constexpr AnimationId shown = "Shown";
constexpr AnimationId showNow = "ShowNow";
constexpr AnimationId hideNow = "HideNow";
constexpr AnimationId reopen = "Reopen";
constexpr AnimationId nothing = 0;

}  // namespace

Animator& ShowHideController::animator() {
    if (!m_animator) m_animator = Get<Animator>();
    if (!m_animator) throw std::logic_error(object().path() + " has no animator to be shown by");
    return *m_animator;
}

// A parameter the machine lacks has a negative index; without a machine there are none.
bool ShowHideController::Has(AnimationId parameter) {
    auto machine = animator().machine();
    return machine && machine->ParameterAt(parameter) >= 0;
}

void ShowHideController::SetShown(bool isShown) {
    if (Has(shown)) animator().SetBool(shown, isShown);
}

// Also takes back triggers left over from earlier calls, so a pending HideNow can't follow a Show.
// With nothing, which equals none of the three, all are reset.
void ShowHideController::Fire(AnimationId trigger) {
    for (AnimationId one : {showNow, hideNow, reopen}) {
        if (!Has(one)) continue;
        one == trigger ? animator().SetTrigger(one) : animator().ResetTrigger(one);
    }
    // Steps the animator at once, with no time passing.
    if (trigger != nothing) animator().Advance(0);
}

void ShowHideController::Show() {
    SetShown(true);
    Fire(nothing);
}

void ShowHideController::ShowNow() {
    SetShown(true);
    Fire(showNow);
}

void ShowHideController::Hide() {
    SetShown(false);
    Fire(nothing);
}

void ShowHideController::HideNow() {
    SetShown(false);
    Fire(hideNow);
}

void ShowHideController::Close() {
    Hide();
    // Before its first frame there is no clip that could report the end.
    if (animator().state().empty()) OnHidden();
}

void ShowHideController::Reopen() {
    Fire(reopen);
}
