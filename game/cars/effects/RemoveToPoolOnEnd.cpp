/*
 * Finds the parent's PoolObject when authored and returns it once the particles stop; with no
 * parent or PoolObject nothing happens.
 */
#include "game/cars/effects/RemoveToPoolOnEnd.h"

#include "engine/objects/Known.h"

static const Known<RemoveToPoolOnEnd> known("RemoveToPoolOnEnd");

void RemoveToPoolOnEnd::OnAuthored() {
    if (object().parent()) m_poolOjbect = object().parent()->Get<PoolObject>();
}

void RemoveToPoolOnEnd::OnParticlesStopped() {
    if (m_poolOjbect) m_poolOjbect->RemoveToPool();
}
