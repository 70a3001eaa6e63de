#include "game/ui/widgets/MultitouchSettings.h"

#include <vector>

#include "engine/objects/Known.h"
#include "engine/ui/Pointers.h"

static const Known<MultitouchSettings> known("MultitouchSettings");

namespace {
std::vector<MultitouchSettings*> enabledSettings;  // in the order of enabling
}

MultitouchSettings* MultitouchSettings::currentMultitouchSetting() {
    MultitouchSettings* winner = nullptr;
    for (MultitouchSettings* one : enabledSettings)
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

void MultitouchSettings::OnEnable() {
    enabledSettings.push_back(this);
    UpdateMultitouch();
}

void MultitouchSettings::OnDisable() {
    std::erase(enabledSettings, this);
    UpdateMultitouch();
}
