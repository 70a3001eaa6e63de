/*
 * Gives popup code one face for title, captions and buttons, however a template is built. The
 * parts are bound by name in `Describe`; presses come in from the single buttons and go out as one
 * event that carries the kind. A caption setter switches the button areas even if its own label is
 * not bound.
 */
#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

/// Which button of a popup was pressed.
enum class BasePopupButtonType { Close = 0, Single = 1, DoubleLeft = 2, DoubleRight = 3 };

/// The title and the buttons that every popup has in some form. All parts are optional.
class BasePopupVisualController : public Component {
public:
    const std::string& titleText() const;
    void titleText(std::string_view text);
    /// Writing captions shows one button, or two.
    void singleButtonText(std::string_view text);
    // Either caption of the pair brings up the double area: writing left and then single leaves
    // the single one visible.
    void doubleLeftButtonText(std::string_view text);
    void doubleRightButtonText(std::string_view text);
    bool hasCloseButton() const;
    void hasCloseButton(bool value);

    // May be null, since a template need not have the button.
    Button* closeButton() const { return m_closeButton; }
    Button* singleButton() const { return m_singleButton; }
    Button* doubleLeftButton() const { return m_doubleLeftButton; }
    Button* doubleRightButton() const { return m_doubleRightButton; }
    Event<BasePopupButtonType>& onButtonPressed() { return m_onButtonPressed; }

    void OnFirstRun() override;

    // No part is marked `Needed`, which is why the code checks a reference before it uses it.
    static void Describe(auto& visual) {
        using Own = BasePopupVisualController;
        visual("m_title", &Own::m_title);
        visual("m_singleButtonArea", &Own::m_singleButtonArea);
        visual("m_doubleButtonsArea", &Own::m_doubleButtonsArea);
        visual("m_closeButton", &Own::m_closeButton);
        visual("m_singleButton", &Own::m_singleButton);
        visual("m_singleButtonText", &Own::m_singleButtonText);
        visual("m_doubleLeftButton", &Own::m_doubleLeftButton);
        visual("m_doubleLeftButtonText", &Own::m_doubleLeftButtonText);
        visual("m_doubleRightButton", &Own::m_doubleRightButton);
        visual("m_doubleRightButtonText", &Own::m_doubleRightButtonText);
    }

private:
    // Switches the two areas in opposite directions, so with both bound exactly one of them is on.
    void ShowSingleButton(bool isSingle);
    void Listen(Button* button, BasePopupButtonType type);

    Ref<Label> m_title;
    Ref<Object> m_singleButtonArea;
    Ref<Object> m_doubleButtonsArea;
    Ref<Button> m_closeButton;
    Ref<Button> m_singleButton;
    Ref<Label> m_singleButtonText;
    Ref<Button> m_doubleLeftButton;
    Ref<Label> m_doubleLeftButtonText;
    Ref<Button> m_doubleRightButton;
    Ref<Label> m_doubleRightButtonText;
    Event<BasePopupButtonType> m_onButtonPressed;
};
