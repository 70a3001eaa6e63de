/*
 * Draws a number as a row of partly filled cells. RegenerateVisual runs three steps that build on
 * each other: it makes the child objects if they no longer fit the settings, lays them out at full
 * cell width, and lets UpdateCells shorten, colour or hide each cell by the values. The value
 * setters only store, so UpdateCells has to follow them, as it does in UpdateValues. The layout
 * also leaves m_cellWidth behind, from which the drawing works out how long a partly filled cell
 * is.
 */
#include "game/ui/widgets/BarVisualController.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"

namespace Components {

static const Known<BarVisualController> known("BarVisualController");

float BarVisualController::Allowed(float value) const {
    return std::clamp(value, 0.0f, m_maxValue);
}

int BarVisualController::maxCellsCount() const {
    // Cuts off the fraction, so a maximum of 3.7 gives 3 cells, and 0.5 still gives one.
    return std::max(1, static_cast<int>(m_maxValue));
}

void BarVisualController::Init(int maxCellsCount, bool separateCells) {
    m_separateCells = separateCells;
    m_maxValue = static_cast<float>(std::max(1, maxCellsCount));
    RegenerateVisual();
}

void BarVisualController::UpdateValues(float value) {
    mainValue(value);
    UpdateCells();
}

void BarVisualController::UpdateValues(float value, float recoveryValue, float damageValue) {
    mainValue(value);
    this->recoveryValue(recoveryValue);
    this->damageValue(damageValue);
    UpdateCells();
}

void BarVisualController::RegenerateVisual() {
    RecreateElementsIfNeed();
    RelayoutElements();
    UpdateCells();
}

void BarVisualController::OnFrame() {
    if (m_updateEveryFrame) RegenerateVisual();
}

void BarVisualController::ClampValues() {
    // The maximum must be non-negative before the value setters below clamp to it.
    for (float* length : {&m_backgroundPadding, &m_backgroundSlant, &m_separatorWidth, &m_maxValue})
        *length = std::max(*length, 0.0f);
    m_semiTransparentAlpha = Clamp01(m_semiTransparentAlpha);
    for (Color* color : {&m_cellsColor, &m_damageCellsColor, &m_recoveryCellsColor}) color->a = 1;
    mainValue(m_value);
    // Without support both extra values become 0, so that no old ones remain stored.
    recoveryValue(m_supportsDamageAndRecovery ? m_recoveryValue : 0);
    damageValue(m_supportsDamageAndRecovery ? m_damageValue : 0);
}

// Making

bool BarVisualController::isComplete() const {
    // Complete means exactly as many elements as the settings ask for, each with its image; too
    // many also count as wrong.
    auto has = [](const Elements& elements, int count) {
        return elements.size() == static_cast<size_t>(count) &&
               std::all_of(elements.begin(), elements.end(), [](auto& one) { return one.image; });
    };
    int layered = hasDamageAndRecoveryCells() ? maxCellsCount() : 0;
    return has(m_backgrounds, backgroundsCount()) && has(m_backgroundSeparators, separatorsCount()) &&
           has(m_cellSeparators, separatorsCount()) && has(m_damageCells, layered) &&
           has(m_recoveryCells, layered) && has(m_cells, maxCellsCount());
}

void BarVisualController::RecreateElementsIfNeed() {
    if (isComplete()) return;
    // Drops all children, even ones not made here, and starts over: the children's order is the
    // drawing order, so a single one added later would end up in front.
    for (Object* child : object().children()) Destroy(child);
    CreateElements();
}

/// In the order of drawing, from the back.
void BarVisualController::CreateElements() {
    int count = maxCellsCount();
    int layered = hasDamageAndRecoveryCells() ? count : 0;
    Add(m_backgrounds, backgroundsCount(), "Background{0}", m_background, false);
    Add(m_backgroundSeparators, separatorsCount(), "BackgroundSeparator{0}", m_backgroundSeparator, false);
    Add(m_cellSeparators, separatorsCount(), "CallSeparator{0}", m_cellSeparator, false);
    Add(m_damageCells, layered, "DamageCell{0}", m_wholeCell, true);
    Add(m_recoveryCells, layered, "RecoveryCell{0}", m_wholeCell, true);
    Add(m_cells, count, "Cell{0}", m_wholeCell, true);
}

void BarVisualController::Add(Elements& elements, int count, std::string_view nameTemplate,
                              Ref<Sprite> sprite, bool hasMask) {
    elements.clear();
    for (int i = 0; i < count; ++i) {
        Element element;
        element.object = &CreateObject(Format(nameTemplate, i), &object());
        element.object->MakeRect();
        Object* picture = element.object;
        // The mask sits on the cell and the picture on a child of it, so that the picture can be
        // wider than the cell and be cut off. DrawCell decides when the mask is on.
        if (hasMask) {
            element.mask = &element.object->Add<ClipRect>();
            element.mask->enabled(false);
            picture = &CreateObject("Image", element.object);
            picture->MakeRect();
        }
        element.image = &picture->Add<Image>();
        element.image->sprite(sprite);
        element.image->takesInput(false);
        elements.push_back(element);
    }
}

// Placing

void BarVisualController::Place(const Element& element, Vector2 position, Vector2 size) {
    Vector2 whole = object().rect()->size();
    Rectangle& rect = *element.object->rect();
    // Anchors are fractions of the bar: x 50 in a width of 200 becomes 0.25. The bar's size must
    // not be 0 here, which RelayoutElements checks first.
    rect.anchorMin(position / whole);
    rect.anchorMax((position + size) / whole);
    rect.offsetMin({0, 0});
    rect.offsetMax({0, 0});
}

void BarVisualController::RelayoutElements() {
    Vector2 size = object().MakeRect().size();
    if (size.x <= 0 || size.y <= 0) return;  // laid out when there is room
    auto count = static_cast<float>(maxCellsCount());
    // With a padding of 10 and a slant of 4, separate cells stand 6 apart; a slant above the
    // padding makes them overlap.
    float gap = m_separateCells ? m_backgroundPadding - m_backgroundSlant : m_separatorWidth;
    float margins = m_cellMargin.left + m_cellMargin.right;
    float room = size.x - gap * (count - 1);
    // Joined cells share one pair of margins, separate ones have a pair each. Three joined cells
    // in a width of 330, with separators of 10 and margins of 5 and 5, have a room of 310 and a
    // pitch of 100, starting at 5, 115 and 225. Separate ones with a gap of 10 in a width of 320
    // also get a pitch of 100, but are only 90 wide.
    float pitch = (m_separateCells ? room : room - margins) / count;
    m_cellWidth = m_separateCells ? pitch - margins : pitch;
    float cellHeight = size.y - m_cellMargin.bottom - m_cellMargin.top;

    if (!m_separateCells) Place(m_backgrounds[0], {0, 0}, size);
    for (size_t i = 0; i < m_cells.size(); ++i) {
        float x = (pitch + gap) * static_cast<float>(i);
        if (m_separateCells) Place(m_backgrounds[i], {x, 0}, {pitch, size.y});
        if (i < m_cellSeparators.size()) {
            float end = m_cellWidth + x + m_cellMargin.left;
            Place(m_backgroundSeparators[i], {end, 0}, {m_separatorWidth, size.y});
            Place(m_cellSeparators[i], {end, m_cellMargin.bottom}, {m_separatorWidth, cellHeight});
        }
        // Gives the cells their full width again, so UpdateCells has to run afterwards to shorten
        // them.
        for (Elements* cells : {&m_damageCells, &m_recoveryCells, &m_cells})
            if (i < cells->size())
                Place((*cells)[i], {x + m_cellMargin.left, m_cellMargin.bottom}, {m_cellWidth, cellHeight});
    }
}

// Drawing

void BarVisualController::UpdateCells() {
    float biggest = m_value;
    if (m_supportsDamageAndRecovery) biggest = std::max({m_value, m_recoveryValue, m_damageValue});
    for (size_t i = 0; i < m_cells.size(); ++i) {
        int index = static_cast<int>(i);
        // One layer stands for all values here: it is filled up to the biggest, and the colour
        // tells which value reaches the cell.
        if (m_appearingThroughAlpha) {
            DrawCell(m_cells[i], index, biggest, biggest, ColorOf(index, biggest));
            continue;
        }
        DrawCell(m_cells[i], index, m_value, biggest, m_cellsColor);
        // Damage and recovery cells are made in equal number, so one check covers both. A value
        // that doesn't exceed the main one is passed as 0, which hides its cell.
        if (i >= m_damageCells.size()) continue;
        DrawCell(m_damageCells[i], index, m_damageValue > m_value ? m_damageValue : 0, biggest,
                 m_damageCellsColor);
        DrawCell(m_recoveryCells[i], index, m_recoveryValue > m_value ? m_recoveryValue : 0, biggest,
                 m_recoveryCellsColor);
    }
    // Separator i stands between cells i and i + 1 and shows only if something lies beyond it: at
    // 2 the first is on and the second off.
    for (size_t i = 0; i < m_cellSeparators.size(); ++i)
        m_cellSeparators[i].object->active(biggest > static_cast<float>(i + 1));
    // Fires on every drawing, even if the value is the same, so a listener that redraws the bar
    // would call itself again.
    m_onValueChanged(m_value);
}

Color BarVisualController::ColorOf(int index, float biggest) const {
    auto end = static_cast<float>(index + 1);
    Color color = biggest >= end ? m_cellsColor.WithAlpha(1)
                                 : m_semiTransparentCellsColor.WithAlpha(m_semiTransparentAlpha);
    // Only cells beyond the main value change colour. With a value of 1, recovery 2 and damage 3,
    // the second cell gets the recovery colour and the third the damage colour.
    if (!m_supportsDamageAndRecovery || end <= m_value) return color;
    if (end <= m_recoveryValue) return m_recoveryCellsColor.WithAlpha(color.a);
    if (end <= m_damageValue) return m_damageCellsColor.WithAlpha(color.a);
    if (m_value >= biggest) return color;
    // The cell is only partly covered by the extra values: the bigger one colours it, and recovery
    // wins a tie.
    return (m_recoveryValue < m_damageValue ? m_damageCellsColor : m_recoveryCellsColor).WithAlpha(color.a);
}

Sprite* BarVisualController::GetCellSprite(int index, int count) const {
    if (m_separateCells || (index == 0 && count == 1)) return m_wholeCell;
    if (index == 0) return m_leftCell;
    return index == count - 1 ? m_rightCell : m_middleCell;
}

void BarVisualController::DrawCell(const Element& cell, int index, float value, float biggest, Color color) {
    // At 2.4 the cells 0 and 1 are full, cell 2 is filled to 0.4 and the following ones are
    // hidden.
    float filled = Clamp01(value - static_cast<float>(index));
    cell.object->active(filled > 0);
    if (filled <= 0) return;
    int end = static_cast<int>(std::ceil(biggest));
    // Only the longest layer may end in the right cap. At 2.4 with a biggest of 2.8 the count is 4
    // instead of 3, so cell 2 gets the middle picture and joins what sticks out behind it.
    cell.image->sprite(GetCellSprite(index, value >= biggest ? end : end + 1));
    cell.image->color(color);

    float width = filled * m_cellWidth;
    Rectangle& rect = *cell.object->rect();
    if (float whole = object().rect()->size().x; whole > 0)
        rect.anchorMax({rect.anchorMin().x + width / whole, rect.anchorMax().y});

    // A picture that would have to be squeezed keeps its shape and is cut off.
    const Sprite* sprite = cell.image->sprite();
    // The width that the left and right borders need together: 20 and 30 at 200 pixels per unit
    // make 25.
    float shortest =
        sprite ? (sprite->border().min.x + sprite->border().max.x) * 100 / sprite->pixelsPerUnit() : 0;
    cell.mask->enabled(width < shortest);
    Rectangle& picture = *cell.image->object().rect();
    // A cell 20 wide whose borders need 25 gets a picture 25 wide, fixed to its left edge, of
    // which the mask shows 20. Otherwise the picture stretches with the cell.
    picture.anchorMin({0, 0});
    picture.anchorMax({width < shortest ? 0.0f : 1.0f, 1});
    picture.offsetMin({0, 0});
    picture.offsetMax({width < shortest ? shortest : 0.0f, 0});
}

}  // namespace Components
