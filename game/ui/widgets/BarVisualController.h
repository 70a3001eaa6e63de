#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Event.h"
#include "engine/ui/ClipRect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Sides.h"

namespace Components {

/// Shows a value as a row of cells: each on its own background, or joined into one bar with separators.
/// Behind them it may show what was just lost and what is coming back.
class BarVisualController : public Component {
public:
    /// Distances of the cells from their background's edges.
    using Margin = Sides;

    /// Sets the number of cells, at least one.
    void Init(int maxCellsCount, bool separateCells);

    // From 0 to the number of cells. Writing one draws nothing yet.
    float mainValue() const { return m_value; }
    void mainValue(float value) { m_value = Allowed(value); }
    float recoveryValue() const { return m_recoveryValue; }
    void recoveryValue(float value) { m_recoveryValue = Allowed(value); }
    float damageValue() const { return m_damageValue; }
    void damageValue(float value) { m_damageValue = Allowed(value); }

    void UpdateValues(float value);
    void UpdateValues(float value, float recoveryValue, float damageValue);
    /// Draws the values.
    void UpdateCells();
    /// Makes what is missing, places and draws everything.
    void RegenerateVisual();

    /// Brings all settings into their limits.
    void ClampValues();
    /// The picture of a cell in a row of so many.
    Sprite* GetCellSprite(int index, int count) const;

    Event<float>& onValueChanged() { return m_onValueChanged; }

    void OnAuthored() override { ClampValues(); }
    void OnEnable() override { RegenerateVisual(); }
    void OnFrame() override;
    void OnRectChanged() override { RegenerateVisual(); }

    static void Describe(auto& bar) {
        using Own = BarVisualController;
        bar("m_background", &Own::m_background);
        bar("m_backgroundSeparator", &Own::m_backgroundSeparator);
        bar("m_wholeCell", &Own::m_wholeCell);
        bar("m_leftCell", &Own::m_leftCell);
        bar("m_rightCell", &Own::m_rightCell);
        bar("m_middleCell", &Own::m_middleCell);
        bar("m_cellSeparator", &Own::m_cellSeparator);
        bar("m_backgroundPadding", &Own::m_backgroundPadding);
        bar("m_backgroundSlant", &Own::m_backgroundSlant);
        bar("m_cellMargin", &Own::m_cellMargin);
        bar("m_separatorWidth", &Own::m_separatorWidth);
        bar("m_semiTransparentAlpha", &Own::m_semiTransparentAlpha);
        bar("m_cellsColor", &Own::m_cellsColor);
        bar("m_semiTransparentCellsColor", &Own::m_semiTransparentCellsColor);
        bar("m_damageCellsColor", &Own::m_damageCellsColor);
        bar("m_recoveryCellsColor", &Own::m_recoveryCellsColor);
        bar("m_supportsDamageAndRecovery", &Own::m_supportsDamageAndRecovery);
        bar("m_appearingThroughAlpha", &Own::m_appearingThroughAlpha);
        bar("m_separateCells", &Own::m_separateCells);
        bar("m_updateEveryFrame", &Own::m_updateEveryFrame);
        bar("m_maxValue", &Own::m_maxValue);
        bar("m_value", &Own::m_value);
        bar("m_onValueChanged", &Own::m_onValueChanged);
    }

private:
    /// A picture of the bar. One behind a mask is cut off where it is shorter than it may get.
    struct Element {
        Ref<Object> object;
        Ref<ClipRect> mask;
        Ref<Image> image;
    };
    using Elements = std::vector<Element>;

    float Allowed(float value) const;
    int maxCellsCount() const;
    int backgroundsCount() const { return m_separateCells ? maxCellsCount() : 1; }
    int separatorsCount() const { return m_separateCells ? 0 : maxCellsCount() - 1; }
    bool hasDamageAndRecoveryCells() const { return m_supportsDamageAndRecovery && !m_appearingThroughAlpha; }

    void RecreateElementsIfNeed();
    bool isComplete() const;
    void CreateElements();
    void Add(Elements& elements, int count, std::string_view nameTemplate, Ref<Sprite> sprite, bool hasMask);
    void RelayoutElements();
    void Place(const Element& element, Vector2 position, Vector2 size);

    /// Colour of a cell when one layer shows all values.
    Color ColorOf(int index, float biggest) const;
    void DrawCell(const Element& cell, int index, float value, float biggest, Color color);

    Ref<Sprite> m_background;
    Ref<Sprite> m_backgroundSeparator;
    Ref<Sprite> m_wholeCell;
    Ref<Sprite> m_leftCell;
    Ref<Sprite> m_rightCell;
    Ref<Sprite> m_middleCell;
    Ref<Sprite> m_cellSeparator;
    float m_backgroundPadding = 0;  // between separate cells
    float m_backgroundSlant = 0;    // how far leaning ones reach over their neighbours
    Margin m_cellMargin;
    float m_separatorWidth = 0;
    float m_semiTransparentAlpha = 0;
    Color m_cellsColor;
    Color m_semiTransparentCellsColor;
    Color m_damageCellsColor = {1, 0, 0, 1};
    Color m_recoveryCellsColor = {0, 1, 0, 1};
    bool m_supportsDamageAndRecovery = false;
    bool m_appearingThroughAlpha = false;  // one layer of cells in the colours of the values that reach them
    bool m_separateCells = false;
    bool m_updateEveryFrame = false;
    float m_maxValue = 3;

    float m_value = 0;
    float m_recoveryValue = 0;
    float m_damageValue = 0;
    Event<float> m_onValueChanged;

    Elements m_backgrounds;
    Elements m_backgroundSeparators;
    Elements m_cellSeparators;
    Elements m_damageCells;
    Elements m_recoveryCells;
    Elements m_cells;
    float m_cellWidth = 0;
};

}  // namespace Components

using Components::BarVisualController;
