#pragma once

#include <vector>

#include "engine/objects/Component.h"

class CompetitiveRoomPlate;
class SnapScroll;

/// Lines up the rooms, the open ones first, and begins the search for an opponent.
class CompetitiveRoomScroll : public Component {
public:
    void Init() { FillContent(); }
    /// False while a search is running.
    bool OnFightPressed(int roomIndex);
    /// A press beside the buttons begins nothing.
    void OnFullButtonPressed(int) {}

    void OnLateFrame() override;

    static void Describe(auto& scroll) {
        using Own = CompetitiveRoomScroll;
        scroll("m_plateTemplate", &Own::m_plateTemplate);
        scroll.Needed("m_container", &Own::m_container);
        scroll("m_spacing", &Own::m_spacing);
        scroll.Needed("m_mathmakingScreen", &Own::m_mathmakingScreen);
        scroll("m_snapScroll", &Own::m_snapScroll);
    }

private:
    void FillContent();
    /// The last room that the player can pay for, else the first.
    int GetSnapTarget() const;

    Ref<CompetitiveRoomPlate> m_plateTemplate;
    Ref<Object> m_container;
    float m_spacing = 0;
    Ref<Object> m_mathmakingScreen;
    Ref<SnapScroll> m_snapScroll;
    std::vector<Ref<CompetitiveRoomPlate>> m_plates;  // from left to right
};
