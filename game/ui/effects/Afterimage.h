#pragma once

#include <memory>

#include "engine/graphics/Picture.h"
#include "engine/objects/Component.h"
#include "engine/time/Routine.h"

/// The last picture before a screen opened or closed. It lies over everything until what follows stands, and
/// then fades into that, so that no screen needs a way out of its own.
class Afterimage : public Component {
public:
    /// To be called while all still stands. The picture stays until nobody holds the result any more; until
    /// then all who ask share it. Where nothing is drawn there is none.
    [[nodiscard]] static std::shared_ptr<void> Hold();
    /// Until it has half faded. A second tap on a cross must not hit what lies below.
    static bool takesTouches();

private:
    std::shared_ptr<void> Keep();
    Routine Leave();

    std::unique_ptr<Picture> m_picture;
    std::weak_ptr<void> m_hold;
    Routine m_leaving;
    bool m_isFading = false;

    static Ref<Afterimage> m_latest;
};
