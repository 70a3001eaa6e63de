/*
 * Turns marked text into measured items and arranges them in lines. Read comes first: it fills the
 * items that the later steps index, and keeps a pointer to the font, which must live as long as
 * the layout is used. Arrange then breaks the lines and, unless the overflow is Show, drops or
 * shortens what doesn't fit. LargestSize tries out sizes on the same lines and leaves those of its
 * last try behind, so Arrange has to follow with the chosen size.
 */
#include "engine/ui/TextLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Utf8.h"

namespace {

// Sums of rounded numbers must not push a text out of the room that was made for it.
constexpr float hair = 0.01f;

// Behind inline pictures, as a part of the font size.
constexpr float iconGap = 0.15f;

constexpr char32_t softHyphen = 0xad;
constexpr char32_t zeroWidthSpace = 0x200b;

}  // namespace

void TextLayout::Read(std::string_view text, const Font& font, float iconHeight) {
    m_font = &font;
    m_text.Read(text);
    m_items.clear();
    size_t from = 0;
    auto icon = m_text.icons.begin();
    for (size_t part = 0; part < m_text.parts.size(); ++part) {
        size_t end = m_text.parts[part].end;
        // What stands before an icon is shaped first, which keeps the items in the order of the
        // text.
        while (icon != m_text.icons.end() && icon->at < end) {
            Shape(from, icon->at, font, static_cast<int>(part));
            Item item;
            Vector2 size = icon->sprite->size();
            // What follows keeps its distance.
            from = icon->at + placeOfIcon.size();
            bool isFollowed = from < m_text.plain.size() && m_text.plain[from] != ' ';
            // The width follows the sprite's proportions: at an icon height of 1 a sprite of 40 by
            // 20 is 2 wide, or 2.15 when something other than a space follows.
            item.glyph = {&font,
                          0,
                          static_cast<uint32_t>(icon->at),
                          iconHeight * size.x / size.y + (isFollowed ? iconGap : 0),
                          {}};
            item.size = m_text.parts[part].style.size;
            item.part = static_cast<int>(part);
            item.icon = static_cast<int>(icon - m_text.icons.begin());
            m_items.push_back(item);
            ++icon;
        }
        Shape(from, end, font, static_cast<int>(part));
        from = end;
    }
}

void TextLayout::Shape(size_t from, size_t to, const Font& font, int part) {
    if (from >= to) return;
    m_shaped.clear();
    font.Shape(m_text.plain, from, to, m_shaped);
    for (const Font::Glyph& glyph : m_shaped) {
        // The glyph's offset counts from the start of the whole plain text, so its letter can be
        // read back to decide where lines may break.
        std::string_view rest = std::string_view(m_text.plain).substr(glyph.at);
        char32_t letter = Utf8::Next(rest);
        Item item;
        item.glyph = glyph;
        item.size = m_text.parts[static_cast<size_t>(part)].style.size;
        item.part = part;
        item.endsLine = letter == '\n';
        item.isSpace = letter == ' ' || letter == '\t' || item.endsLine;
        item.mayBreakAfter =
            item.isSpace || letter == '-' || letter == softHyphen || letter == zeroWidthSpace;
        // A new line takes no room, whatever width the font gives it.
        if (item.endsLine) item.glyph.advance = 0;
        m_items.push_back(item);
    }
}

void TextLayout::AddLine(size_t first, size_t end, const Settings& settings) {
    Line line = {first, end, 0, 0, 0};
    float width = 0;
    for (size_t i = first; i < end; ++i) {
        width += m_items[i].glyph.advance * m_items[i].size * settings.size;
        // Spaces add to the running width, but the line's width is only noted at visible items, so
        // those at the end don't count.
        if (!m_items[i].isSpace) line.width = width;
        line.size = std::max(line.size, m_items[i].size);
    }
    // A line without items, as after a final new line, still needs a height.
    if (line.size == 0) line.size = 1;
    // Baselines run downwards as negative numbers. At size 20, with an ascent of 0.9, a line
    // height of 1.2 and plain spacing, the first two lie at -18 and -42.
    line.baseline = m_lines.empty() ? -m_font->ascent() * settings.size * line.size
                                    : m_lines.back().baseline - m_font->lineHeight() * settings.size *
                                                                    line.size * settings.lineSpacing;
    m_lines.push_back(line);
}

/// False when a word had to be torn.
bool TextLayout::BreakLines(const Settings& settings) {
    m_lines.clear();
    m_size = settings.size;
    bool isWhole = true;
    size_t first = 0, lastBreak = 0;
    float width = 0;
    for (size_t i = 0; i < m_items.size(); ++i) {
        const Item& item = m_items[i];
        width += item.glyph.advance * item.size * settings.size;
        // Spaces may hang over the edge. Demanding `i > first` leaves at least one item on each
        // line, so the loop gets on even in a room narrower than a letter.
        if (settings.wraps && !item.isSpace && width > settings.room.x + hair && i > first) {
            isWhole &= lastBreak > first;
            // Without a break since the line began, the word is torn right before the item that is
            // too much.
            size_t end = lastBreak > first ? lastBreak : i;
            AddLine(first, end, settings);
            first = lastBreak = end;
            width = 0;
            // The loop's own step then lands on the new line's first item, and the word carried
            // over is measured again. In "ab cde" with room for five equal letters, the e is too
            // much, the last break is 3, and work goes on at the c.
            i = end - 1;
            continue;
        }
        if (item.mayBreakAfter) lastBreak = i + 1;
        if (!item.endsLine) continue;
        AddLine(first, i + 1, settings);
        first = lastBreak = i + 1;
        width = 0;
    }
    // A text that ends with a new line has an empty last one.
    if (first < m_items.size() || m_items.empty() || m_items.back().endsLine)
        AddLine(first, m_items.size(), settings);
    return isWhole;
}

// Needs at least one line. The descent is subtracted as a negative number, so it adds the part
// below the last baseline.
float TextLayout::InkHeight(size_t lines, float size) const {
    return m_lines.front().baseline - m_lines[lines - 1].baseline +
           m_font->capitalHeight() * size * m_lines.front().size -
           m_font->descent() * size * m_lines[lines - 1].size;
}

void TextLayout::Arrange(const Settings& settings) {
    BreakLines(settings);
    if (settings.overflow != Overflow::Show) CutOff(settings);
}

void TextLayout::CutOff(const Settings& settings) {
    // One line stays, however low the room is.
    size_t count = m_lines.size();
    while (count > 1 && InkHeight(count, settings.size) > settings.room.y + hair) --count;
    bool isCut = count < m_lines.size();
    m_lines.resize(count);
    float dots = 0;
    if (settings.overflow == Overflow::Dots) {
        m_dots.clear();
        constexpr std::string_view sign = "\u2026";
        m_font->Shape(sign, 0, sign.size(), m_dots);
        for (auto& glyph : m_dots) dots += glyph.advance * settings.size;
    }
    for (Line& line : m_lines) {
        bool isLast = &line == &m_lines.back();
        // The last line kept is worked on even if it fits when others were dropped below it, since
        // its dots must tell of them.
        if (line.width <= settings.room.x + hair && !(isLast && isCut)) continue;
        // The dots' room is set aside first: in a room of 100 with dots 12 wide, items may fill
        // 88.
        float room = settings.room.x + hair - dots, width = 0;
        size_t end = line.first;
        line.width = 0;
        for (size_t i = line.first; i < line.end; ++i) {
            width += m_items[i].glyph.advance * m_items[i].size * settings.size;
            if (width > room) break;
            // Passing over spaces puts the dots right behind the last visible item.
            if (m_items[i].isSpace) continue;
            end = i + 1;
            line.width = width;
        }
        line.end = end;
        line.hasDots = dots > 0;
        line.width += dots;
    }
}

float TextLayout::LargestSize(Settings settings, float min, float max, bool shrinksFirst) {
    settings.overflow = Overflow::Show;
    if (shrinksFirst && settings.wraps) {
        Settings inLine = settings;
        inLine.wraps = false;
        inLine.size = min;
        // Tried at the smallest size: if the text is narrow enough there without wrapping, the
        // whole search goes on without it.
        BreakLines(inLine);
        if (width() <= settings.room.x + hair) settings.wraps = false;
    }
    auto fits = [&](float size) {
        settings.size = size;
        bool isWhole = BreakLines(settings);
        return isWhole && width() <= settings.room.x + hair &&
               InkHeight(m_lines.size(), size) <= settings.room.y + hair;
    };
    if (max <= min || fits(max)) return std::max(min, max);
    // Counts half steps between a size taken as the fallback and one that is too large. From 10 to
    // 14 there are 8, and the first try is step 4, size 12. If nothing fits, the minimum comes
    // out.
    int low = 0, high = static_cast<int>(std::ceil((max - min) * 2));
    while (high - low > 1) {
        int middle = (low + high) / 2;
        (fits(min + static_cast<float>(middle) * 0.5f) ? low : high) = middle;
    }
    return min + static_cast<float>(low) * 0.5f;
}

float TextLayout::width() const {
    float width = 0;
    for (const Line& line : m_lines) width = std::max(width, line.width);
    return width;
}

float TextLayout::height() const {
    return m_lines.empty() ? 0 : -m_lines.back().baseline - m_font->descent() * m_size * m_lines.back().size;
}
