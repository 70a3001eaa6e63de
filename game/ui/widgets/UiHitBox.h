#pragma once

#include "engine/ui/Graphic.h"

/// A rectangle that takes pointers and shows nothing.
class UiHitBox : public Graphic {
protected:
    void Build(Mesh&) override {}
};
