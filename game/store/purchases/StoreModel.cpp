/*
 * Hands out the one store model, creating it and making its object persistent whenever the held
 * reference is empty.
 */
#include "game/store/purchases/StoreModel.h"

#include "engine/scenes/Scenes.h"
#include "game/store/purchases/StoreModelImplementation.h"

StoreModel& StoreModel::Instance() {
    static Ref<StoreModel> instance;
    if (!instance) {
        instance = &Create<StoreModelImplementation>("StoreModel");
        Scenes::MakePersistent(instance->object());
    }
    return *instance;
}
