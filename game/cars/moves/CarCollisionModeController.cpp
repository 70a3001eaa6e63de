/*
 * Switches the bodies' detection only when the first token is taken or the last one released. Each
 * token calls back on release, which removes it from m_tokens before UpdateMode compares the
 * counts.
 */
#include "game/cars/moves/CarCollisionModeController.h"

#include "engine/objects/Known.h"
#include "engine/physics/Body.h"
#include "game/cars/body/Car.h"

namespace Gameplay::Cars {

static const Known<CarCollisionModeController> known("CarCollisionModeController");

std::shared_ptr<CarCollisionModeController::Token> CarCollisionModeController::SetContinuousMode() {
    Ref<CarCollisionModeController> self = this;
    // A token may outlive the controller, so the callback checks the reference first.
    auto token = std::make_shared<InnerToken>([self](InnerToken* released) {
        if (self) self->OnTokenReleased(released);
    });
    m_tokens.push_back(token.get());
    UpdateMode(1);
    return token;
}

void CarCollisionModeController::OnTokenReleased(InnerToken* token) {
    std::erase(m_tokens, token);
    UpdateMode(-1);
}

void CarCollisionModeController::UpdateMode(int delta) {
    int count = static_cast<int>(m_tokens.size());
    bool isContinuous = count > 0;
    // The list has already changed, so subtracting delta gives the earlier count: 1 - 1 = 0 for
    // the first token, 0 + 1 = 1 after the last release.
    bool wasContinuous = count - delta > 0;
    if (isContinuous == wasContinuous || !m_car) return;
    for (Body* body : m_car->bodies())
        body->detection(isContinuous ? Body::Detection::Continuous : Body::Detection::Discrete);
}

void CarCollisionModeController::InnerToken::Release() {
    if (auto onReleased = std::exchange(m_onTokenReleased, nullptr)) onReleased(this);
}

}  // namespace Gameplay::Cars
