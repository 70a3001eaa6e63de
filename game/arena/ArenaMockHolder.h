#pragma once

#include <string>

#include "engine/objects/Component.h"

/// Names the arena of all coming fights, over whatever the series would choose. For tests in the running
/// game.
class ArenaMockHolder : public Component {
public:
    static ArenaMockHolder* Instance() { return _instance; }

    /// "" leaves the choice to the series.
    const std::string& selectedArenaId() const { return _selectedArenaId; }
    void selectedArenaId(std::string_view value) { _selectedArenaId = value; }

    void OnCreate() override;

    static void Describe(auto& holder) { holder("_selectedArenaId", &ArenaMockHolder::_selectedArenaId); }

private:
    static inline Ref<ArenaMockHolder> _instance;
    std::string _selectedArenaId;
};
