#include "game/garage/screens/lessons/TutorialController.h"

#include "engine/objects/Known.h"
#include "game/core/scenes/ScenesManager.h"

static const Known<TutorialController> known("TutorialController");

void TutorialController::OnEnable() {
    if (m_competitiveMode) ScenesManager::OpenGame();
}
