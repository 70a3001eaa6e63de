/*
 * Keeps a touching pair in a fixed order, so that it compares equal whichever way round it was
 * reported. Comparisons use the order numbers copied at construction, not the pointers, and so
 * still work after these are cleared.
 */
#include "engine/physics/Touch.h"

#include <tuple>

#include "engine/physics/ColliderState.h"

Touch::Touch(ColliderState& a, ColliderState& b, bool isTrigger)
    : first(a.order < b.order ? &a : &b),
      second(a.order < b.order ? &b : &a),
      firstOrder(first->order),
      secondOrder(second->order),
      isTrigger(isTrigger) {
    contact.own = &first->collider;
    contact.other = &second->collider;
}

bool Touch::IsBefore(const Touch& other) const {
    return std::tie(firstOrder, secondOrder, isTrigger) <
           std::tie(other.firstOrder, other.secondOrder, other.isTrigger);
}

bool Touch::IsSamePair(const Touch& other) const {
    return std::tie(firstOrder, secondOrder, isTrigger) ==
           std::tie(other.firstOrder, other.secondOrder, other.isTrigger);
}

Vector2 Touch::VelocityBefore() const {
    b2Vec2 point = ToBox(contact.point());
    b2Vec2 velocity = {0, 0};
    // A collider without a home counts as standing still.
    if (first->home) velocity += first->home->VelocityBefore(point);
    if (second->home) velocity -= second->home->VelocityBefore(point);
    return FromBox(velocity);
}

bool Touch::isInWorld() const {
    // Touches::Forget clears both pointers together, so testing the first is enough.
    return first && first->order == firstOrder && second->order == secondOrder;
}
