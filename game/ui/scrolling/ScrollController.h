#pragma once

#include "engine/animation/Curve.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

class ScrollView;

/// Brings an element of a scroll view to a place of its window. Places go from (0, 0), where the element
/// touches the left and lower edge, to (1, 1).
class ScrollController : public Component {
public:
    /// Room kept around an element, in its own units.
    Vector2 margin;

    /// The own object's unless one is given; that one starts at the initial position.
    ScrollView& scroll();

    void ShowElement(const Object& target, Vector2 normalizedPositionOnScreen);
    void ShowElementImmediately(const Object& target, Vector2 normalizedPositionOnScreen);
    void InterruptTransition() { m_inTransition = false; }
    bool inTransition() const { return m_inTransition; }

    /// The position of the scroll view at which the target stands at that place.
    Vector2 WishfulNormalizedPosition(const Object& target, Vector2 normalizedPositionOnScreen);
    /// Which element's middle is nearest to that place; -1 without any.
    int FindSuitableElement(const std::vector<Ref<Object>>& elements, Vector2 normalizedPositionOnScreen);
    static Box GetWorldRect(const Rectangle& rectangle);

    /// After every change of the position, from code as well, if the template binds the scroll view's
    /// `changed` to `OnScrollChanged`.
    Event<>& onScrollChangedByPlayer() { return m_onScrollChangedByPlayer; }
    void OnScrollChanged(Vector2) { m_onScrollChangedByPlayer(); }

    void OnFrame() override;

    static void Describe(auto& controller) {
        controller("m_scroll", &ScrollController::m_scroll);
        controller("m_initialHorisontalPosition", &ScrollController::m_initialHorisontalPosition);
        controller("m_initialVerticalPosition", &ScrollController::m_initialVerticalPosition);
        controller("m_transitionCurve", &ScrollController::m_transitionCurve);
        controller("m_transitionDurarion", &ScrollController::m_transitionDurarion);
        controller("m_onScrollChangedByPlayer", &ScrollController::m_onScrollChangedByPlayer);
        controller("margin", &ScrollController::margin);
        controller("OnScrollChanged", &ScrollController::OnScrollChanged);
    }

private:
    Ref<ScrollView> m_scroll;
    float m_initialHorisontalPosition = 0;
    float m_initialVerticalPosition = 1;
    Curve m_transitionCurve = Curve::Shape::Smooth;
    float m_transitionDurarion = 0.4f;
    Event<> m_onScrollChangedByPlayer;

    Vector2 m_startTransition;
    Vector2 m_endTransition;
    float m_timeTransition = 0;
    bool m_inTransition = false;
};
