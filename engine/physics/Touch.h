#pragma once

#include "engine/physics/Contact.h"

class ColliderState;

/// Two colliders that touched in a step.
struct Touch {
    ColliderState* first = nullptr;  // the one that entered the world earlier
    ColliderState* second = nullptr;
    unsigned firstOrder = 0;
    unsigned secondOrder = 0;
    bool isTrigger = false;
    bool isPast = false;  // they no longer touch at the end of the step
    bool isTold = false;  // they have heard of its beginning, but not of its end
    bool firstHears = true;
    bool secondHears = true;
    float time = 0;   // share of the step in which they met
    Contact contact;  // as the first sees it

    Touch() = default;
    Touch(ColliderState& a, ColliderState& b, bool isTrigger);

    bool IsBefore(const Touch& other) const;
    bool IsSamePair(const Touch& other) const;
    /// Of the first as the second sees it, before the step changed it.
    Vector2 VelocityBefore() const;
    /// Neither has left the world since.
    bool isInWorld() const;
};
