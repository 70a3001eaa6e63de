/*
 * Collects the children's natural sizes, measures the ways to break them into lines, picks one way
 * and one common scale, and then writes places and sizes to the children. In between, all is
 * reckoned in rotated axes, so that rows and columns share the same code; vectors are turned on
 * the way in and turned back just before they are written. Without children, room or sizes nothing
 * is touched. Between runs it keeps only the first sizes.
 */
#include "game/ui/flexible/FlexibleContainer.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"

static const Known<FlexibleContainer> known("FlexibleContainer");

namespace {

/// Where the first of several things begins along one axis, and what lies between them.
struct Spread {
    float start;
    float gap;

    // The free room is shared out before, between and after the things: 40 free around 3 of them
    // gives a start and gaps of 10.
    static Spread Evenly(float free, size_t count) {
        float gap = free / static_cast<float>(count + 1);
        return {gap, gap};
    }
};

bool HasArea(Vector2 size) {
    return size.x > 0 && size.y > 0;
}

}  // namespace

void FlexibleContainer::Recalculate() {
    Elements elements = CreateElements();
    if (elements.empty() || !HasArea(Room())) return;
    Layouts layouts =
        Math::CreateLayouts(elements, axis().RotateVector(m_spacing), axis().RotateVector(Room()));
    // The first layout is the single line. Scales are quotients by such sizes, so it needs an
    // area.
    if (!HasArea(layouts.front().rotatedSizeWithoutSpacing)) return;
    float maxScale = GetMaxScale(elements);
    const Math::Layout& layout = SelectLayout(layouts, maxScale);
    // If the cap is below the scale that just fits, room is left over for alignment or expansion.
    ApplyBehaviour(elements, layout, std::min(layout.scale, maxScale));
    LayoutElements(elements);
}

FlexibleContainer::Elements FlexibleContainer::CreateElements() {
    for (Object* child : object().children()) {
        if (!child->isAlive() || !child->active() || child->rect()) continue;
        Log::In("UI").Error("{0} has no rectangle to be laid out", child->path());
        // One active child without a rectangle stops the whole layout, as the caller returns on an
        // empty list.
        return {};
    }
    std::erase_if(m_firstSizes, [](auto& known) { return !known.first; });
    Elements elements;
    for (Rectangle* child : Children()) {
        Vector2 wish = Layout::PreferredSize(child->object()), first = FirstSize(*child);
        // Each axis chooses for itself: the wished size if there is one, else the first size. The
        // present size would not do, because it is the outcome of the last layout and would feed
        // back into this one.
        Vector2 size = axis().RotateVector({wish.x > 0 ? wish.x : first.x, wish.y > 0 ? wish.y : first.y});
        elements.push_back({child, size, {}, size});
    }
    return elements;
}

Vector2 FlexibleContainer::FirstSize(Rectangle& child) {
    for (auto& [known, size] : m_firstSizes)
        if (known.get() == &child.object()) return size;
    // A child without area is not remembered yet, so it is measured again next time.
    if (HasArea(child.size())) m_firstSizes.emplace_back(&child.object(), child.size());
    return child.size();
}

float FlexibleContainer::GetMaxScale(const Elements& elements) const {
    float scale = m_maxScale;
    for (const Math::Element& element : elements) {
        // Turning twice gives the screen's axes again, in which the limit is set. As all share one
        // factor, the tightest child decides: 50 by 20 under a limit of 100 by 100 allows 2.
        Vector2 most = m_maxElementSize / axis().RotateVector(element.rotatedBaseSize);
        scale = std::min({scale, most.x, most.y});
    }
    return scale;
}

const FlexibleContainerMath::Layout& FlexibleContainer::SelectLayout(const Layouts& layouts,
                                                                     float maxScale) const {
    if (!m_tryLayoutAsBox) return SelectUnsaledLayout(layouts, maxScale, 0);
    bool isAlongLines = m_orientation == m_orientationForSingleLineInLayoutAsBox;
    // Among equally large layouts this aims at a single line, or else at as many lines as
    // possible, which is a single line the other way.
    auto& plain = SelectUnsaledLayout(layouts, maxScale, isAlongLines ? 0 : static_cast<int>(layouts.size()));
    // A single row or column is kept only if it reaches the full cap. Otherwise the shape nearest
    // to the container's wins, even at a smaller scale.
    if (maxScale <= plain.scale && (plain.linesCount == 1 || plain.elementsInLine <= 1)) return plain;
    return *std::ranges::min_element(layouts, {}, &Math::Layout::distanceToContainerAspectRatio);
}

const FlexibleContainerMath::Layout& FlexibleContainer::SelectUnsaledLayout(const Layouts& layouts,
                                                                            float maxScale, int targetLines) {
    // Larger scale first, hence the minus, then the line count nearest to the target. Under a cap
    // of 2, scales of 2 and 3 count as equal. The result points into `layouts`, which has to
    // outlive it.
    return *std::ranges::min_element(layouts, {}, [&](const Math::Layout& layout) {
        return std::pair(-std::min(layout.scale, maxScale), std::abs(std::ssize(layout.lines) - targetLines));
    });
}

void FlexibleContainer::ApplyBehaviour(Elements& elements, const Math::Layout& layout, float scale) const {
    Vector2 room = axis().RotateVector(Room()), spacing = axis().RotateVector(m_spacing) * scale;
    Vector2 point = axis().RotateVector(Math::GetAlignmentAnchor(alignment()));
    auto [expandsAlong, expandsAcross] = axis().RotateFlags(m_expandHorisontal, m_expandVertical);
    float inLine = Math::GetAlignmentAnchor(m_relativeElementAlignmentInLine);

    // Expanding drops the spacing and spreads all free room. Otherwise the scaled spacing stays,
    // and the anchor places the block: 0 at the near edge, 1 at the far one.
    auto [y, lineGap] = expandsAcross ? Spread::Evenly(room.y - scale * layout.rotatedSizeWithoutSpacing.y,
                                                       layout.lines.size())
                                      : Spread{(room.y - scale * layout.rotatedSize.y) * point.y, spacing.y};
    for (const Math::Line& line : layout.lines) {
        auto own = std::span(elements).subspan(static_cast<size_t>(line.startIndex),
                                               static_cast<size_t>(line.count()));
        auto [x, gap] = expandsAlong
                            ? Spread::Evenly(room.x - scale * line.rotatedSizeWithoutSpacing.x, own.size())
                            : Spread{(room.x - scale * line.rotatedSize.x) * point.x, spacing.x};
        for (Math::Element& element : own) {
            element.rotatedSize = element.rotatedBaseSize * scale;
            element.rotatedPosition = {x, y + inLine * (scale * line.rotatedSize.y - element.rotatedSize.y)};
            x += gap + element.rotatedSize.x;
        }
        y += lineGap + scale * line.rotatedSize.y;
    }
}

void FlexibleContainer::LayoutElements(const Elements& elements) const {
    for (const Math::Element& element : elements) {
        Rectangle& child = *element.transform;
        Vector2 place = axis().RotateVector(element.rotatedPosition);
        Vector2 size = axis().RotateVector(element.rotatedSize);
        // To be read before Place sets the new width.
        bool changesWidth = child.size().x != size.x;
        child.object().localAngle(0);
        Place(child, 0, place.x, size.x);
        // The widths inside it were set for the width it had before.
        if (changesWidth) Layout::Rebuild(child.object());
        // The height comes after the rebuild, so that it holds whatever the rebuild left there.
        Place(child, 1, place.y, size.y);
    }
}
