/*
 * Signs the element up with the state controller on creation, or on its first run if none was
 * found, and turns each parameter it is told into one of two events from its template.
 */
#include "game/ui/states/UiElement.h"

#include "engine/objects/Known.h"
#include "game/core/GameComponentsLocator.h"
#include "game/ui/states/UiStateController.h"

static const Known<UiElement> known("UiElement");

void UiElement::OnCreate() {
    Register();
}

void UiElement::OnFirstRun() {
    // While a scene is being created its controller can't be found yet.
    if (!m_controller) Register();
}

void UiElement::Register() {
    m_controller = GameComponentsLocator::Get<UiStates::UiStateController>();
    if (m_controller) m_controller->Register(*this);
}

void UiElement::OnDestroy() {
    if (m_controller) m_controller->Unregister(*this);
}

void UiElement::SetParameter(UiStates::UiParameter parameter, bool isEnabled) {
    auto action = m_actions.find(parameter);
    // Its group may be told parameters for which it has no action.
    if (action == m_actions.end()) return;
    isEnabled ? action->second.onEnableAction() : action->second.onDisableAction();
}
