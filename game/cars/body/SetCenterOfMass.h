#pragma once

#include "engine/objects/Component.h"

class Body;

/// Places a body's centre of mass; fights put it lower so that cars stay on their wheels.
class SetCenterOfMass : public Component {
public:
    void OnFirstRun() override;

    static void Describe(auto& center) {
        center("com", &SetCenterOfMass::com);
        center("rb", &SetCenterOfMass::rb);
    }

private:
    Vector2 com;
    Ref<Body> rb;
};
