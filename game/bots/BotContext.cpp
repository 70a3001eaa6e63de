/*
 * Stores a bot's debug messages by key in a map that is made only with the first of them.
 */
#include "game/bots/BotContext.h"

#include "engine/base/Format.h"
#include "engine/objects/Known.h"

static const Known<BotContext> known("BotContext");

void BotContext::AddDebugOutput(std::string_view key, std::string_view value, Color color) {
    if (!m_debugOutput) m_debugOutput.emplace();
    DebugMsg& message = (*m_debugOutput)[key];
    message.message = value;
    message.color = color;
}

void BotContext::AddDebugOutput(std::string_view key, std::string_view value, float number) {
    // Replaces the old text first, so the number follows the new text instead of piling up call
    // after call; the colour falls back to the default.
    AddDebugOutput(key, value);
    FormatArgument(number).AppendTo((*m_debugOutput)[key].message, "");
}
