#pragma once

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"

class Label;

/// Tells, on the label of its object, how many key slots are free, and on another when the next comes.
class KeysVisualScript : public Component {
public:
    void UpdateValues();

    void OnEnable() override;
    void OnFirstRun() override { UpdateRoutine(); }

    static void Describe(auto& keys) { keys("m_timerText", &KeysVisualScript::m_timerText); }

private:
    Routine UpdateRoutine();

    Ref<Label> m_text;
    Ref<Label> m_timerText;
    // What stands there, so that a quiet second writes nothing
    int m_shownSlots = -1;
    int m_shownCap = -1;
    int64_t m_shownMinutes = -1;
};
