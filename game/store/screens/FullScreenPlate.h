#pragma once

#include <memory>

#include "engine/objects/Component.h"
#include "game/store/screens/Buying.h"

class ShowHideController;
namespace Canvases {
class Token;
}

/// A scene that sells one thing: it covers the screens behind it, hides them meanwhile, and closes once.
class FullScreenPlate : public Component {
public:
    /// The scene ends when it has hidden.
    void Close();
    // Called by the clips; the background is the screens behind
    void OnBackgroundHidden();
    void OnBackgroundShown();

    static void Describe(auto& plate) {
        plate.Needed("m_showHideController", &FullScreenPlate::m_showHideController);
        plate("OnBackgroundHidden", &FullScreenPlate::OnBackgroundHidden);
        plate("OnBackgroundShown", &FullScreenPlate::OnBackgroundShown);
    }

protected:
    void Show();

    bool m_closing = false;
    Buying m_buying;

private:
    Ref<ShowHideController> m_showHideController;
    std::shared_ptr<Canvases::Token> m_hideCanvasesToken;
};
