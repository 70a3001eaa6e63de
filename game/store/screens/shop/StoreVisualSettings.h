#pragma once

#include "engine/base/Color.h"
#include "engine/objects/Asset.h"

/// The picture and the colours for each image id of the store's items. Boxes bring their own.
class StoreVisualSettings : public Asset {
public:
    struct ItemSettings {
        std::string name;
        Ref<Object> picture;  // a template
        Color titleColor;
        Color plateColor;

        static void Describe(auto& item) {
            item("name", &ItemSettings::name);
            item("picture", &ItemSettings::picture);
            item("titleColor", &ItemSettings::titleColor);
            item("plateColor", &ItemSettings::plateColor);
        }
    };

    /// The first of that name, or none.
    const ItemSettings* GetSettings(std::string_view name) const;

    static void Describe(auto& settings) { settings("m_items", &StoreVisualSettings::m_items); }

private:
    std::vector<ItemSettings> m_items;
};
