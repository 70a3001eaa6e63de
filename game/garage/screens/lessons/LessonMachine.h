#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

/// A machine in a lesson's picture, one world unit to a unit of its own. Its wheels roll when a clip moves
/// it.
class LessonMachine : public Component {
public:
    void OnCreate() override;
    void OnLateFrame() override;

    static void Describe(auto& machine) {
        machine("m_carId", &LessonMachine::m_carId);
        machine("m_level", &LessonMachine::m_level);
        machine("m_isRival", &LessonMachine::m_isRival);
        machine.Needed("m_place", &LessonMachine::m_place);
        machine("m_wheelName", &LessonMachine::m_wheelName);
    }

private:
    std::string m_carId;
    int m_level = 0;
    bool m_isRival = false;  // red, and facing left
    Ref<Object> m_place;     // its scale gives the size
    std::string m_wheelName;
    std::vector<Ref<Object>> m_wheels;
};
