/*
 * Arranges marked text in the label's rectangle and turns it into layered glyph quads, with icons
 * in meshes of their own. Work is put off in steps: setters raise flags, Read parses the text,
 * Arranged picks the size and breaks the lines, and Build makes the shape from them. One layout
 * serves both measuring and drawing, so the preferred sizes leave it marked as unarranged.
 * Positions come from Start plus a line's baseline, with a pen moved on by each advance, and that
 * walk must stay the same wherever it is repeated.
 */
#include "engine/ui/Label.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Painter.h"
#include "engine/objects/Known.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"

namespace {

// How much thicker bold letters are on each side, as a part of the size.
constexpr float boldness = 0.012f;
// More letters than this don't fit into one shape.
constexpr size_t mostCorners = 65000;

/// One texel further out, distances are so much smaller.
float PerTexel() {
    // Half of the distance scale is spread over Font::spread() texels: with a spread of 8, one
    // texel is 0.0625.
    return 0.5f / Font::spread();
}

Material& UsualMaterial() {
    // Made on first use, shared by labels without a material of their own, and never deleted.
    static auto* material = new Material("label");
    return *material;
}

}  // namespace

template <class T>
void Label::Change(T& field, T value, bool isShaped) {
    // An equal value stops here, which spares a new arrangement and a new layout above. Shaped
    // fields are those that Read uses; the flag is only ever added, so a reading that is still due
    // is not lost.
    if (field == value) return;
    field = std::move(value);
    m_isUnread |= isShaped;
    m_isUnarranged = true;
    ShapeChanged();
    if (isOn()) Layout::Changed(object());
}

void Label::text(std::string_view value) {
    // Compared as a view, so setting the same text again makes no string.
    if (m_text == value) return;
    m_text = value;
    m_isUnread = m_isUnarranged = true;
    ShapeChanged();
    if (isOn()) Layout::Changed(object());
}

void Label::font(std::string_view value) {
    Change(m_font, std::string(value), true);
}
void Label::size(float value) {
    Change(m_size, value);
}
void Label::autoSize(bool value) {
    Change(m_autoSize, value);
}
void Label::minSize(float value) {
    Change(m_minSize, value);
}
void Label::maxSize(float value) {
    Change(m_maxSize, value);
}
void Label::margins(Sides value) {
    Change(m_margins, value);
}
void Label::alignment(Alignment value) {
    Change(m_alignment, value);
}
void Label::wraps(bool value) {
    Change(m_wraps, value);
}
void Label::shrinksFirst(bool value) {
    Change(m_shrinksFirst, value);
}
void Label::overflow(Overflow value) {
    Change(m_overflow, value);
}
void Label::lineSpacing(float value) {
    Change(m_lineSpacing, value);
}
void Label::iconSize(float value) {
    Change(m_iconSize, value, true);
}
void Label::outline(float value) {
    Change(m_outline, value);
}
void Label::outlineColor(Color value) {
    Change(m_outlineColor, value);
}
void Label::underlay(Vector2 value) {
    Change(m_underlay, value);
}
void Label::underlayColor(Color value) {
    Change(m_underlayColor, value);
}

// Measures

void Label::Read() const {
    if (!m_isUnread) return;
    m_isUnread = false;
    m_layout.Read(m_text, Font::Named(m_font), m_iconSize);
}

Box Label::Room() const {
    Rectangle* rect = object().rect();
    Box room = m_margins.Inside(rect ? rect->box() : Box{{0, 0}, {0, 0}});
    // Margins wider than the rectangle would turn the box inside out; its max is held at its min,
    // so the room is never negative.
    return {room.min, {std::max(room.min.x, room.max.x), std::max(room.min.y, room.max.y)}};
}

const TextLayout& Label::Arranged() {
    Vector2 room = Room().Size();
    // A resized rectangle raises no flag here, so the room is compared as well.
    if (!m_isUnarranged && m_arranged.room == room) return m_layout;
    Read();
    m_isUnarranged = false;
    m_arranged = {m_size, room, m_wraps, m_overflow, m_lineSpacing};
    // A label that was made smaller than its template's least size may still shrink a little.
    float least = m_minSize <= m_maxSize ? m_minSize : m_maxSize * 0.85f;
    // The size is searched before the lines are arranged. From here on m_arranged.size is the size
    // in use, while m_size stays the one asked for.
    if (m_autoSize) m_arranged.size = m_layout.LargestSize(m_arranged, least, m_maxSize, m_shrinksFirst);
    m_layout.Arrange(m_arranged);
    return m_layout;
}

float Label::usedSize() {
    Arranged();
    return m_arranged.size;
}

float Label::textWidth() {
    return Arranged().width();
}

Box Label::textBounds() {
    Box bounds;
    const TextLayout& layout = Arranged();
    for (const TextLayout::Line& line : layout.lines()) {
        // Start gives all lines the same y, the top of the whole block, so each can add the full
        // height; only x differs between them.
        Vector2 start = Start(line);
        bounds.Add(start);
        bounds.Add(start + Vector2{line.width, -layout.height()});
    }
    return bounds;
}

float Label::preferredWidth() const {
    Read();
    // This arrangement is for measuring only, so the next Arranged has to do its own.
    m_isUnarranged = true;
    m_layout.Arrange({.size = m_autoSize ? m_maxSize : m_size});
    return m_layout.width() + m_margins.Sum().x;
}

float Label::preferredHeight() const {
    Read();
    m_isUnarranged = true;
    m_layout.Arrange({.size = m_autoSize ? m_maxSize : m_size,
                      .room = Room().Size(),
                      .wraps = m_wraps,
                      .lineSpacing = m_lineSpacing});
    return m_layout.height() + m_margins.Sum().y;
}

Vector2 Label::PlaceOf(size_t byte) {
    const TextLayout& layout = Arranged();
    Vector2 pen;
    for (const TextLayout::Line& line : layout.lines()) {
        pen = Start(line) + Vector2{0, line.baseline};
        for (size_t i = line.first; i < line.end; ++i) {
            const TextLayout::Item& item = layout.items()[i];
            // The first letter at or after the byte counts, so a byte inside a letter gives the
            // place behind it. A byte past the end falls through to the end of the last line.
            if (item.glyph.at >= byte) return pen;
            // The advance is a part of the letter size, and the item's size a factor on the
            // label's: 0.5 at 1.5 times 20 moves the pen by 15.
            pen.x += item.glyph.advance * item.size * m_arranged.size;
        }
    }
    return pen;
}

std::string Label::LinkAt(Vector2 screen) {
    Canvas* on = canvas();
    if (!on) return "";
    Vector2 point = object().toWorld().Inverse().Point(on->ToWorld(screen));
    const TextLayout& layout = Arranged();
    const Font& font = Font::Named(m_font);
    for (const TextLayout::Line& line : layout.lines()) {
        float size = m_arranged.size;
        Vector2 pen = Start(line) + Vector2{0, line.baseline};
        // The descent is added, not taken away, because it is negative below the baseline.
        bool isInLine = point.y <= pen.y + font.ascent() * size * line.size &&
                        point.y >= pen.y + font.descent() * size * line.size;
        for (size_t i = line.first; isInLine && i < line.end; ++i) {
            const TextLayout::Item& item = layout.items()[i];
            float width = item.glyph.advance * item.size * size;
            int link = layout.text().parts[static_cast<size_t>(item.part)].style.link;
            // The right edge belongs to the next item, so two neighbours never both answer.
            if (link >= 0 && point.x >= pen.x && point.x < pen.x + width)
                return layout.text().links[static_cast<size_t>(link)];
            pen.x += width;
        }
    }
    return "";
}

// Shape

Vector2 Label::Start(const TextLayout::Line& line) const {
    // Needs an arranged layout with at least one line, which holds because the callers pass lines
    // of that layout.
    Box room = Room();
    Vector2 point = PointOf(m_alignment);
    float x = Lerp(room.min.x, room.max.x - line.width, point.x);
    if (point.y == 1) return {x, room.max.y};
    if (point.y == 0) return {x, room.min.y + m_layout.height()};
    // The capitals' middle, from the first line's top to the last line's foot.
    const Font& font = Font::Named(m_font);
    const auto& lines = m_layout.lines();
    float top = lines.front().baseline + font.capitalHeight() * m_arranged.size * lines.front().size;
    // With size 20, capitals of 0.7 and one baseline at -16, top is -2 and the middle -9. The
    // start lies 9 above the centre, and the capitals reach from 7 below it to 7 above.
    return {x, room.Center().y - (top + lines.back().baseline) / 2};
}

void Label::AddGlyph(Mesh& mesh, const Font::Glyph& glyph, Vector2 pen, float size, const Layer& layer,
                     const Color& color, bool isBold) {
    const FontGlyph* picture = glyph.font->Picture(glyph.index);
    // Indices have 16 bits; stopping past 65000 leaves room for the four corners of the last quad.
    // The caller moves the pen in any case.
    if (!picture || mesh.corners.size() > mostCorners) return;
    Vector2 origin = pen + layer.offset + glyph.offset * size;
    Vector2 pixels = Font::texture().size();
    auto whole = [](int value) { return static_cast<float>(value); };
    // Pictures count y from the top and quads from the bottom: y 10 with height 20 in a texture
    // 512 high covers 482 to 502.
    Box texture = {{whole(picture->x), pixels.y - whole(picture->y + picture->height)},
                   {whole(picture->x + picture->width), pixels.y - whole(picture->y)}};
    mesh.AddQuad({origin + Vector2{picture->left, picture->bottom} * size,
                  origin + Vector2{picture->right, picture->top} * size},
                 {texture.min / pixels, texture.max / pixels}, color);
    // A lower edge lies further out in the distance field, so bold letters grow on both sides.
    float edge = layer.edge - (isBold ? boldness * Font::textureSize() * PerTexel() : 0);
    for (size_t i = mesh.corners.size() - 4; i < mesh.corners.size(); ++i)
        mesh.corners[i].extra = {edge, layer.kind + PerTexel()};
}

void Label::AddLayer(Mesh& mesh, const Layer& layer) {
    const auto& parts = m_layout.text().parts;
    for (const TextLayout::Line& line : m_layout.lines()) {
        Vector2 pen = Start(line) + Vector2{0, line.baseline};
        for (size_t i = line.first; i < line.end; ++i) {
            const TextLayout::Item& item = m_layout.items()[i];
            const MarkedText::Style& style = parts[static_cast<size_t>(item.part)].style;
            float size = m_arranged.size * item.size;
            Color color = layer.color;
            // Only the letters themselves take a colour from the text. Its alpha multiplies the
            // label's, so 0.5 and 0.5 give 0.25.
            if (layer.kind == 0 && style.color) color = style.color->WithAlpha(style.color->a * color.a);
            if (!item.isSpace && item.icon < 0)
                AddGlyph(mesh, item.glyph, pen, size, layer, color, style.isBold);
            pen.x += item.glyph.advance * size;
        }
        if (!line.hasDots) continue;
        for (const Font::Glyph& glyph : m_layout.dots()) {
            // The dots follow the last item at the label's plain size, whatever style the text had
            // there.
            AddGlyph(mesh, glyph, pen, m_arranged.size, layer, layer.color, false);
            pen.x += glyph.advance * m_arranged.size;
        }
    }
}

void Label::AddIcons() {
    // Before the early return, or icons of a former text would still be drawn.
    for (Icon& icon : m_icons) icon.mesh.Clear();
    const MarkedText& text = m_layout.text();
    if (text.icons.empty()) return;
    float capitals = Font::Named(m_font).capitalHeight();
    for (const TextLayout::Line& line : m_layout.lines()) {
        Vector2 pen = Start(line) + Vector2{0, line.baseline};
        for (size_t i = line.first; i < line.end; ++i) {
            const TextLayout::Item& item = m_layout.items()[i];
            float size = m_arranged.size * item.size;
            float width = item.glyph.advance * size;
            if (item.icon >= 0) {
                const MarkedText::Icon& source = text.icons[static_cast<size_t>(item.icon)];
                const Sprite& sprite = *source.sprite;
                const std::optional<Color>& own = text.parts[static_cast<size_t>(item.part)].style.color;
                // The label's colour comes in with alpha 1, because the next line multiplies its
                // alpha in for both cases.
                Color color = source.isTinted ? own.value_or(this->color().WithAlpha(1)) : Color{};
                color.a *= this->color().a;
                float scale = m_iconSize * size / sprite.size().y;
                // Centres the icon on the capitals: with capitals of 0.7, icons of 1.2 and size 20
                // it starts 5 below the baseline and ends 19 above, around the same 7.
                Vector2 corner = pen + Vector2{0, (capitals - m_iconSize) / 2 * size};
                auto known = std::find_if(m_icons.begin(), m_icons.end(),
                                          [&](Icon& icon) { return icon.texture == &sprite.texture(); });
                // Icons of one texture share a mesh, so each texture costs one draw.
                if (known == m_icons.end()) known = m_icons.insert(known, {&sprite.texture(), {}});
                known->mesh.AddQuad(
                    {corner + sprite.drawn().min * scale, corner + sprite.drawn().max * scale},
                    sprite.onTexture(), color);
            }
            pen.x += width;
        }
    }
}

void Label::Build(Mesh& mesh) {
    Arranged();
    // Outline and underlay are meant for the asked size and shrink along with the letters when the
    // size is chosen automatically.
    float texels = Font::textureSize() / std::max(m_size, 1.0f);
    // With 64 texels for size 32 and a spread of 8, an outline of 2 takes 2 * 2 * 0.0625 = 0.25
    // from the letter's edge at 0.5. The cap keeps the edge at 0.05 or more.
    float outside = 0.5f - std::min(m_outline * texels * PerTexel(), 0.45f);
    float scale = m_arranged.size / std::max(m_size, 1.0f);
    Color outlineColor = m_outlineColor.WithAlpha(m_outlineColor.a * color().a);
    // Later quads cover earlier ones, so the order is underlay, outline, letters. The underlay
    // uses the outline's edge and is as wide as the outlined letter.
    if (m_underlayColor.a > 0)
        AddLayer(mesh,
                 {m_underlay * scale, outside, 2, m_underlayColor.WithAlpha(m_underlayColor.a * color().a)});
    if (m_outline > 0) AddLayer(mesh, {{}, outside, 1, outlineColor});
    AddLayer(mesh, {{}, 0.5f, 0, color()});
    AddIcons();
}

void Label::Draw(Painter& painter, const Matrix& place) {
    // Asked for first, since building the letters also refills the icon meshes drawn below.
    const Mesh& letters = mesh();
    const Material* own = material();
    painter.Draw(letters, {texture(), own ? own : &UsualMaterial(), tint()}, place);
    for (const Icon& icon : m_icons) painter.Draw(icon.mesh, {icon.texture, nullptr, tint()}, place);
}

static const Known<Label> known("Label");
