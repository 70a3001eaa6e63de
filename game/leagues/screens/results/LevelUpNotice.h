#pragma once

#include <functional>

#include "engine/objects/Component.h"

struct PlayerLevelChanged;

/// All there is of the road of levels: hands over what a new level brings, leads on to the menu and tells of
/// it there.
class LevelUpNotice : public Component {
public:
    void OnFirstRun() override;

private:
    void OnPlayerLevelChanged(const PlayerLevelChanged& change);
    std::function<void()> m_tell;
};
