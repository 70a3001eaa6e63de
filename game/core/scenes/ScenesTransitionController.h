#pragma once

#include <memory>

#include "engine/objects/Component.h"
#include "game/core/scenes/LoadingManager.h"

/// Keeps the loading overlay up while scenes load, whoever asked for them.
class ScenesTransitionController : public Component {
public:
    void OnCreate() override;

private:
    void OnProgress(float percent);

    std::shared_ptr<LoadingManager::Token> m_loadingToken;
};
