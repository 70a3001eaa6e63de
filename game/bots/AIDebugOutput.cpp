/*
 * Taps toggle the panel only while it is enabled, and switching that either way closes it.
 */
#include "game/bots/AIDebugOutput.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<AIDebugOutput> known("AIDebugOutput");

void AIDebugOutput::SetShow(bool show) {
    m_isEnabled = show;
    Show(false);
}

void AIDebugOutput::OnTap() {
    if (m_isEnabled) Show(!m_container->active());
}

void AIDebugOutput::SetMessage(std::string_view text) {
    m_text->text(text);
}
