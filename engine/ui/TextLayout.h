#pragma once

#include <vector>

#include "engine/ui/Alignment.h"
#include "engine/ui/Font.h"
#include "engine/ui/MarkedText.h"

/// A text as glyphs, arranged in lines.
class TextLayout {
public:
    enum class Overflow { Show, Cut, Dots };

    struct Settings {
        float size = 22;
        Vector2 room;
        bool wraps = false;
        Overflow overflow = Overflow::Show;
        float lineSpacing = 1;
        bool operator==(const Settings&) const = default;
    };

    struct Item {
        Font::Glyph glyph;  // lengths are parts of the font size
        float size = 1;     // a part of the text's
        int part = 0;       // of the marked text
        int icon = -1;
        bool isSpace = false;
        bool mayBreakAfter = false;
        bool endsLine = false;
    };

    struct Line {
        size_t first;
        size_t end;
        float width;     // without the spaces at its end
        float size;      // of its largest letters, as a part of the text's
        float baseline;  // from the first line's top, upwards
        bool hasDots = false;
    };

    /// `iconHeight` is a part of the font size.
    void Read(std::string_view text, const Font& font, float iconHeight);
    void Arrange(const Settings& settings);
    /// The largest size between two, in steps of 0.5, at which everything fits. It may try to fit without new
    /// lines first.
    float LargestSize(Settings settings, float min, float max, bool shrinksFirst);

    const MarkedText& text() const { return m_text; }
    const std::vector<Item>& items() const { return m_items; }
    const std::vector<Line>& lines() const { return m_lines; }
    /// Drawn at the end of lines that have dots.
    const std::vector<Font::Glyph>& dots() const { return m_dots; }

    // As arranged
    float width() const;
    float height() const;

private:
    void Shape(size_t from, size_t to, const Font& font, int part);
    bool BreakLines(const Settings& settings);
    void AddLine(size_t first, size_t end, const Settings& settings);
    void CutOff(const Settings& settings);
    /// From the top of the capitals to the lowest part of a letter.
    float InkHeight(size_t lines, float size) const;

    MarkedText m_text;
    const Font* m_font = nullptr;
    std::vector<Item> m_items;
    std::vector<Line> m_lines;
    std::vector<Font::Glyph> m_dots;
    std::vector<Font::Glyph> m_shaped;
    float m_size = 0;
};
