#pragma once

#include <vector>

#include "engine/graphics/Sprite.h"
#include "engine/objects/Component.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointers.h"

class CanvasGroup;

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

    /// The own switch. The groups around it have a say in `isReady`.
    bool interactable() const { return m_interactable; }
    void interactable(bool value) { m_interactable = value; }
    bool isReady() const;
    bool isPressed() const { return !m_fingers.empty(); }
    /// Has the keyboard, or was chosen among others.
    virtual bool isSelected() const { return false; }

    /// Makes it look switched off, whatever it is.
    void looksOff(bool value) { m_looksOff = value; }
    bool looksOff() const { return m_looksOff; }

    /// What shows the state: the graphic on the own object unless another is given.
    Graphic* target() const;
    void target(Ref<Graphic> value);
    /// They multiply the graphic's own colour when it is drawn.
    const Tints& tints() const { return m_tints; }
    void tints(const Tints& value) { m_tints = value; }
    /// While pressed the object shrinks to this part of its size.
    float pressedScale() const { return m_pressedScale; }
    void pressedScale(float value) { m_pressedScale = value; }
    /// Pictures that cover the target's own in a state, where given.
    void pressedSprite(Ref<Sprite> value) { m_pressedSprite = value; }
    void selectedSprite(Ref<Sprite> value) { m_selectedSprite = value; }
    void disabledSprite(Ref<Sprite> value) { m_disabledSprite = value; }

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnPointerDown(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;
    void OnPointerEnter(const Pointer& pointer) override;
    void OnPointerLeave(const Pointer& pointer) override;

    static void Describe(auto& control) {
        control("interactable", &Control::m_interactable);
        control("target", &Control::m_target);
        control("tints", &Control::m_tints);
        control("pressedScale", &Control::m_pressedScale);
        control("pressedSprite", &Control::m_pressedSprite);
        control("selectedSprite", &Control::m_selectedSprite);
        control("disabledSprite", &Control::m_disabledSprite);
    }

private:
    void ShowState(float seconds);
    void FindGroups() const;

    bool m_interactable = true;
    bool m_looksOff = false;
    Ref<Graphic> m_target;
    Tints m_tints;
    float m_pressedScale = 1;
    Ref<Sprite> m_pressedSprite;
    Ref<Sprite> m_selectedSprite;
    Ref<Sprite> m_disabledSprite;

    std::vector<int> m_fingers;  // that press it
    bool m_isHovered = false;
    float m_scale = 1;  // by which the object is multiplied now

    // Good as long as nothing moves in the interface around it.
    mutable std::vector<Ref<CanvasGroup>> m_groups;
    mutable const Object* m_groupsBelow = nullptr;
    mutable unsigned m_groupsVersion = 0;
};
