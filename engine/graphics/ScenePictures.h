#pragma once

#include <string>
#include <vector>

#include "engine/time/Task.h"

/// The groups of pictures that a scene lists under "pictures". They are read before it opens, while what is
/// on the screen still moves, and are kept as long as it is open, also behind others.
class ScenePictures {
public:
    /// A scene that is open keeps these as well as its own. Nothing happens where nothing is drawn.
    static Task<> Prepare(std::string scene, std::vector<std::string> groups);
    /// From now on small screens need all pixels of a group that a scene lists under "enlarged".
    static void Enlarge(const std::string& group);
};
