/*
 * Gathers figures on both cars while a fight is on, one fixed step at a time. The bots are looked
 * up once at the first run, and each step sends a bot's car through three watchers that write to
 * the `Side` of its player number. The watchers compare the present state with what the last step
 * left there, so they rely on being called in each step of the fight. A fight that goes on too
 * long ends the whole program with an error.
 */
#include "game/arena/runs/FightMeter.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/device/Application.h"
#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "game/arena/ArenaController.h"
#include "game/bots/BotContext.h"
#include "game/cars/body/Car.h"
#include "game/cars/moves/Jump.h"
#include "game/cars/moves/Stomp.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"

static const Known<FightMeter> known("FightMeter");

FightMeter& FightMeter::Add() {
    // Sits on the arena controller's object, so that controller has to exist by now.
    return Create<FightMeter>("FightMeter", &ArenaController::m_instance->object());
}

void FightMeter::SeedFight(size_t foughtBefore) {
    // With a base seed of 100, the third fight gets 102; a run started with seed 102 has the same
    // random numbers in its first fight.
    m_seed = Application::seed() + foughtBefore;
    Random::Game().Seed(m_seed);
}

void FightMeter::OnFirstRun() {
    for (BotContext* bot : FindAll<BotContext>()) m_bots.emplace_back(bot);
}

void FightMeter::OnFixedStep() {
    ArenaController* arena = ArenaController::m_instance;
    // Steps before the start and after the result don't count, or waiting cars would add to the
    // times of standing.
    if (!arena || !arena->IsFightStarted() || arena->IsResultShown()) return;
    constexpr float tooLong = 180;
    if (arena->fightTime() > tooLong) {
        Log::Error("{0} against {1} never ends, seed {2}", arena->_player1Car->_carId(),
                   arena->_player2Car->_carId(), std::to_string(m_seed));
        // Its own exit code tells an endless fight from a refused option, which quits with 2.
        return Application::Quit(3);
    }
    float dt = GameComponentsLocator::Get<TimeController>()->FixedDeltaTime();
    for (BotContext* bot : m_bots) {
        // Bots and cars are held by `Ref` and may be gone, so they are tested anew in each step.
        if (!bot || !bot->botCar || !bot->opponentCar) continue;
        Side& side = m_sides[bot->botCar->playerNumber() - 1];
        WatchCar(*bot->botCar, side, dt);
        WatchMoves(*bot->botCar, side);
        WatchBot(*bot, side, dt);
    }
}

void FightMeter::WatchCar(Car& car, Side& side, float dt) {
    // Health begins at 0 in `Side`, so the first step only records the full value. Later a fall
    // from 100 to 90 adds 10 to the source of the last hit.
    bool isHurt = car._health() < side.health;
    if (isHurt) side.damage[car.lastHitBy()] += side.health - car._health();
    side.health = car._health();
    bool isHit = isHurt && car.lastHitBy() == "opponent";
    // Counts only the step in which a hit begins: hurt, hurt, unhurt, hurt makes two hits.
    side.hits += isHit && !side.isBeingHit;
    side.isBeingHit = isHit;
    constexpr float still = 0.5f;
    if (car.mainRigidbody()->velocity().SquaredLength() < still * still) side.standing += dt;
    constexpr float spotSize = 3;
    side.onSpot += dt;
    // The spot is a fixed anchor: driving to and fro within 3 units of it still counts as staying,
    // and only going farther sets a new one.
    if (Distance(car.position().flat(), side.spot) > spotSize) {
        side.spot = car.position().flat();
        side.onSpot = 0;
    }
    side.longestOnSpot = std::max(side.longestOnSpot, side.onSpot);
    side.aloft = car.isInTheAirWithoutHysteresis() ? side.aloft + dt : 0;
    side.longestAloft = std::max(side.longestAloft, side.aloft);
}

void FightMeter::WatchMoves(Car& car, Side& side) {
    if (!car.jump() || !car.stomp()) return;
    int jumps = car.jump()->usageCount(), stomps = car.stomp()->usageCount();
    // A new jump takes the present stomps as its base: with 4 at the jump and 6 later, that jump
    // had 2.
    if (jumps != side.jumps) side.stompsBefore = stomps;
    side.jumps = jumps;
    side.mostStomps = std::max(side.mostStomps, stomps - side.stompsBefore);
}

void FightMeter::WatchBot(const BotContext& bot, Side& side, float dt) {
    side.dodges = bot.dodges;
    float own = bot.botCar->position().x;
    // The band means places on the x axis or distances to the opponent. For a band of 5 to 10, a
    // car at 2 with its opponent at -6 is 8 away and counts.
    float place = bot.absoluteLocation ? own : std::abs(bot.opponentCar->position().x - own);
    if (place >= bot.targetNearDistance && place <= bot.targetFarDistance) side.inBand += dt;
}
