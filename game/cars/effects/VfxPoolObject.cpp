/*
 * Lists the particle systems below the object when authored, so that they can be played, stopped
 * and tagged together. As the controller of its pool object it plays the sound when the effect is
 * taken out, and RemoveToPool leaves the farewell effect behind before handing the object back.
 */
#include "game/cars/effects/VfxPoolObject.h"

#include "engine/objects/Known.h"
#include "game/cars/effects/GameplayVFXManager.h"
#include "game/cars/effects/RemoveToPoolOnEnd.h"
#include "game/core/audio/AudioController.h"

static const Known<VfxPoolObject> known("VfxPoolObject");

void VfxPoolObject::OnAuthored() {
    m_particleSystems.clear();
    for (ParticleSystem* particles : object().GetAllBelow<ParticleSystem>(true))
        m_particleSystems.push_back(particles);
    m_endsByItself = object().GetBelow<RemoveToPoolOnEnd>(true);
    m_poolObject = object().Get<PoolObject>();
    // A controller that is already set stays in charge.
    if (m_poolObject && !m_poolObject->GetController()) m_poolObject->SetController(this);
}

void VfxPoolObject::OnGetFromPool() {
    if (m_sound != AudioIds::None) AudioController::Play(m_sound);
}

void VfxPoolObject::PlayParticles() {
    for (auto& particles : m_particleSystems)
        if (particles) particles->Play();
}

void VfxPoolObject::StopParticles() {
    for (auto& particles : m_particleSystems)
        if (particles) particles->Stop();
}

void VfxPoolObject::SetTag(std::string_view tag) {
    for (auto& particles : m_particleSystems)
        if (particles) particles->object().tag(tag);
}

void VfxPoolObject::RemoveToPool() {
    // An effect that is inactive in the tree leaves no farewell. The spawn comes before the return
    // to the pool, while the object still stands where it was seen.
    if (m_farewell && object().isActiveInTree()) {
        Vector2 scale = object().scale();
        GameplayVFXManager::SpawnVFXAtLocation(m_farewell, object().position(), 0, {scale.x, scale.y, 1});
    }
    if (m_poolObject) m_poolObject->RemoveToPool();
}
