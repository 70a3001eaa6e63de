/*
 * Counts a dodge only when Escape changes to Running, so an escape over many runs counts once.
 */
#include "game/bots/actions/EscapeAction.h"

NodeStatus EscapeAction::Act() {
    NodeStatus now = Escape();
    if (now == NodeStatus::Running && status() != NodeStatus::Running) ++m_context->dodges;
    return now;
}
