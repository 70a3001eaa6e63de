#pragma once

#include "engine/objects/Component.h"

/// Lets content close the scene in which it stands, for example when a screen has slid out.
class SceneCloser : public Component {
public:
    void CloseScene();

    static void Describe(auto& closer) { closer("CloseScene", &SceneCloser::CloseScene); }
};
