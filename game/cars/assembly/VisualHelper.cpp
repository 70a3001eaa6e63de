/*
 * Measures cars and interface rectangles, and fits a car into a rectangle. ScaleCarToFitSize works
 * from the box of FindCommonRect, while the bounds functions join rectangles down the tree. Where
 * nothing is found, the measuring functions return a box of zero size at the origin, so callers
 * check the size before dividing by it.
 */
#include "game/cars/assembly/VisualHelper.h"

#include "engine/graphics/Drawable.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/ui/Rectangle.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/CarPart.h"
#include "game/ui/scrolling/ScrollController.h"

Box VisualHelper::FindCommonRect(const Car& car) {
    Box common;
    for (Drawable* drawable : car.object().GetAllBelow<Drawable>())
        if (drawable->enabled() && !drawable->Get<ParticleSystem>()) common.Add(drawable->bounds());
    return common.isEmpty() ? Box{{0, 0}, {0, 0}} : common;
}

void VisualHelper::ScaleCarToFitSize(Car& car, const Rectangle& rect, bool flipped, Alignment anchor) {
    Object& root = car.object();
    Object& body = car._bodyPart()->object();
    Box box = FindCommonRect(car);
    Vector2 room = rect.size(), size = box.Size();
    if (room.x <= 0 || room.y <= 0 || size.x <= 0 || size.y <= 0) return;

    // The size was measured at the body's present scale, so multiplying by that scale gives an
    // absolute one: room 10, size 5 and scale 0.5 give 1.
    Vector2 factors = room / size * body.scale();
    factors = {std::abs(factors.x), std::abs(factors.y)};
    float scale = std::min(factors.x, factors.y);
    float aspect = size.x / size.y;
    // The smaller factor limits the fit. For a 2 by 2 car at scale 1 in a room of 8 by 4, the
    // factors are 4 and 2, so it fills 4 by 4. An anchor offset of -0.5 then shifts it by half of
    // the spare width, -2.
    Vector2 filled =
        factors.x > factors.y ? Vector2{aspect * room.y, room.y} : Vector2{room.x, room.x / aspect};

    // Puts the centre of the box on the root before the root is scaled, so that scaling and
    // flipping happen around the car's centre.
    body.position(body.position().flat() + root.position().flat() - box.Center());
    root.localScale({flipped ? -scale : scale, scale});
    root.localPosition(Vector3(rect.box().Center() + AnchorToOffset(anchor) * (room - filled)));
}

Vector2 VisualHelper::AnchorToOffset(Alignment anchor) {
    // Values outside the known alignments count as centred.
    bool isKnown = anchor >= Alignment::UpperLeft && anchor <= Alignment::LowerRight;
    return isKnown ? PointOf(anchor) - Vector2{0.5f, 0.5f} : Vector2();
}

Box VisualHelper::CalculateBounds(const Rectangle& rect) {
    return ScrollController::GetWorldRect(rect);
}

Box VisualHelper::CalculateBoundsWithChildren(const Rectangle& rect, bool onlyActive) {
    Box bounds = CalculateBounds(rect);
    // An inactive child is left out together with all below it, unless onlyActive is off.
    for (Object* child : rect.object().children())
        if (child->rect() && (child->active() || !onlyActive))
            bounds.Add(CalculateBoundsWithChildren(*child->rect(), onlyActive));
    return bounds;
}

Box VisualHelper::CalculateChildrenBounds(const Rectangle& rect, bool onlyActive) {
    Box bounds;
    for (Object* child : rect.object().children())
        if (child->rect() && (child->active() || !onlyActive))
            bounds.Add(CalculateBoundsWithChildren(*child->rect(), onlyActive));
    return bounds.isEmpty() ? Box{{0, 0}, {0, 0}} : bounds;
}
