#pragma once

#include <functional>

#include "engine/objects/Component.h"

namespace VAudioBank {

/// Tells when a sound that has a key is gone, for whatever reason.
class AudioObjLifeObserver : public Component {
public:
    std::function<void(int key)> onDestroy;
    int audioSourceID = 0;

    void OnDestroy() override;
};

}  // namespace VAudioBank
