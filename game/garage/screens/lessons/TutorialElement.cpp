/*
 * Decides for a lesson when it may be shown and when the player has done what it teaches. The
 * controller makes one Specimen, a spawned copy of the selected car, and passes it to CanStart for
 * each lesson in turn. During a fight it asks WasDoneBy about the player's real car instead. Both
 * switch on step, so a new stage needs a case in CanStart to be shown at all, and one in WasDoneBy
 * to close early.
 */
#include "game/garage/screens/lessons/TutorialElement.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"
#include "game/cars/moves/Dash.h"
#include "game/cars/moves/Jump.h"
#include "game/cars/moves/Stomp.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/WeaponChargeBehaviour.h"
#include "game/configuration/Config.h"
#include "game/garage/cars/CarsManager.h"
#include "game/player/Player.h"

static const Known<TutorialElement> known("TutorialElement");

namespace {

constexpr int levelOfThoseWhoUpgrade = 5;

// Both are needed: a charge that raises speed, and shots that drop as they fly.
bool ThrowsFurtherWhenHeld(const CarPartWeapon* weapon) {
    auto* charge = weapon->chargeBehaviour();
    return charge && charge->CanCharge(WeaponChargeBehaviour::ParameterType::Speed) &&
           weapon->_weaponDrop > 0;
}

bool IsShield(const CarPartWeapon* gadget) {
    return gadget->shieldBehaviour();
}

}  // namespace

TutorialElement::Specimen::Specimen() {
    const std::string& id = Player::progress().campaignSelectedCar;
    // Without a preset car stays null, and the lessons that inspect the car then cannot start.
    if (!Config::Instance()->GetPresetSettings(id)) return;
    car = CarHelper::SpawnPresetCar(id, true, CarsManager::GetCarLevel(id), false);
    car->mode(GameplayElementMode::UI);
}

TutorialElement::Specimen::~Specimen() {
    if (!car) return;
    // At once: what is destroyed stays in the world until the frame ends.
    car->object().active(false);
    Destroy(&car->object());
}

bool TutorialElement::CanStart(const Specimen& selected) const {
    const Car* car = selected.car;
    const std::string& id = Player::progress().campaignSelectedCar;
    switch (step) {
        using enum TutorialStage;
        case WeaponChargeTutorial:
            return car && std::ranges::any_of(car->rangeWeapons(), ThrowsFurtherWhenHeld);
        case StompTutorial:
            return car && car->stomp() && car->stomp()->IsUnlocked();
        case DashTutorial:
            return car && car->dash() && car->dash()->IsUnlocked();
        case ShieldTutorial:
            return car && std::ranges::any_of(car->gadgets(), IsShield);
        // From here on the id alone decides, so these lessons do not need the spawned car.
        case PowershotTutorialNeon:
            return id == "Damage_V";
        case PowershotTutorialGunslinger:
            return id == "Damage_III";
        case PowershotTutorialBeat:
            return id == "Scout_II";
        case PowershotTutorialFirecracker:
            return id == "Damage_IV";
        case PowershotTutorialShrapnel:
            return id == "Tank_IV";
        case UpgradeTutorial:
            // A best level of 4 still gets the lesson, and 5 no longer does.
            return Player::analytics().max_car_level < levelOfThoseWhoUpgrade;
        case BasicMovementTutorial:
        case TotalRank:
        case LowRank:
        case Keys:
        case AirMovement:
        case Leagues:
        case Evolution:
            return true;
        // Stages not listed are never chosen.
        default:
            return false;
    }
}

bool TutorialElement::WasDoneBy(Car& car) const {
    const CarPartWeapon* gun = car.mainWeapon();
    bool hasFired = gun && gun->UsedInFightCount() > 0;
    Car::CarAnalytics done = car.analytics();
    switch (step) {
        using enum TutorialStage;
        case BasicMovementTutorial:
            // Both a shot and a jump are needed, in either order, since the counts stay.
            return hasFired && car.jump() && car.jump()->usageCount() > 0;
        case AirMovement:
            // Looks at this very moment rather than at a count, so it is true only while the car
            // is moving this way.
            return car.jump() && car.jump()->isMovementUsing() && !car.isStopped();
        case WeaponChargeTutorial:
        case PowershotTutorialGunslinger:
        case PowershotTutorialFirecracker:
        case PowershotTutorialShrapnel:
            return done.powershot > 0;
        case PowershotTutorialNeon:
        case PowershotTutorialBeat:
            // For these two any use of the main weapon will do, while the cases above need a
            // counted powershot.
            return hasFired;
        case StompTutorial:
            return done.stomp > 0;
        case DashTutorial:
            return done.dash > 0;
        case ShieldTutorial:
            return done.shield_used > 0;
        default:
            // The remaining lessons go by a click or by time.
            return false;
    }
}
