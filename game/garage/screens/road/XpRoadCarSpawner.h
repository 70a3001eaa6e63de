#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class GameplayToUI;
class Image;
class Label;

/// The board of a machine by the road. The machine is built when it first comes into view.
class XpRoadCarSpawner : public Component {
public:
    /// It may end in a level, which is not shown.
    void SetCarId(const std::string& carId);
    void SpawnCar();

    void OnLateFrame() override;

    static void Describe(auto& board) {
        board.Needed("m_carRenderer", &XpRoadCarSpawner::m_carRenderer);
        board("m_machine", &XpRoadCarSpawner::m_machine);
        board.Needed("m_carName", &XpRoadCarSpawner::m_carName);
        board("m_rareColoredElements", &XpRoadCarSpawner::m_rareColoredElements);
    }

private:
    Ref<GameplayToUI> m_carRenderer;
    Ref<Object> m_machine;
    Ref<Label> m_carName;
    std::vector<Ref<Image>> m_rareColoredElements;
    std::string m_carId;
    bool m_needToSpawnCarDeferred = true;
};
