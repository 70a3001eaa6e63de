#pragma once

#include "engine/objects/Component.h"

class Label;

/// A number plate for a rank or a level, which shows the number as it comes.
class PlayerLevel : public Component {
public:
    void SetLevel(int level);

    static void Describe(auto& plate) { plate.Needed("m_level", &PlayerLevel::m_level); }

private:
    Ref<Label> m_level;
};
