#pragma once

#include "engine/base/Color.h"
#include "engine/objects/Component.h"
#include "engine/ui/Pointers.h"

class Graphic;
class Sprite;

/// Base of everything that can be pressed: shows whether it is ready, under a pointer, held or switched off.
class Control : public Component, public PointerDown, public PointerUp, public PointerHover {
public:
    struct Tints {
        Color normal;
        Color hovered;
        Color pressed;
        Color selected;
        Color disabled;
        float fade = 0.1f;  // seconds

        bool operator==(const Tints&) const = default;
        static void Describe(auto& tints) {
            tints("normal", &Tints::normal);
            tints("hovered", &Tints::hovered);
            tints("pressed", &Tints::pressed);
            tints("selected", &Tints::selected);
            tints("disabled", &Tints::disabled);
            tints("fade", &Tints::fade);
        }
    };

    /// The own switch; groups around it have a say in `isReady`.
    bool interactable() const { return m_interactable; }
    void interactable(bool value);
    bool isReady() const;
    bool isPressed() const { return m_isPressed; }

    /// What is tinted; the graphic on the own object unless given.
    Graphic* target() const;
    void target(Ref<Graphic> value);
    /// They multiply the graphic's own colour.
    const Tints& tints() const { return m_tints; }
    void tints(const Tints& value);
    /// While pressed, the object is drawn at this part of its size.
    float pressedScale() const { return m_pressedScale; }
    void pressedScale(float value) { m_pressedScale = value; }
    /// Pictures that cover the target's own while pressed or disabled, if given.
    Ref<Sprite> pressedSprite() const { return m_pressedSprite; }
    void pressedSprite(Ref<Sprite> value);
    Ref<Sprite> disabledSprite() const { return m_disabledSprite; }
    void disabledSprite(Ref<Sprite> value);

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnPointerDown(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;
    void OnPointerEnter(const Pointer& pointer) override;
    void OnPointerLeave(const Pointer& pointer) override;

    static void Describe(auto& control) {
        control("interactable", &Control::interactable, &Control::interactable);
        control("target", &Control::m_target);
        control("tints", &Control::m_tints);
        control("pressedScale", &Control::m_pressedScale);
        control("pressedSprite", &Control::m_pressedSprite);
        control("disabledSprite", &Control::m_disabledSprite);
    }

private:
    bool m_interactable = true;
    Ref<Graphic> m_target;
    Tints m_tints;
    float m_pressedScale = 1;
    Ref<Sprite> m_pressedSprite;
    Ref<Sprite> m_disabledSprite;

    bool m_isPressed = false;
    bool m_isHovered = false;
};
