/*
 * Registers handlers while they are enabled and turns the back key into a click on a button.
 */
#include "game/ui/back/BackHandler.h"

#include "engine/objects/Known.h"
#include "game/ui/back/BackButtonController.h"

static const Known<BackButton> known("BackButton");
static const Known<IgnoreBackButton> knownIgnoring("IgnoreBackButton");

void BackHandler::OnEnable() {
    BackButtonController::Register(*this);
}

void BackHandler::OnDisable() {
    BackButtonController::Unregister(*this);
}

void BackButton::Invoke() {
    m_button->click();
}

// Must come before Invoke, which uses the button found here without a test.
bool BackButton::canInvoke() {
    if (!m_button) m_button = Get<Button>();
    return m_button && m_button->isOn();
}
