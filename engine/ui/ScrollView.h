#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "engine/ui/Pointers.h"

class Rectangle;

/// Lets a finger move a large content behind a smaller window.
class ScrollView : public Component, public PointerDrag, public PointerWheel {
public:
    Rectangle* content() const;
    void content(Ref<Object> value) { m_content = value; }
    /// The window; the own rectangle unless another is given.
    Rectangle& viewport() const;
    bool horizontal() const { return m_horizontal; }
    void horizontal(bool value) { m_horizontal = value; }
    bool vertical() const { return m_vertical; }
    void vertical(bool value) { m_vertical = value; }

    /// 0 shows the left and the lower end, 1 the right and the upper one; beyond that while it is stretched.
    Vector2 position() const;
    /// Finishes pending layout first. Axes along which everything is seen stay as they are.
    void position(Vector2 value);
    /// Canvas units in a second.
    Vector2 velocity() const { return m_velocity; }
    void velocity(Vector2 value) { m_velocity = value; }
    /// Goes on moving when it is let go.
    bool inertia() const { return m_inertia; }
    void inertia(bool value) { m_inertia = value; }
    /// May be pulled beyond its ends.
    bool isElastic() const { return m_isElastic; }
    void isElastic(bool value) { m_isElastic = value; }

    /// After every change of the position, from code as well, once a frame.
    Event<Vector2> changed;

    void OnInitializePotentialDrag(const Pointer& pointer) override;
    void OnBeginDrag(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer& pointer) override;
    void OnScroll(const Pointer& pointer) override;
    void OnDisable() override;
    void OnLateFrame() override;

    static void Describe(auto& scroll) {
        scroll("content", &ScrollView::m_content);
        scroll("viewport", &ScrollView::m_viewport);
        scroll("horizontal", &ScrollView::m_horizontal);
        scroll("vertical", &ScrollView::m_vertical);
        scroll("inertia", &ScrollView::m_inertia);
        scroll("isElastic", &ScrollView::m_isElastic);
        scroll("changed", &ScrollView::changed);
    }

private:
    /// Both as seen in the window's own coordinates.
    Box WindowBox() const;
    Box ContentBox() const;
    /// How far the content must move to fill the window again.
    Vector2 Gap(const Box& content) const;
    void Move(Vector2 by);
    Vector2 InWindow(Vector2 screen) const;

    Ref<Object> m_content;
    Ref<Object> m_viewport;
    bool m_horizontal = true;
    bool m_vertical = true;
    bool m_inertia = true;
    bool m_isElastic = true;

    Vector2 m_velocity;
    bool m_isDragged = false;
    Vector2 m_grip;       // where the finger took hold, in the window
    Vector2 m_start;      // the content's lower left corner then
    Box m_last;           // the content one frame ago
    Vector2 m_lastValue;  // what was told last
};
