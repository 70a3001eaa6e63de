#pragma once

#include "engine/objects/Component.h"

class Image;
class Label;

/// A control in a lesson's picture, with the glove that presses it and, where there is a keyboard, its key.
class LessonControl : public Component {
public:
    enum class Kind { Back, Forward, Jump, Weapon, Gadget, Ultimate };

    /// For clips: -1 without a glove, 0 with the glove above it, 1 held down.
    float press() const { return m_press; }
    void press(float value);

    void OnCreate() override;

    static void Describe(auto& control) {
        control("m_kind", &LessonControl::m_kind);
        control.Needed("m_face", &LessonControl::m_face);
        control.Needed("m_halo", &LessonControl::m_halo);
        control.Needed("m_glove", &LessonControl::m_glove);
        control.Needed("m_key", &LessonControl::m_key);
        control.Needed("m_keyCap", &LessonControl::m_keyCap);
        control.Needed("m_keyName", &LessonControl::m_keyName);
        control.Needed("m_keyArrow", &LessonControl::m_keyArrow);
        control("m_gloveLift", &LessonControl::m_gloveLift);
        control("press", &LessonControl::press, &LessonControl::press);
    }

private:
    void ShowKey();

    Kind m_kind = Kind::Weapon;
    Ref<Object> m_face;
    Ref<Image> m_halo;
    Ref<Image> m_glove;
    Ref<Object> m_key;
    Ref<Image> m_keyCap;
    Ref<Label> m_keyName;
    Ref<Object> m_keyArrow;  // drawn pointing up
    Vector2 m_gloveLift;
    float m_press = -1;
};
