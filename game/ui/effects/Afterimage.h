#pragma once

#include <memory>

#include "engine/graphics/Picture.h"
#include "engine/objects/Component.h"
#include "engine/time/Routine.h"

/// The last picture of a screen. It stays over the dark while the next one loads, and then fades into that.
class Afterimage : public Component {
public:
    /// It fades once nobody holds the result; until then all who ask share it. Where nothing is drawn there
    /// is none.
    [[nodiscard]] static std::shared_ptr<void> Hold();
    /// The same after a screen that has faded to the dark.
    [[nodiscard]] static std::shared_ptr<void> HoldDark();

private:
    static Afterimage& Make(const char* templateName);
    std::shared_ptr<void> Keep();
    Routine Leave();

    std::unique_ptr<Picture> m_picture;
    std::weak_ptr<void> m_hold;
    Routine m_leaving;

    static Ref<Afterimage> m_latest;  // until it fades
};
