#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/Pointers.h"

/// Opens the links of the label on its object in the page view. The label must take input.
class RichTextLinkOpener : public Component, public PointerClick {
public:
    void OnPointerClick(const Pointer& pointer) override;
};
