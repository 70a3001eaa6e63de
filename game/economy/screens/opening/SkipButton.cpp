/*
 * Switches both skip buttons together, off at first when an early tap must wait; either of them
 * may be missing.
 */
#include "game/economy/screens/opening/SkipButton.h"

#include "engine/objects/Known.h"

static const Known<SkipButton> known("SkipButton");

void SkipButton::Init(bool disableEarlySkip) {
    m_disableEarlySkip = disableEarlySkip;
    EnableButtons(!m_disableEarlySkip);
}

void SkipButton::EnableButtons(bool areOn) {
    for (Button* button : {m_button, m_backButton})
        if (button) button->enabled(areOn);
}
