/*
 * Times the blast of a destroyed car and then lets the match go on. Taking it from the pool starts
 * shake, sound and a count of game time; at _explodeTime it runs the stored continuation and
 * returns to the pool.
 */
#include "game/cars/body/CarExplosion.h"

#include "engine/objects/Known.h"
#include "game/cars/effects/AddShake.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"
#include "game/core/audio/AudioController.h"

static const Known<CarExplosion> known("CarExplosion");

void CarExplosion::OnGetFromPool() {
    VfxPoolObject::OnGetFromPool();
    EventManager::Raise(AddShake(AddShake::ShakeAmount::carExplosion, AddShake::Delay::CarExplosion));
    AudioController::Play(AudioIds::MachineExplodes);
    m_time = 0;
    m_exploded = false;
}

void CarExplosion::OnRemoveToPool() {
    VfxPoolObject::OnRemoveToPool();
    _onExplode = nullptr;
}

void CarExplosion::Side(int playerNumber) {
    int side = 0;
    // Panels count from 1, so 2 shows the second alone and 0 hides them all.
    for (auto& panels : m_panels) panels->active(++side == playerNumber);
}

void CarExplosion::OnFrame() {
    TimeController* clock = GameComponentsLocator::Get<TimeController>();
    if (m_exploded || !clock) return;
    m_time += clock->DeltaTime();
    if (_explodeTime <= m_time) ExplosionEnded();
}

void CarExplosion::ExplosionEnded() {
    m_exploded = true;
    // The member is emptied before the call, so the continuation may store a new one without it
    // being lost.
    if (auto continuation = std::exchange(_onExplode, nullptr)) continuation();
    // A new fight, begun meanwhile, has put everything back already.
    if (m_poolObject->currentPoolStatus() == PoolObject::Status::OnScene) RemoveToPool();
}
