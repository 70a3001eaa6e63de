/*
 * Runs one rocket of an air strike by a clock that Init sets to zero. Init picks a target near the
 * opponent and a start in the sky, holds the rocket still with its collider off and shows the beam
 * of the owner. PluginUpdate then takes it through the stages: the beam marks the place, a pause
 * follows, InitMissile sends the rocket along the same line, and shortly afterwards its collider
 * comes on. RemoveToPool undoes what Init changed, so that the rocket can be used again at any
 * stage.
 */
#include "game/cars/shots/AirStrikeMissile.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/TrailRenderer.h"
#include "engine/objects/Known.h"
#include "engine/physics/Physics.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/BeamRenderer.h"
#include "game/cars/shots/WeaponProjectile.h"

static const Known<AirStrikeMissile> known("AirStrikeMissile");

static constexpr float alone = 0.15f;  // seconds that a rocket takes to leave the others behind

void AirStrikeMissile::OnCreate() {
    m_trails = object().GetAllBelow<TrailRenderer>(true);
}

Car* AirStrikeMissile::OpponentCar() const {
    Ref<ArenaController>& arena = ArenaController::m_instance;
    return arena ? arena->GetOpponentCar(m_controller->playerNumber()) : nullptr;
}

// Player 1 has the first beam and any other number the second. The result is null when the list is
// too short, so callers check it.
BeamRenderer* AirStrikeMissile::beam() const {
    size_t owner = m_controller->playerNumber() == 1 ? 0 : 1;
    return owner < m_beamRenderers.size() ? m_beamRenderers[owner].get() : nullptr;
}

void AirStrikeMissile::Init() {
    m_time = 0;
    ChoosePlaces();
    object().position(m_startPosition);
    m_controller->velocity({});
    // All rockets of both players start from one place and shall not meet there.
    m_controller->collider()->enabled(false);
    // The rocket has just been moved to its start; without this the trails would draw a streak
    // from where it was last.
    for (auto* trail : m_trails) trail->Clear();
    if (!beam()) return;
    beam()->object().active(true);
    beam()->Appear();
    UpdateBeam(0);
}

void AirStrikeMissile::RemoveToPool() {
    // The rocket may go back before its collider came on again.
    m_controller->collider()->enabled(true);
    if (!beam()) return;
    // Appear does nothing while an earlier appearance is still running, so the beam's times are
    // dropped here for the next use.
    beam()->Clear();
    beam()->object().active(false);
}

void AirStrikeMissile::ChoosePlaces() {
    const auto& settings = m_controller->AirStrikeSettings();
    Car* opponent = OpponentCar();
    if (!settings || !opponent) return;
    Vector2 car = opponent->position().flat();
    auto facing = static_cast<float>(opponent->direction());
    auto offset = settings->SpawnEnemyOffsetRange();
    // The offsets follow the way the opponent faces: with a car at x 10, offsets 2 to 4 and a
    // facing of -1, the target lies between 8 and 6.
    m_targetPosition =
        Ranges::RangeVector2{car + Vector2{offset.min * facing, 0}, car + Vector2{offset.max * facing, 0}}
            .randomValue();
    m_startPosition = {0, settings->SpawnHeight()};
    // The arena needs no check here, since the opponent was found through it. With the death wall
    // active the rocket falls straight down.
    if (ArenaController::m_instance->DeathWallActivated()) {
        m_startPosition.x = m_targetPosition.x;
    } else {
        Vector2 way = m_targetPosition - m_startPosition;
        float slope = AngleBetween(-90, way.Angle());
        float steepest = settings->MaxSlopeInDegrees();
        // Too flat a way is turned about the target, which stays put while the start moves. With a
        // slope of 50 degrees from straight down and a limit of 30, it is turned back by 20 and
        // keeps its length.
        if (std::abs(slope) >= steepest)
            m_startPosition = m_targetPosition - way.Turned(std::clamp(slope, -steepest, steepest) - slope);
    }
    m_direction = (m_targetPosition - m_startPosition).Normalized();
}

void AirStrikeMissile::PluginUpdate(float dt) {
    const auto& settings = m_controller->AirStrikeSettings();
    if (!settings) return;
    float before = m_time;
    m_time += dt;
    float marked = settings->BeamStateDuration();
    // With a beam of 1 s and a pause of 0.5 s, the rocket starts at 1.5 s and can hit from 1.65 s
    // on.
    float falls = marked + settings->DurationBetweenBeamAndRocket();
    // What takes no time at all is over with the first frame.
    auto passes = [&](float moment) { return m_time >= moment && (before < moment || before == 0); };
    if (m_time < marked) {
        // Begins early enough for the beam to have run out when its time is over. Later calls in
        // this stretch are ignored by Disappear.
        if (beam() && m_time >= marked - beam()->DisappearingDuration()) beam()->Disappear();
        UpdateBeam(dt);
    } else if (passes(marked) && beam()) {
        beam()->object().active(false);
    }
    if (passes(falls)) InitMissile();
    if (m_time >= falls + alone) m_controller->collider()->enabled(true);
}

void AirStrikeMissile::UpdateBeam(float dt) {
    if (!beam()) return;
    beam()->UpdateBeam(dt);
    RayHit hit = Physics::Ray(m_startPosition, m_direction, INFINITY, Layers::Mask(m_beamCollisionMask));
    // The beam ends at the first thing it meets on its layers, or at the target if it meets
    // nothing.
    beam()->SetPoints(m_startPosition, hit ? hit.point : m_targetPosition);
}

void AirStrikeMissile::InitMissile() {
    // The sign of the speed is dropped, so a negative one cannot send the rocket back up.
    m_controller->velocity(m_direction * std::abs(m_controller->startSpeed()));
}
