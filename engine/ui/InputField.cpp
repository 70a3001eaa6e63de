/*
 * Lets one field at a time take typed letters, edit its text at a caret and keep that caret in
 * sight. OnFrame feeds the keys to Type, which builds a new text and hands it to the text setter;
 * there the limit, the caret, the label and the changed event are handled together. The caret
 * counts letters while the strings and the label count bytes, so ByteOf stands between them.
 */
#include "engine/ui/InputField.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Utf8.h"
#include "engine/device/Input.h"
#include "engine/device/OnScreenKeyboard.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"

namespace {

// Shared by all fields; Focus makes the former holder leave before it takes over.
Ref<InputField> focused;

// From the last letter to the middle of the caret.
constexpr float caretGap = 5;

int Count(std::string_view text) {
    return static_cast<int>(Utf8::Letters(text).size());
}

/// The byte at which a letter begins, or the end.
size_t ByteOf(std::string_view text, int letter) {
    // In "éa" letter 1 begins at byte 2, because the first letter takes two bytes.
    std::string_view rest = text;
    while (letter-- > 0 && !rest.empty()) Utf8::Next(rest);
    return text.size() - rest.size();
}

}  // namespace

void InputField::text(std::string_view value) {
    if (m_limit > 0) value = value.substr(0, ByteOf(value, m_limit));
    if (m_text == value) return;
    // Keeping the letters behind the caret serves typing and deleting alike: "ab|cd" has two
    // behind it, so "abXcd" puts the caret at 5 - 2 = 3.
    int behindCaret = Count(m_text) - m_caret;
    m_text = value;
    m_caret = std::max(Count(m_text) - behindCaret, 0);
    m_blink = 0;
    Show();
    // The handler gets a copy, because it may set the text again while it still reads what it was
    // told.
    std::string told = m_text;
    changed(told);
}

void InputField::caret(int value) {
    m_caret = std::clamp(value, 0, Count(m_text));
    m_blink = 0;
    ShowCaret();
}

bool InputField::isFocused() const {
    return focused.get() == this;
}

void InputField::Focus() {
    if (isFocused() || !isReady()) return;
    if (focused) focused->LeaveFocus();
    // Set before the caret is placed, since ShowCaret hides the mark of a field without focus. The
    // keyboard is shown after the former field has hidden it.
    focused = this;
    OnScreenKeyboard::Show();
    caret(Count(m_text));
}

void InputField::LeaveFocus() {
    if (!isFocused()) return;
    focused = nullptr;
    OnScreenKeyboard::Hide();
    ShowCaret();
}

void InputField::OnPointerClick(const Pointer& pointer) {
    bool wasFocused = isFocused();
    Focus();
    auto* canvas = object().GetAbove<Canvas>();
    // The click that brings the focus leaves the caret at the end; only a later one places it.
    if (!wasFocused || !m_label || !canvas) return;
    float x = m_label->object().toWorld().Inverse().Point(canvas->ToWorld(pointer.position)).x;
    int nearest = 0;
    auto distance = [&](int letter) { return std::abs(m_label->PlaceOf(ByteOf(m_text, letter)).x - x); };
    for (int letter = 1; letter <= Count(m_text); ++letter)
        if (distance(letter) < distance(nearest)) nearest = letter;
    caret(nearest);
}

void InputField::OnEnable() {
    Control::OnEnable();
    m_caret = Count(m_text);
    Show();
}

void InputField::OnDisable() {
    LeaveFocus();
    Control::OnDisable();
}

void InputField::Type(char32_t letter) {
    size_t at = ByteOf(m_text, m_caret);
    std::string_view before = std::string_view(m_text).substr(0, at),
                     after = std::string_view(m_text).substr(at);
    if (letter == '\n') {
        // The focus goes first, so a handler of entered can give it to a field and have it stay
        // there.
        LeaveFocus();
        entered();
    } else if (letter == '\b') {
        text(std::string(Utf8::WithoutLast(before)) + std::string(after));
    } else if (letter >= ' ' && (m_limit == 0 || Count(m_text) < m_limit)) {
        std::string typed(before);
        Utf8::Append(typed, letter);
        text(typed += after);
    }
}

void InputField::TakeKeys() {
    std::u32string typed = Utf8::Letters(Input::text());
    // Asked for each letter, so what follows a line break in the same frame is dropped.
    for (char32_t letter : typed)
        if (isFocused()) Type(letter);
    if (Input::WasPressed(Key::Left)) caret(m_caret - 1);
    if (Input::WasPressed(Key::Right)) caret(m_caret + 1);
    if (Input::WasPressed(Key::Home)) caret(0);
    if (Input::WasPressed(Key::End)) caret(Count(m_text));
    if (Input::WasPressed(Key::Delete) && m_caret < Count(m_text)) {
        // Deleting forwards is stepping over the letter and deleting backwards: "a|bc" becomes
        // "ab|c" and then "a|c".
        ++m_caret;
        Type('\b');
    }
}

void InputField::OnFrame() {
    Control::OnFrame();
    if (!isFocused()) return;
    m_blink += Clock::realFrameTime();
    TakeKeys();
    // A press anywhere else ends the entry.
    Object* under = Pointers::isDown() ? Pointers::At(Pointers::position()) : &object();
    if (!under || (under != &object() && !under->IsBelow(object()))) LeaveFocus();
    ShowCaret();
}

void InputField::Show() {
    if (m_label) m_label->text(Label::Escape(m_text));
    if (m_placeholder) m_placeholder->active(m_text.empty());
    ShowCaret();
}

void InputField::ShowCaret() {
    if (!m_label || !m_label->object().rect()) return;
    Rectangle& room = *m_label->object().rect();
    Sides margins = m_label->margins();
    // Where the caret would be without scrolling, as the label's left margin already contains the
    // scroll.
    float place = m_label->PlaceOf(ByteOf(m_text, m_caret)).x - room.box().min.x + m_scroll;
    // A long text moves so that the caret stays in sight.
    float width = room.size().x - margins.right;
    // The least scroll puts the caret at the right edge, the most at the original left margin.
    // With a width of 190, a left margin of 10 and the caret at 260 they are 70 and 250, so an
    // unscrolled text moves by 70 and the margin becomes -60.
    float least = std::max(place - width, 0.0f), most = std::max(place - margins.left - m_scroll, least);
    float scroll = isFocused() ? std::clamp(m_scroll, least, most) : 0;
    if (scroll != m_scroll) {
        margins.left += m_scroll - scroll;
        m_scroll = scroll;
        m_label->margins(margins);
    }
    if (!m_caretMark) return;
    bool isSeen = isFocused() && std::fmod(m_blink, 1.0f) < 0.5f;
    m_caretMark->active(isSeen);
    if (isSeen)
        m_caretMark->localPosition(
            Vector2{m_label->PlaceOf(ByteOf(m_text, m_caret)).x + caretGap, m_caretMark->localPosition().y});
}

static const Known<InputField> known("InputField");
