/*
 * Fills, sizes and places the open list of a dropdown. Open adds the rows first, because PlaceAt
 * needs the height of the laid-out content, and scrolls to the chosen row last. A tap on a row
 * closes the list and then sets the dropdown's index.
 */
#include "engine/ui/DropdownList.h"

#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"

static const Known<DropdownList> known("DropdownList");

void DropdownList::Open(Dropdown& dropdown) {
    if (auto* own = Get<Canvas>()) own->sortingLayer(dropdown.object().GetAbove<Canvas>()->sortingLayer());
    AddRows(dropdown);
    PlaceAt(dropdown);
    auto last = static_cast<float>(dropdown.options().size() - 1);
    // The first row gives 1 and the last 0: index 1 of 5 options gives 1 - 1/4 = 0.75. The max
    // keeps a single option from dividing by zero.
    m_scroll->position({0, 1 - static_cast<float>(dropdown.index()) / std::max(last, 1.0f)});
}

void DropdownList::AddRows(Dropdown& dropdown) {
    Object& rows = m_scroll->content()->object();
    for (int index = 0; const std::string& option : dropdown.options()) {
        Button& row = Copy(index == dropdown.index() ? *m_chosenRow : *m_row, &rows);
        row.object().name(option);
        row.object().GetBelow<Label>()->text(Label::Escape(option));
        row.click.Add({&dropdown, [this, &dropdown, index] {
                           Close();
                           dropdown.index(index);
                       }});
        ++index;
    }
    Layout::Rebuild(rows);
}

void DropdownList::PlaceAt(const Dropdown& dropdown) {
    Matrix toOwn = object().toWorld().Inverse() * dropdown.object().toWorld();
    Box own = dropdown.object().rect()->box(), canvas = object().rect()->box();
    Box field = {toOwn.Point(own.min), toOwn.Point(own.max)};
    Rectangle& panel = *m_panel->rect();
    // What the panel adds to the height of the viewport, so that short content can shrink the
    // panel around it.
    float frame = panel.size().y - m_scroll->viewport().size().y;
    float height = std::min(panel.size().y, m_scroll->content()->size().y + frame);
    float below = field.min.y - canvas.min.y, above = canvas.max.y - field.max.y;
    // For a height of 200 with 120 below and 300 above, the list goes above in full. With only 100
    // above it goes below, cut to 120.
    bool isBelow = below >= height || below >= above;
    panel.size({field.Size().x, std::min(height, isBelow ? below : above)});
    // The pivot lies on the edge that touches the dropdown, so the panel extends away from it.
    panel.pivot({0.5f, isBelow ? 1.0f : 0.0f});
    m_panel->localPosition(Vector2{field.Center().x, isBelow ? field.min.y : field.max.y});
}
