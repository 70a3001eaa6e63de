/*
 * Keeps a shared list of the enabled settings and passes the winner's choice to the pointers. Each
 * enabling or disabling changes the list first and then decides anew, so the next in line takes
 * over when the winner goes.
 */
#include "game/ui/widgets/MultitouchSettings.h"

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Pointers.h"
#include "game/core/StableSort.h"

static const Known<MultitouchSettings> known("MultitouchSettings");

MultitouchSettings* MultitouchSettings::currentMultitouchSetting() {
    MultitouchSettings* winner = nullptr;
    // The list is in order of enabling, so "<=" lets a later one replace an equal one.
    for (MultitouchSettings* one : m_settings)
        if (!winner || one->m_priority <= winner->m_priority) winner = one;
    return winner;
}

bool MultitouchSettings::currentMultitouchValue() {
    MultitouchSettings* winner = currentMultitouchSetting();
    return !winner || winner->m_enableMultitouch;
}

void MultitouchSettings::UpdateMultitouch() {
    Pointers::multiTouch(currentMultitouchValue());
}

std::vector<std::string> MultitouchSettings::settingsInfo() {
    std::vector<std::string> lines = {"", Format("Multitouch is enabled: {0}", currentMultitouchValue()),
                                      "Active settings:"};
    // Sorts a copy, because the order of the shared list decides between equal priorities.
    auto sorted = m_settings;
    StableSort(sorted, &MultitouchSettings::m_priority);
    for (MultitouchSettings* one : sorted)
        lines.push_back(Format("{0} {1}, priority: {2}, {3}.{4}",
                               one == currentMultitouchSetting() ? "=>" : "  ", one->m_enableMultitouch,
                               one->m_priority, one->object().scene()->name(), one->object().name()));
    return lines;
}

void MultitouchSettings::OnEnable() {
    m_settings.push_back(this);
    UpdateMultitouch();
}

void MultitouchSettings::OnDisable() {
    // Must come before the update, or this one could still win.
    std::erase(m_settings, this);
    UpdateMultitouch();
}
