#pragma once

#include "game/ui/modal/ModalElement.h"

/// Opens the leaderboard by itself after a fight, when the player's place has changed or the league has
/// ended.
class LeagueModalOpener : public ModalElement {
public:
    /// A yes uses the permission up.
    bool needToShow() override;
    ModalType type() const override { return ModalType::LeagueChange; }

private:
    Task<> InnerShow() override;
};
