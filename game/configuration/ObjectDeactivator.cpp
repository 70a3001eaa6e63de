/*
 * On its first run, compares the game's configuration and version with the component's two masks
 * and leaves the object as it is when both match; otherwise it hides the object or locks its
 * button.
 */
#include "game/configuration/ObjectDeactivator.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "game/configuration/ApplicationSettings.h"

static const Known<ObjectDeactivator> known("ObjectDeactivator");

void ObjectDeactivator::OnFirstRun() {
    // Each mask must share a bit with the current value: a mask of 5 admits 4 (5 & 4 = 4) but not
    // 2 (5 & 2 = 0), and a mask of 0 admits nothing.
    const bool isAllowed = (m_configurations & static_cast<int>(ApplicationSettings::configuration)) &&
                           (m_version & static_cast<int>(ApplicationSettings::version));
    if (isAllowed) return;
    if (!m_threatAsButton) return object().active(false);
    if (Button* button = Get<Button>())
        button->interactable(false);
    else
        Log::In("gameplay").Error("Button not found");
}
