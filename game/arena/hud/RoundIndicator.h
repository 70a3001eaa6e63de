/*
 * Writes its label only when Init is called, so a new round needs a new call.
 */
#pragma once

#include "engine/objects/Component.h"

class Label;

/// Says which round it is.
class RoundIndicator : public Component {
public:
    void Init(int round);

    static void Describe(auto& indicator) { indicator("m_roundText", &RoundIndicator::m_roundText); }

private:
    Ref<Label> m_roundText;
};
