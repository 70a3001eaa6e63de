#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/ui/Alignment.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutValues.h"
#include "engine/ui/Sides.h"
#include "engine/ui/TextLayout.h"

/// Text in the interface. In the world its object has a canvas of its own.
///
/// It understands `<sprite name=Coin>` (with `tint=1` in the text's colour), `<link=ID>`, `<color=#RRGGBB>`
/// or a colour's name, `<size=60%>`, `<b>` and their ends. Whatever else looks like a tag is shown.
class Label : public Graphic, public LayoutValues {
public:
    using Overflow = TextLayout::Overflow;

    const std::string& text() const { return m_text; }
    void text(std::string_view value);
    /// "Roboto Black Italic" or "Roboto Condensed Bold".
    const std::string& font() const { return m_font; }
    void font(std::string_view value);
    /// Of the letters, in canvas units. With `autoSize` it is the largest between `minSize` and `maxSize` at
    /// which the text fits.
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
    /// Text in the middle stands with its capitals in the middle.
    Alignment alignment() const { return m_alignment; }
    void alignment(Alignment value);
    bool wraps() const { return m_wraps; }
    void wraps(bool value);
    /// With `autoSize` and `wraps`: gets as small as it may before it breaks into lines.
    bool shrinksFirst() const { return m_shrinksFirst; }
    void shrinksFirst(bool value);
    Overflow overflow() const { return m_overflow; }
    void overflow(Overflow value);
    /// A part of the font's own distance between lines.
    float lineSpacing() const { return m_lineSpacing; }
    void lineSpacing(float value);
    /// Height of inline pictures, as a part of the size.
    float iconSize() const { return m_iconSize; }
    void iconSize(float value);

    // Around the letters, in canvas units at the size `size`: the width to each side, up to a sixth of the
    // size, and where a second outline lies below the first.
    float outline() const { return m_outline; }
    void outline(float value);
    Color outlineColor() const { return m_outlineColor; }
    void outlineColor(Color value);
    Vector2 underlay() const { return m_underlay; }
    void underlay(Vector2 value);
    /// Multiplied with the material's "_UnderlayColor".
    Color underlayColor() const { return m_underlayColor; }
    void underlayColor(Color value);

    // Measures of the text as it is now; no picture is needed.
    /// Of the widest line.
    float textWidth();
    /// What the lines cover, in the object's own coordinates.
    Box textBounds();
    /// The size in use.
    float usedSize();

    float minWidth() const override { return 0; }
    float preferredWidth() const override;
    float minHeight() const override { return 0; }
    float preferredHeight() const override;

    /// Where the line's foot is before a byte of the text without its tags, in the object's own coordinates.
    Vector2 PlaceOf(size_t byte);
    /// The ID of the link under a pixel of the screen, or "".
    std::string LinkAt(Vector2 screen);

    /// Foreign text that is shown as it is, whatever it contains: names, messages from servers.
    static std::string Escape(std::string_view text) { return MarkedText::Escape(text); }
    /// Whether the fonts have this character.
    static bool CanDraw(char32_t character) { return Font::CanDraw(character); }

    Texture* texture() const override { return &Font::texture(); }
    void Draw(Painter& painter, const Matrix& place) override;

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
        label("shrinksFirst", &Label::shrinksFirst, &Label::shrinksFirst);
        label("overflow", &Label::overflow, &Label::overflow);
        label("lineSpacing", &Label::lineSpacing, &Label::lineSpacing);
        label("iconSize", &Label::iconSize, &Label::iconSize);
        label("outline", &Label::outline, &Label::outline);
        label("outlineColor", &Label::outlineColor, &Label::outlineColor);
        label("underlay", &Label::underlay, &Label::underlay);
        label("underlayColor", &Label::underlayColor, &Label::underlayColor);
    }

protected:
    void Build(Mesh& mesh) override;
    const char* usualShader() const override { return "label"; }

private:
    /// A picture between the letters, which lies on another texture.
    struct Icon {
        Texture* texture;
        Mesh mesh;
    };
    struct Layer {
        Vector2 offset;
        float edge;  // the distance at which the layer ends
        float kind;  // 0 for the letters, 1 for their outline, 2 for the underlay
        Color color;
    };

    template <class T>
    void Change(T& field, T value, bool isShaped = false);
    void Read() const;
    /// Brings lines and size up to date with everything that they depend on.
    const TextLayout& Arranged();
    Box Room() const;
    /// Where the first line's top left corner lies.
    Vector2 Start(const TextLayout::Line& line) const;
    void AddLayer(Mesh& mesh, const Layer& layer);
    void AddGlyph(Mesh& mesh, const Font::Glyph& glyph, Vector2 pen, float size, const Layer& layer,
                  const Color& color, bool isBold);
    void AddIcons();

    std::string m_text;
    std::string m_font = "Roboto Condensed Bold";
    float m_size = 22;
    bool m_autoSize = false;
    float m_minSize = 18;
    float m_maxSize = 72;
    Sides m_margins;
    Alignment m_alignment = Alignment::MiddleCenter;
    bool m_wraps = false;
    bool m_shrinksFirst = false;
    Overflow m_overflow = Overflow::Show;
    float m_lineSpacing = 1;
    float m_iconSize = 1.5f;
    float m_outline = 0;
    Color m_outlineColor = {0x17 / 255.0f, 0x1b / 255.0f, 0x33 / 255.0f, 1};
    Vector2 m_underlay;
    Color m_underlayColor = {0, 0, 0, 0};

    mutable bool m_isUnread = true;
    mutable bool m_isUnarranged = true;
    mutable TextLayout m_layout;
    TextLayout::Settings m_arranged;
    std::vector<Icon> m_icons;
};
