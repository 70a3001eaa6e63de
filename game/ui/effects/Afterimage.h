#pragma once

#include <memory>

#include "engine/graphics/Picture.h"
#include "engine/objects/Component.h"

/// The last picture of a screen. It stays over the dark while the next one loads, and then fades into that.
class Afterimage : public Component {
public:
    /// It fades once nobody holds the result; until then all who ask share it. Where nothing is drawn there
    /// is none.
    [[nodiscard]] static std::shared_ptr<void> Hold();

private:
    std::unique_ptr<Picture> m_picture;
};
