/*
 * Publishes the latest holder and lets its object outlive changes of scene.
 */
#include "game/arena/ArenaMockHolder.h"

#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"

static const Known<ArenaMockHolder> known("ArenaMockHolder");

void ArenaMockHolder::OnCreate() {
    _instance = this;
    Scenes::MakePersistent(object());
}
