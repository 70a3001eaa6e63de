/*
 * Passes the sound's key to whoever set `onDestroy`; without a callback, destruction goes
 * unreported.
 */
#include "game/core/audio/AudioObjLifeObserver.h"

#include "engine/objects/Known.h"

namespace VAudioBank {

static const Known<AudioObjLifeObserver> known("AudioObjLifeObserver");

void AudioObjLifeObserver::OnDestroy() {
    if (onDestroy) onDestroy(audioSourceID);
}

}  // namespace VAudioBank
