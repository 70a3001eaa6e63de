/*
 * Declares a pair of icon and value, either of which may be missing; Init() fills in what there
 * is.
 */
#pragma once

#include <string_view>

#include "engine/objects/Component.h"

class Image;
class Label;
class Sprite;

/// An icon and a value.
class StatInfoVisual : public Component {
public:
    void Init(Ref<Sprite> icon, std::string_view value);

    static void Describe(auto& info) {
        info("m_icon", &StatInfoVisual::m_icon);
        info("m_value", &StatInfoVisual::m_value);
    }

private:
    Ref<Image> m_icon;
    Ref<Label> m_value;
};
