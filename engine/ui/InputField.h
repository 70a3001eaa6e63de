#pragma once

#include <string>

#include "engine/objects/Event.h"
#include "engine/ui/Control.h"

class Label;

/// A line of text that the player types.
class InputField : public Control, public PointerClick {
public:
    const std::string& text() const { return m_text; }
    /// The caret keeps its distance from the end.
    void text(std::string_view value);
    /// Most letters it takes, 0 for any number.
    int limit() const { return m_limit; }
    void limit(int value) { m_limit = value; }

    /// Receives what is typed, and on phones has the keyboard shown.
    bool isFocused() const;
    void Focus();
    void LeaveFocus();
    /// Letters before the caret.
    int caret() const { return m_caret; }
    void caret(int value);

    /// Only when the text is another one. A handler may rewrite it.
    Event<const std::string&> changed;
    /// The player ended the entry.
    Event<> entered;

    bool isSelected() const override { return isFocused(); }

    void OnPointerClick(const Pointer& pointer) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    static void Describe(auto& field) {
        Control::Describe(field);
        field("label", &InputField::m_label);
        field("placeholder", &InputField::m_placeholder);
        field("caretMark", &InputField::m_caretMark);
        field("text", &InputField::m_text);
        field("limit", &InputField::m_limit);
        field("changed", &InputField::changed);
        field("entered", &InputField::entered);
    }

private:
    void Type(char32_t letter);
    void TakeKeys();
    void Show();
    void ShowCaret();

    Ref<Label> m_label;
    Ref<Object> m_placeholder;  // seen while there is no text
    Ref<Object> m_caretMark;    // a child of the label
    std::string m_text;
    int m_limit = 0;
    int m_caret = 0;
    float m_blink = 0;   // seconds since the caret moved
    float m_scroll = 0;  // how far a long text has moved to the left
};
