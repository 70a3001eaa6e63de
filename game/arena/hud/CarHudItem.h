#pragma once

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

class Image;

/// A car of a series, crossed out once it is lost.
class CarHudItem : public Component {
public:
    void SetState(bool active);

    static void Describe(auto& item) {
        item("m_car", &CarHudItem::m_car);
        item("m_cross", &CarHudItem::m_cross);
        item("m_activeColor", &CarHudItem::m_activeColor);
        item("m_disabledColor", &CarHudItem::m_disabledColor);
    }

private:
    Ref<Image> m_car;
    Ref<Image> m_cross;
    Color m_activeColor;
    Color m_disabledColor;
};
