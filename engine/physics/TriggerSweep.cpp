/*
 * Follows triggers through the last step and turns what they met into touches. Run hands the
 * triggers that stand in the world to Follow, which asks Box2D's tree for neighbours through
 * QueryCallback and then tests the grounds with LookInside. Both gather their finds in
 * m_encounters, one entry for a pair, and Add writes these out. m_trigger, m_way and m_piece carry
 * the state into the callback, so they must be set before the query.
 */
#include "engine/physics/TriggerSweep.h"

#include <algorithm>

#include "engine/physics/World.h"

void TriggerSweep::Run(const std::vector<Touch>& before, std::vector<Touch>& found) {
    m_before = &before;
    m_found = &found;
    for (ColliderState* collider : m_world.colliders())
        if (collider->isTrigger && collider->box) Follow(*collider);
}

void TriggerSweep::Follow(ColliderState& trigger) {
    m_trigger = &trigger;
    m_way = trigger.way();
    m_encounters.clear();
    for (b2Fixture* piece : trigger.fixtures) {
        m_piece = piece;
        // Box2D remembers the area of the whole way, but of a solid body that was stopped only the last part.
        b2AABB area = piece->GetAABB(0);
        b2Vec2 reach = {m_world.longestWay(), m_world.longestWay()};
        area.lowerBound -= reach;
        area.upperBound += reach;
        m_world.tree().Query(this, area);
    }
    for (ColliderState* ground : m_world.grounds()) LookInside(*ground);
    for (const Encounter& encounter : m_encounters)
        if (encounter.meeting || encounter.end) Add(encounter);
}

TriggerSweep::Encounter& TriggerSweep::With(ColliderState& other) {
    for (Encounter& encounter : m_encounters)
        if (encounter.other == &other) return encounter;
    Touch touch(*m_trigger, other, true);
    // The binary search needs the old touches sorted by IsBefore. One that was never told, or was
    // past by its end, counts as no touch. The reference returned below holds only until another
    // entry is added.
    auto known = std::lower_bound(m_before->begin(), m_before->end(), touch,
                                  [](const Touch& a, const Touch& b) { return a.IsBefore(b); });
    bool wasTouching =
        known != m_before->end() && known->IsSamePair(touch) && known->isTold && !known->isPast;
    return m_encounters.emplace_back(Encounter{&other, wasTouching, {}, {}});
}

bool TriggerSweep::QueryCallback(int proxy) {
    auto& piece = *static_cast<b2FixtureProxy*>(m_world.tree().GetUserData(proxy));
    ColliderState& other = ColliderState::Of(piece.fixture);
    // Of two triggers the earlier one finds the other.
    if (&other == m_trigger || (other.isTrigger && other.order < m_trigger->order)) return true;
    if (!World::MayMeet(*m_trigger, other)) return true;
    Encounter& encounter = With(other);
    // Nothing can be earlier than a touch that goes on or began at time 0, so further pieces of
    // the same pair needn't be measured.
    if (encounter.end && (encounter.wasTouching || encounter.meeting->time == 0)) return true;

    GapMeter meter(m_piece->GetShape(), 0, piece.fixture->GetShape(), piece.childIndex);
    if (!encounter.wasTouching) {
        auto meeting = meter.FirstTouch(m_way, other.way());
        if (!meeting) return true;
        if (!encounter.meeting || meeting->time < encounter.meeting->time) encounter.meeting = meeting;
    }
    Gap gap = meter.At(m_trigger->box->GetTransform(), other.box->GetTransform());
    if (gap.distance <= GapMeter::touching && !encounter.end) encounter.end = gap;
    return true;
}

// Covers a trigger that lies within an outline without touching its lines: one corner then tells
// for the whole piece. It runs after the queries, and an end they have measured is left alone.
void TriggerSweep::LookInside(ColliderState& ground) {
    if (!World::MayMeet(*m_trigger, ground) || m_trigger->fixtures.empty()) return;
    b2DistanceProxy piece;
    piece.Set(m_trigger->fixtures[0]->GetShape(), 0);
    b2Vec2 corner = b2Mul(m_trigger->box->GetTransform(), piece.m_vertices[0]);
    if (!ground.HasInside(corner)) return;
    Encounter& encounter = With(ground);
    if (encounter.end) return;
    encounter.end = Gap{0, {}, FromBox(corner)};
    if (!encounter.meeting) encounter.meeting = Meeting{0, *encounter.end};
}

void TriggerSweep::Add(const Encounter& encounter) {
    Touch touch(*m_trigger, *encounter.other, true);
    // A touch that goes on is told with the gap at the end of the step, a new one with that of its
    // first moment. A pair that met at time 0.3 and is apart at the end becomes past.
    const Gap& gap = encounter.wasTouching || !encounter.meeting ? *encounter.end : encounter.meeting->gap;
    touch.time = encounter.wasTouching ? 0 : encounter.meeting->time;
    touch.isPast = !encounter.end;
    touch.contact.normal = touch.first == m_trigger ? gap.normal : -gap.normal;
    touch.contact.distance = gap.distance;
    touch.contact.AddPoint(gap.point);
    touch.contact.relativeVelocity = touch.VelocityBefore();
    m_found->push_back(touch);
}
