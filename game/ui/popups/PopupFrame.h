#pragma once

#include <memory>

#include "engine/time/Task.h"
#include "game/ui/canvases/CanvasManager.h"
#include "game/ui/popups/BasePopupVisualController.h"
#include "game/ui/widgets/ShowHideController.h"

namespace Popups {

/// What every popup does, whatever it shows and answers: it fills its canvas, hides the screens behind it
/// while it stands, and closes once.
class PopupFrame : public Component {
public:
    void OnDestroy() override;

    static void Describe(auto& popup) {
        popup("m_baseVisualController", &PopupFrame::m_baseVisualController);
        popup("m_backgroundButton", &PopupFrame::m_backgroundButton);
        popup("Close", &PopupFrame::Close);
    }

    virtual void Close();

protected:
    virtual void InitListeners();
    /// Any button closes; remember here which one it was.
    virtual void OnButton(BasePopupButtonType buttonType) { Close(); }
    virtual void OnShown();
    virtual void OnClosed();

    void FillParent();
    ShowHideController& showHideController();

    Ref<BasePopupVisualController> m_baseVisualController;
    Ref<Button> m_backgroundButton;  // as large as the screen, closes when touched
    TaskSource<> m_task;             // ends when the popup has hidden

private:
    /// Does nothing before the popup is shown: that tap was meant for what has opened it.
    void OnBackground();

    Ref<ShowHideController> m_showHideController;
    bool m_isShown = false;
    bool m_alreadyClosed = false;
    std::shared_ptr<Canvases::Token> m_hideCanvasesToken;
    std::shared_ptr<void> m_afterimage;
};

}  // namespace Popups
