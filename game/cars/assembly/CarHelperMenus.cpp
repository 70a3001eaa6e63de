// What menus do with cars.
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"

void CarHelper::RemovePhysicsComponents(Car& car) {
    auto remove = [](const auto& components) {
        for (Component* one : components) Destroy(one);
    };
    remove(car.object().GetAllBelow<Joint>(true));
    remove(car.object().GetAllBelow<Collider>(true));
    remove(car.object().GetAllBelow<Body>(true));
}
