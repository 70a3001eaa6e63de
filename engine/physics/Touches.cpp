/*
 * Finds which colliders touched in a step, compares them with the step before and tells their
 * components of beginnings, stays and ends. Gather comes first: it moves the last list to
 * m_before, fills m_now, merges the touches of each pair and sorts out what is new. Tell then runs
 * the handlers, ends before beginnings and beginnings before stays. The flag isTold links the
 * steps, as a pair that was told of its beginning is still owed an end.
 */
#include "engine/physics/Touches.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "engine/objects/Known.h"
#include "engine/objects/Life.h"
#include "engine/physics/World.h"

namespace {

Touch TouchOf(b2Contact& contact) {
    ColliderState& a = ColliderState::Of(contact.GetFixtureA());
    Touch touch(a, ColliderState::Of(contact.GetFixtureB()), false);
    b2WorldManifold manifold;
    contact.GetWorldManifold(&manifold);
    // Box2D's normal points from fixture A to B, but a Contact needs it from the second collider
    // to the first, so it is reversed when the first is A.
    touch.contact.normal = FromBox(touch.first == &a ? -manifold.normal : manifold.normal);
    touch.contact.distance = manifold.separations[0];
    for (int i = 0; i < contact.GetManifold()->pointCount; ++i) {
        touch.contact.AddPoint(FromBox(manifold.points[i]));
        // The deepest point counts: separations of -0.01 and -0.03 give a distance of -0.03.
        touch.contact.distance = std::min(touch.contact.distance, manifold.separations[i]);
    }
    touch.contact.relativeVelocity = touch.VelocityBefore();
    return touch;
}

Contact Turned(const Contact& contact) {
    Contact turned = contact;
    std::swap(turned.own, turned.other);
    // The points are the same from either side; only what has a direction is reversed.
    turned.normal = -contact.normal;
    turned.relativeVelocity = -contact.relativeVelocity;
    return turned;
}

}  // namespace

// Gathering

void Touches::NoteBegin(b2Contact& contact) {
    m_brief.push_back(TouchOf(contact));
}

void Touches::Gather() {
    std::swap(m_before, m_now);
    m_now.clear();
    for (b2Contact* contact = m_world.box().GetContactList(); contact; contact = contact->GetNext())
        if (contact->IsTouching()) m_now.push_back(TouchOf(*contact));
    // A contact that was noted at its beginning and still touches is in m_now twice by then, and
    // Merge drops the past one.
    for (Touch& touch : m_brief) {
        touch.isPast = true;
        m_now.push_back(touch);
    }
    m_brief.clear();
    m_triggers.Run(m_before, m_now);
    Merge();
    Compare();
}

void Touches::Merge() {
    // Within a pair, lasting touches come before past ones. The first is the one kept, so a pair
    // counts as past only if none of its touches lasts.
    std::sort(m_now.begin(), m_now.end(), [](const Touch& a, const Touch& b) {
        return a.IsBefore(b) || (a.isPast < b.isPast && !b.IsBefore(a));
    });
    size_t kept = 0;
    for (size_t i = 0; i < m_now.size(); ++i) {
        Touch& touch = m_now[i];
        if (kept == 0 || !m_now[kept - 1].IsSamePair(touch)) {
            m_now[kept++] = touch;
            continue;
        }
        // One of them may be a chain of which several edges touch, or be cut into pieces.
        Contact& contact = m_now[kept - 1].contact;
        if (touch.isPast) continue;
        for (Vector2 point : touch.contact.points()) contact.AddPoint(point);
        // Distance and normal are taken over together, so that both describe the same, deepest
        // touch.
        if (touch.contact.distance < contact.distance) {
            contact.distance = touch.contact.distance;
            contact.normal = touch.contact.normal;
        }
    }
    m_now.resize(kept);
}

void Touches::Compare() {
    m_begins.clear();
    m_stays.clear();
    // Both lists are sorted by pair, so a single walk finds the partners and this index never goes
    // back.
    size_t at = 0;
    for (size_t i = 0; i < m_now.size(); ++i) {
        Touch& touch = m_now[i];
        while (at < m_before.size() && m_before[at].IsBefore(touch)) ++at;
        Touch* known = at < m_before.size() && m_before[at].IsSamePair(touch) ? &m_before[at] : nullptr;
        // A known pair begins anew if it was never told of its beginning or had already parted. In
        // the second case its isTold stays set in m_before, so the old end is told before the new
        // beginning.
        if (!known || !known->isTold || known->isPast) {
            m_begins.push_back(i);
            continue;
        }
        known->isTold = false;  // it goes on, so nobody hears of an end
        touch.isTold = true;
        touch.firstHears = known->firstHears;
        touch.secondHears = known->secondHears;
        m_stays.push_back(i);
    }
    // Beginnings are told in the order in which they happened, and the index settles ties: times
    // 0.5, 0.2 and 0.2 at indices 0, 1 and 2 give 1, 2, 0.
    std::sort(m_begins.begin(), m_begins.end(),
              [&](size_t a, size_t b) { return std::tie(m_now[a].time, a) < std::tie(m_now[b].time, b); });
}

// Telling. Handlers may change anything, so lists are walked by index and touches are checked again.

void Touches::Tell() {
    for (size_t i = 0; i < m_before.size(); ++i) {
        if (!m_before[i].isTold) continue;
        // Cleared before the handlers run, so that a Forget called from one of them doesn't tell
        // this end again.
        m_before[i].isTold = false;
        Tell(m_before[i], Moment::End);
    }
    for (size_t i : m_begins)
        if (m_now[i].isInWorld()) TellBegin(m_now[i]);
    for (size_t i : m_stays)
        if (m_now[i].isInWorld()) Tell(m_now[i], Moment::Stay);
}

void Touches::TellBegin(Touch& touch) {
    BodyState* bodies[] = {touch.first->home, touch.second->home};
    for (BodyState* body : bodies)
        if (body && body->isDiverted() && touch.time > 0) return;
    // Set before the handlers run, so that a collider which is forgotten meanwhile still gets its
    // end.
    touch.isTold = true;
    for (BodyState* body : bodies)
        if (body) body->Halt(touch.time);
    Tell(touch, Moment::Begin);
    // Whoever turned round there still touches.
    for (BodyState* body : bodies)
        if (body && !body->GoOn()) touch.isPast = false;
}

void Touches::Tell(const Touch& touch, Moment moment) {
    bool isTrigger = touch.isTrigger;
    Contact contact;
    // An end passes on only who parted; points, normal and distance keep their defaults.
    if (moment != Moment::End) contact = touch.contact;
    contact.own = touch.contact.own;
    contact.other = touch.contact.other;
    // What passes through hears first, so that a shot may add to its hit before the car that it hit ends it.
    bool secondLeads = contact.other->isTrigger() && !contact.own->isTrigger();
    // The flags are read afresh for each side, so a Leave during the first telling can still
    // silence the second.
    for (bool tellsSecond : {secondLeads, !secondLeads})
        if (tellsSecond ? touch.secondHears : touch.firstHears)
            Tell(tellsSecond ? Turned(contact) : contact, isTrigger, moment);
}

void Touches::Tell(const Contact& contact, bool isTrigger, Moment moment) {
    Object& object = contact.own->object();
    unsigned handler = isTrigger ? Class::Triggers : Class::Contacts;
    for (size_t i = 0; i < object.components().size(); ++i) {
        Component& component = *object.components()[i];
        // Tested just before each call, since an earlier handler may have switched this component
        // off or ended it.
        if (!(component.ownClass().handlers & handler) || !component.isOn() || !component.isAlive()) continue;
        try {
            if (moment == Moment::Begin)
                isTrigger ? component.OnTriggerEnter(contact) : component.OnContactBegin(contact);
            else if (moment == Moment::Stay)
                isTrigger ? component.OnTriggerStay(contact) : component.OnContactStay(contact);
            else
                isTrigger ? component.OnTriggerExit(contact) : component.OnContactEnd(contact);
        } catch (...) {
            // A handler that throws is reported, and the remaining components still hear of the
            // touch.
            Life::Report(component, isTrigger ? "trigger handler" : "contact handler");
        }
    }
}

// Colliders that go

void Touches::Leave(const ColliderState& collider) {
    // An object that is switched off hears no more of it, also when it is on again by then.
    bool hears = collider.collider.object().isActiveInTree();
    // Both lists are marked, because Compare copies these flags from m_before to a touch that goes
    // on.
    for (auto* touches : {&m_now, &m_before})
        for (Touch& touch : *touches) {
            if (touch.first == &collider) touch.firstHears = hears;
            if (touch.second == &collider) touch.secondHears = hears;
        }
}

void Touches::Forget(const ColliderState& collider) {
    for (auto* touches : {&m_now, &m_before})
        for (size_t i = 0; i < touches->size(); ++i) {
            Touch& touch = (*touches)[i];
            if (touch.first != &collider && touch.second != &collider) continue;
            // The flag is cleared before the telling, so a handler that leads back here can't
            // cause a second end.
            if (std::exchange(touch.isTold, false)) Tell(touch, Moment::End);
            // From here on isInWorld is false, and Tell and ContactsOf pass the touch over. Its
            // order numbers remain, so the list is still sorted for the next Compare.
            touch.first = touch.second = nullptr;
        }
}

void Touches::ContactsOf(const ColliderState& collider, std::vector<Contact>& found, size_t most) const {
    found.clear();
    for (const Touch& touch : m_now) {
        if (found.size() >= most) return;
        // Touches that ended within the step stay in m_now for the telling, but are no longer
        // contacts.
        if (touch.isPast || !touch.isInWorld()) continue;
        if (touch.first == &collider) found.push_back(touch.contact);
        if (touch.second == &collider) found.push_back(Turned(touch.contact));
    }
}
