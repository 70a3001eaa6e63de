#pragma once

#include "engine/objects/Event.h"
#include "engine/ui/Control.h"

class DropdownList;
class Label;

/// Shows one of several options, and all of them in a list when it is pressed.
class Dropdown : public Control, public PointerClick {
public:
    /// Plain texts, shown as they are.
    const std::vector<std::string>& options() const { return m_options; }
    /// The index stays as far as it can, and nobody is told.
    void options(std::vector<std::string> value);
    /// Kept within the options; 0 without any.
    int index() const { return m_index; }
    void index(int value);
    /// Without telling anybody.
    void SetQuietly(int index);
    /// The option at the index; "" without any.
    std::string chosen() const { return m_options.empty() ? "" : m_options[static_cast<size_t>(m_index)]; }
    /// New options, and quietly the last that reads so, or the first.
    void Fill(std::vector<std::string> options, std::string_view chosen);
    Event<int> changed;

    bool isOpen() const { return static_cast<bool>(m_openList); }
    bool isSelected() const override { return isOpen(); }

    void OnPointerClick(const Pointer& pointer) override;
    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& dropdown) {
        Control::Describe(dropdown);
        dropdown("options", &Dropdown::m_options);
        dropdown("index", &Dropdown::m_index);
        dropdown("caption", &Dropdown::m_caption);
        dropdown.Needed("list", &Dropdown::m_list);
        dropdown("changed", &Dropdown::changed);
    }

private:
    std::vector<std::string> m_options;
    int m_index = 0;
    Ref<Label> m_caption;
    Ref<DropdownList> m_list;  // a template
    Ref<DropdownList> m_openList;
};
