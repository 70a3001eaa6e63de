#pragma once

#include <cfloat>

#include "engine/ui/LayoutGroup.h"
#include "game/ui/flexible/FlexibleContainerMath.h"

/// Puts a handful of children into as many lines as lets them be largest, and sizes them all by one factor.
/// It asks for no size itself.
class FlexibleContainer : public LayoutGroup {
public:
    void Recalculate();

    void SetWidths() override {}
    void SetHeights() override { Recalculate(); }

    static void Describe(auto& container) {
        using Own = FlexibleContainer;
        LayoutGroup::Describe(container);
        container("m_spacing", &Own::m_spacing);
        container("m_orientation", &Own::m_orientation);
        container("m_tryLayoutAsBox", &Own::m_tryLayoutAsBox);
        container("m_orientationForSingleLineInLayoutAsBox", &Own::m_orientationForSingleLineInLayoutAsBox);
        container("m_relativeElementAlignmentInLine", &Own::m_relativeElementAlignmentInLine);
        container("m_expandHorisontal", &Own::m_expandHorisontal);
        container("m_expandVertical", &Own::m_expandVertical);
        container("m_maxScale", &Own::m_maxScale);
        container("m_maxElementSize", &Own::m_maxElementSize);
    }

private:
    using Math = FlexibleContainerMath;
    using Elements = std::vector<Math::Element>;
    using Layouts = std::vector<Math::Layout>;

    Math::Axis axis() const { return {m_orientation}; }
    Elements CreateElements();
    /// The size that a child had before it was first laid out.
    Vector2 FirstSize(Rectangle& child);
    float GetMaxScale(const Elements& elements) const;
    const Math::Layout& SelectLayout(const Layouts& layouts, float maxScale) const;
    static const Math::Layout& SelectUnsaledLayout(const Layouts& layouts, float maxScale, int targetLines);
    void ApplyBehaviour(Elements& elements, const Math::Layout& layout, float scale) const;
    void LayoutElements(const Elements& elements) const;

    Vector2 m_spacing;
    Math::Orientation m_orientation = Math::Orientation::Horisontal;
    bool m_tryLayoutAsBox = false;  // prefer the container's own shape, unless a single line is large enough
    Math::Orientation m_orientationForSingleLineInLayoutAsBox = Math::Orientation::Horisontal;
    Math::RelativeAlignment m_relativeElementAlignmentInLine = Math::RelativeAlignment::Center;
    bool m_expandHorisontal = false;
    bool m_expandVertical = false;
    float m_maxScale = FLT_MAX;
    Vector2 m_maxElementSize = {FLT_MAX, FLT_MAX};

    std::vector<std::pair<Ref<Object>, Vector2>> m_firstSizes;
};
