#pragma once

#include "engine/base/Color.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

class Button;
class Label;

/// One button of a `TabContainer`, with its title and badge. It is as wide as its title with the margins.
class TabButton : public Component {
public:
    /// The badge is seen unless this is 0.
    int markValue() const { return m_markValue; }
    void markValue(int value);
    bool isSelected() const { return m_isSelected; }
    void isSelected(bool value);
    const std::string& titleText() const { return m_titleText; }
    void titleText(const std::string& value);
    /// Reads the width of the text; written, it gives the text margins up to that width.
    float preferredTitleWidth() const;
    void preferredTitleWidth(float value);
    /// The margins change with it.
    float titleFontSize() const;
    void titleFontSize(float value);

    /// Takes the width that its title asks for, at once.
    void Rebuild();

    Event<TabButton*>& onPressed() { return m_onPressed; }
    void OnButtonPressed() { m_onPressed(this); }

    void OnFirstRun() override;

    static void Describe(auto& tab) {
        tab.Needed("m_activeBackground", &TabButton::m_activeBackground);
        tab.Needed("m_inactiveBackground", &TabButton::m_inactiveBackground);
        tab.Needed("m_title", &TabButton::m_title);
        tab.Needed("m_button", &TabButton::m_button);
        tab.Needed("m_mark", &TabButton::m_mark);
        tab.Needed("m_markText", &TabButton::m_markText);
        tab.Needed("m_markSign", &TabButton::m_markSign);
        tab("m_markValue", &TabButton::m_markValue);
        tab("m_showMarkValue", &TabButton::m_showMarkValue);
        tab("m_isSelected", &TabButton::m_isSelected);
        tab("m_activeTitleColor", &TabButton::m_activeTitleColor);
        tab("m_inactiveTitleColor", &TabButton::m_inactiveTitleColor);
        tab("m_titleText", &TabButton::m_titleText);
        tab("OnButtonPressed", &TabButton::OnButtonPressed);
    }

private:
    Ref<Object> m_activeBackground;
    Ref<Object> m_inactiveBackground;
    Ref<Label> m_title;
    Ref<Button> m_button;
    Ref<Object> m_mark;
    Ref<Label> m_markText;
    Ref<Object> m_markSign;
    int m_markValue = 0;
    bool m_showMarkValue = true;  // or else the sign
    bool m_isSelected = false;
    Color m_activeTitleColor;
    Color m_inactiveTitleColor;
    std::string m_titleText;
    Event<TabButton*> m_onPressed;
};
