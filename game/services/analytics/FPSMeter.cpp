/*
 * Turns frame counts into a list of whole frame rates: OnFrame counts and runs down a timer, and
 * RecordData closes one sample and starts the next.
 */
#include "game/services/analytics/FPSMeter.h"

#include "engine/objects/Known.h"
#include "engine/time/Clock.h"

static const Known<FPSMeter> known("FPSMeter");

void FPSMeter::Clear() {
    m_fpsList.clear();
    m_frames = 0;
    m_timer = m_timeInterval;
}

std::string FPSMeter::GetData() {
    if (m_fpsList.empty()) RecordData();
    std::string list;
    for (int fps : m_fpsList) list += (list.empty() ? "" : ",") + std::to_string(fps);
    return list;
}

void FPSMeter::OnFrame() {
    ++m_frames;
    m_timer -= Clock::realFrameTime();
    if (m_timer <= 0) RecordData();
}

void FPSMeter::RecordData() {
    // Whole-number division drops the rest: 299 frames in five seconds give 59.
    m_fpsList.push_back(m_frames / static_cast<int>(m_timeInterval));
    m_frames = 0;
    m_timer = m_timeInterval;
}
