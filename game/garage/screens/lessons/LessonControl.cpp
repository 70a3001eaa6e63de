/*
 * Poses a pictured control from one number, the press, which moves the face, halo, glove and key
 * cap together. OnCreate first picks the key to show, then applies the stored press.
 */
#include "game/garage/screens/lessons/LessonControl.h"

#include "engine/device/DeviceFacts.h"
#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/cars/control/FightKeys.h"

static const Known<LessonControl> known("LessonControl");

namespace {

Key KeyOf(LessonControl::Kind kind) {
    // Indexed by Kind, so the order must match that enum. The first key of each list is the one
    // shown.
    constexpr const Key* keys[] = {FightKeys::back,   FightKeys::forward, FightKeys::jump,
                                   FightKeys::weapon, FightKeys::gadget,  FightKeys::ultimate};
    return *keys[static_cast<size_t>(kind)];
}

}  // namespace

void LessonControl::OnCreate() {
    ShowKey();
    press(m_press);
}

void LessonControl::ShowKey() {
    Key key = KeyOf(m_kind);
    bool isArrow = key == Key::Left || key == Key::Right || key == Key::Up;
    m_key->active(DeviceFacts::Own().hasKeyboard);
    m_keyName->text(isArrow ? "" : EnumName(key));
    m_keyArrow->active(isArrow);
    m_keyArrow->localAngle(key == Key::Left ? 90 : key == Key::Right ? -90 : 0);
}

void LessonControl::press(float value) {
    constexpr float shrinking = 0.1f, haloAlpha = 0.35f, keyTravel = 4;
    constexpr Color heldKey = {1, 0.79f, 0.24f, 1};
    m_press = value;
    // A press set before the parts are there is only remembered; OnCreate applies it later.
    if (!m_face || !m_halo || !m_glove || !m_keyCap) return;
    float down = Clamp01(value);
    m_face->localScale(Vector2{1, 1} * (1 - shrinking * down));
    m_halo->color(Color().WithAlpha(haloAlpha * down));
    // Between -1 and 0 only the glove changes: at -0.5 it is half faded in, while the face and key
    // stay at rest.
    m_glove->color(Color().WithAlpha(Clamp01(1 + value)));
    m_glove->object().rect()->anchoredPosition(m_gloveLift * (1 - down));
    m_keyCap->color(down > 0.5f ? heldKey : Color());
    m_keyCap->object().rect()->anchoredPosition({0, -keyTravel * down});
}
