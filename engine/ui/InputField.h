#pragma once

#include <string>

#include "engine/objects/Event.h"
#include "engine/ui/Control.h"

class Label;

/// A line of text that the player types.
class InputField : public Control, public PointerClick {
public:
    const std::string& text() const { return m_text; }
    void text(std::string_view value);
    /// Most letters it takes, 0 for any number.
    int limit() const { return m_limit; }
    void limit(int value);

    /// Receives typed text, and on phones the keyboard that belongs to it.
    bool isFocused() const;
    void Focus();
    void LeaveFocus();
    /// Letters before the caret.
    int caret() const { return m_caret; }
    void caret(int value);

    /// Only when the text is another one. A handler may rewrite it.
    Event<const std::string&> changed;
    Event<> entered;

    void OnPointerClick(const Pointer& pointer) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    static void Describe(auto& field) {
        Control::Describe(field);
        field("label", &InputField::m_label);
        field("placeholder", &InputField::m_placeholder);
        field("caretMark", &InputField::m_caretMark);
        field("focusedSprite", &InputField::m_focusedSprite);
        field("text", &InputField::text, &InputField::text);
        field("limit", &InputField::limit, &InputField::limit);
        field("changed", &InputField::changed);
        field("entered", &InputField::entered);
    }

private:
    Ref<Label> m_label;
    Ref<Object> m_placeholder;  // seen while there is no text
    Ref<Object> m_caretMark;
    Ref<Sprite> m_focusedSprite;
    std::string m_text;
    int m_limit = 0;
    int m_caret = 0;
};
