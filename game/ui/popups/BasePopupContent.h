#pragma once

#include <string>

#include "game/ui/popups/UnmanagedPopup.h"

class LocalizationKey;

/// Title and buttons of a popup, as texts or as keys that are looked up at once. Naming the single button or
/// one of two chooses that layout.
class BasePopupContent : public IPopupContent {
public:
    enum class Buttons { Single = 0, Double = 1 };

    const std::string& title() const { return m_title; }
    void title(std::string text) { m_title = std::move(text); }
    void titleId(const LocalizationKey& key);

    const std::string& singleButton() const { return m_singleButton; }
    void singleButton(std::string text);
    void singleButtonId(const LocalizationKey& key);
    const std::string& doubleLeftButton() const { return m_doubleLeftButton; }
    void doubleLeftButton(std::string text);
    void doubleLeftButtonId(const LocalizationKey& key);
    const std::string& doubleRightButton() const { return m_doubleRightButton; }
    void doubleRightButton(std::string text);
    void doubleRightButtonId(const LocalizationKey& key);

    bool hasCloseButton = true;
    bool hasSingleButton() const { return m_buttons == Buttons::Single; }
    bool hasDoubleButtons() const { return m_buttons == Buttons::Double; }

private:
    Buttons m_buttons = Buttons::Single;
    std::string m_title;
    std::string m_singleButton;
    std::string m_doubleLeftButton;
    std::string m_doubleRightButton;
};

/// A message or a question.
class TextPopupContent : public BasePopupContent {
public:
    const std::string& text() const { return m_text; }
    void text(std::string text) { m_text = std::move(text); }
    void textId(const LocalizationKey& key);

private:
    std::string m_text;
};
