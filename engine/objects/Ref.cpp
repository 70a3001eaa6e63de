/*
 * Ends the Token that a Living shares with its references: whoever lets go last deletes it.
 */
#include "engine/objects/Ref.h"

Living::~Living() {
    m_life->isAlive = false;
    m_life->who = nullptr;
    if (--m_life->holders == 0) delete m_life;
}

void RefBase::Release() {
    if (m_life && --m_life->holders == 0) delete m_life;
}
