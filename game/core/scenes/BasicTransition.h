#pragma once

#include "engine/objects/Component.h"

namespace VSceneManagement {

/// Base of a picture that covers the change from one screen to the next.
class BasicTransition : public Component {
public:
    /// Called again and again while scenes open and close.
    virtual void activateTransitionScreen() = 0;
    virtual void deactivateTransitionScreen() = 0;

    void OnEnable() override;
    void OnDisable() override;

private:
    void onGeneralProgressUpdate() { activateTransitionScreen(); }
    void onComplete() { deactivateTransitionScreen(); }
};

}  // namespace VSceneManagement
