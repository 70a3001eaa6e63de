/*
 * Keeps an index within a list of options, shows the chosen one in the caption and opens a copy of
 * the list template on a click. The setters pass through SetQuietly, which clamps; index() then
 * tells the listeners, but only if the clamped value differs from the one before.
 */
#include "engine/ui/Dropdown.h"

#include "engine/objects/Known.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DropdownList.h"
#include "engine/ui/Label.h"

static const Known<Dropdown> known("Dropdown");

void Dropdown::options(std::vector<std::string> value) {
    if (m_openList) m_openList->Close();
    m_options = std::move(value);
    SetQuietly(m_index);
}

void Dropdown::index(int value) {
    int before = m_index;
    SetQuietly(value);
    if (m_index != before) changed(m_index);
}

void Dropdown::Fill(std::vector<std::string> options, std::string_view chosen) {
    auto found = std::find(options.rbegin(), options.rend(), chosen);
    // A match at index 2 lies 3 before rend, so place is 3 - 1 = 2. No match gives -1, which
    // becomes 0 below.
    int place = static_cast<int>(options.rend() - found) - 1;
    this->options(std::move(options));
    SetQuietly(std::max(place, 0));
}

void Dropdown::SetQuietly(int index) {
    // Without options the inner part gives -1 and the outer one lifts it to 0.
    m_index = std::max(std::min(index, static_cast<int>(m_options.size()) - 1), 0);
    if (m_caption) m_caption->text(Label::Escape(chosen()));
}

void Dropdown::OnPointerClick(const Pointer&) {
    if (!isReady() || isOpen() || m_options.empty()) return;
    // At the root, so that nothing around the dropdown cuts the list off.
    m_openList = &Copy(*m_list, &object().GetAbove<Canvas>()->root().object());
    m_openList->Open(*this);
}

void Dropdown::OnEnable() {
    Control::OnEnable();
    SetQuietly(m_index);
}

void Dropdown::OnDisable() {
    Control::OnDisable();
    if (m_openList) m_openList->Close();
}
