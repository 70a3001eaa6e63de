#include "game/cars/body/CarPart.h"

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Layers.h"
#include "game/cars/body/Car.h"

static const Known<CarPart> known("CarPart");

Collider* CarPart::partCollider() {
    if (!m_collider) m_collider = object().Get<Collider>();
    return m_collider;
}

void CarPart::SetCar(Car* car) {
    _car = car;
    object().layer(LayerOf(*car, "Body"));
}

int CarPart::LayerOf(const Car& car, std::string_view kind) {
    return std::max(Layers::Named(Format("Player{0}{1}", car.playerNumber(), kind)), 0);
}

bool CarPart::IsDangerZone(const Object& object) {
    return object.tag() == "DangerZone" || object.tag() == "DangerReverseZone";
}

void CarPart::OnContactBegin(const Contact& contact) {
    if (_partType == PartType::WeaponClose) return;
    Object& other = contact.other->object();
    const std::string& tag = other.tag();
    if (tag == "ReverseWall" || tag == "DangerReverseZone")
        _car->ChangeDirection(object().position().x > other.position().x ? 1 : -1);
    else if (tag == "Floor" && _partType == PartType::Body)
        ++m_floorCollision;
    else if (tag == "DeathZone")
        _car->EnterKillZone();
}

void CarPart::OnContactStay(const Contact& contact) {
    Object& other = contact.other->object();
    if (_partType != PartType::WeaponClose && IsDangerZone(other)) _car->InDangerZone(other, &contact);
}

void CarPart::OnContactEnd(const Contact& contact) {
    if (_partType == PartType::Body && contact.other->object().tag() == "Floor") --m_floorCollision;
}

void CarPart::OnTriggerStay(const Contact& contact) {
    Object& other = contact.other->object();
    if (IsDangerZone(other)) _car->InDangerZone(other, nullptr);
}

void CarPart::OnTriggerEnter(const Contact& contact) {
    if (_partType == PartType::WeaponClose) return;
    Object& other = contact.other->object();
    if (other.tag() == "DeathZone") _car->EnterKillZone();
}
