#include "engine/physics/Touch.h"

#include <tuple>

#include "engine/physics/World.h"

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

bool Touch::isInWorld() const {
    return first && first->order == firstOrder && second->order == secondOrder;
}
