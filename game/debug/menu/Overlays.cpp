/*
 * Refreshes the frame time and the distance between the first two cars on every frame, and
 * registers the switch for the action list.
 */
#include "game/debug/menu/Overlays.h"

#include "engine/ui/Label.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"

static const Known<FPSDisplay> knownDisplay("FPSDisplay");
static const Known<DistanceScript> knownDistance("DistanceScript");
static const Known<ActionsDebug> knownActions("ActionsDebug");

void FPSDisplay::OnFrame() {
    // Moves a tenth of the way to the newest frame: from 0, frames of 16 ms give 1.6, then 3.04.
    deltaTime += (Clock::realFrameTime() - deltaTime) * 0.1f;
    if (fpsText && deltaTime > 0)
        fpsText->text(Format("{0:0.0} ms ({1:0} fps)", deltaTime * 1000, 1 / deltaTime));
}

void DistanceScript::OnFrame() {
    ArenaController* arena = ArenaController::m_instance;
    // With fewer than two cars the objects found earlier stay in use.
    if (std::vector<Car*> cars = arena ? arena->GetCars() : std::vector<Car*>(); cars.size() >= 2) {
        if (cars[0]) obj1 = cars[0]->body();
        if (cars[1]) obj2 = cars[1]->body();
    }
    if (distanceText && obj1 && obj2)
        distanceText->text(Format("DIS {0:F1}", Distance(obj1->position().flat(), obj2->position().flat())));
}
