#pragma once

#include <string>

#include "engine/ui/Alignment.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutValues.h"
#include "engine/ui/Sides.h"

/// Text on a canvas, or in the world where no canvas is above it.
///
/// It understands `<sprite name=Coin>` (with `tint=1` in the text's colour), `<link=ID>`, `<color=#RRGGBB>`
/// or a colour's name, `<size=60%>`, `<b>` and their ends. Whatever else looks like a tag is shown.
class Label : public Graphic, public LayoutValues {
public:
    enum class Overflow { Show, Cut, Dots };

    const std::string& text() const { return m_text; }
    void text(std::string_view value);
    /// "Roboto Black Italic" or "Roboto Condensed Bold".
    const std::string& font() const { return m_font; }
    void font(std::string_view value);
    /// Height of the letters in canvas units. With `autoSize` it is chosen between `minSize` and `maxSize`:
    /// the largest at which the text fits.
    float size() const { return m_size; }
    void size(float value);
    bool autoSize() const { return m_autoSize; }
    void autoSize(bool value);
    float minSize() const { return m_minSize; }
    void minSize(float value);
    float maxSize() const { return m_maxSize; }
    void maxSize(float value);

    /// Room between the rectangle's edges and the text.
    Sides margins() const { return m_margins; }
    void margins(Sides value);
    Alignment alignment() const { return m_alignment; }
    void alignment(Alignment value);
    bool wraps() const { return m_wraps; }
    void wraps(bool value);
    Overflow overflow() const { return m_overflow; }
    void overflow(Overflow value);
    /// Between lines, as a part of the font's own distance.
    float lineSpacing() const { return m_lineSpacing; }
    void lineSpacing(float value);

    // Around the letters, as parts of the size: widths to each side, and where the underlay lies.
    float outline() const { return m_outline; }
    void outline(float value);
    Color outlineColor() const { return m_outlineColor; }
    void outlineColor(Color value);
    Vector2 underlay() const { return m_underlay; }
    void underlay(Vector2 value);
    Color underlayColor() const { return m_underlayColor; }
    void underlayColor(Color value);

    // Measures of the text as it is now; no picture is needed.
    /// From the first letter's left to the last one's right, in the widest line.
    float textWidth();
    /// What the lines cover, in the object's own coordinates.
    Box textBounds();
    /// The size in use.
    float usedSize();

    void MeasureWidth() override;
    void MeasureHeight() override;
    float minWidth() const override { return 0; }
    float preferredWidth() const override;
    float flexibleWidth() const override { return -1; }
    float minHeight() const override { return 0; }
    float preferredHeight() const override;
    float flexibleHeight() const override { return -1; }

    /// The ID of the link under a pixel of the screen, or "".
    std::string LinkAt(Vector2 screen);

    /// The text as it is, whatever it contains: for names and whatever else comes from outside.
    static std::string Escape(std::string_view text);
    /// Whether the default font or one of its fallbacks has this character.
    static bool CanDraw(char32_t character);

    Texture* texture() const override;

    static void Describe(auto& label) {
        Graphic::Describe(label);
        label("text", &Label::text, &Label::text);
        label("font", &Label::font, &Label::font);
        label("size", &Label::size, &Label::size);
        label("autoSize", &Label::autoSize, &Label::autoSize);
        label("minSize", &Label::minSize, &Label::minSize);
        label("maxSize", &Label::maxSize, &Label::maxSize);
        label("margins", &Label::margins, &Label::margins);
        label("alignment", &Label::alignment, &Label::alignment);
        label("wraps", &Label::wraps, &Label::wraps);
        label("overflow", &Label::overflow, &Label::overflow);
        label("lineSpacing", &Label::lineSpacing, &Label::lineSpacing);
        label("outline", &Label::outline, &Label::outline);
        label("outlineColor", &Label::outlineColor, &Label::outlineColor);
        label("underlay", &Label::underlay, &Label::underlay);
        label("underlayColor", &Label::underlayColor, &Label::underlayColor);
    }

protected:
    void Build(GraphicMesh& mesh) override;

private:
    std::string m_text;
    std::string m_font = "Roboto Condensed Bold";
    float m_size = 22;
    bool m_autoSize = false;
    float m_minSize = 18;
    float m_maxSize = 72;
    Sides m_margins;
    Alignment m_alignment = Alignment::MiddleCenter;
    bool m_wraps = false;
    Overflow m_overflow = Overflow::Show;
    float m_lineSpacing = 1;
    float m_outline = 0;
    Color m_outlineColor = {0x17 / 255.0f, 0x1b / 255.0f, 0x33 / 255.0f, 1};
    Vector2 m_underlay;
    Color m_underlayColor = {0, 0, 0, 0};
};
