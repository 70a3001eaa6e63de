#pragma once

#include "engine/objects/Component.h"

class Button;
class Dropdown;
class ScrollView;

/// The open list of a dropdown. Its object covers the canvas and takes the taps beside it.
class DropdownList : public Component {
public:
    void Open(Dropdown& dropdown);
    void Close() { Destroy(&object()); }

    static void Describe(auto& list) {
        list.Needed("panel", &DropdownList::m_panel);
        list.Needed("scroll", &DropdownList::m_scroll);
        list.Needed("row", &DropdownList::m_row);
        list.Needed("chosenRow", &DropdownList::m_chosenRow);
        list("Close", &DropdownList::Close);
    }

private:
    void AddRows(Dropdown& dropdown);
    /// Below the dropdown, or above when there is more room.
    void PlaceAt(const Dropdown& dropdown);

    Ref<Object> m_panel;  // as high as it may get
    Ref<ScrollView> m_scroll;
    // Templates, each with a label.
    Ref<Button> m_row;
    Ref<Button> m_chosenRow;
};
