#pragma once

#include "standins/backend/Account.h"
#include "standins/backend/Rows.h"

namespace LocalBackEnd {

/// A player's league at one moment. Rivals and their points follow from seed, start and time alone, so they
/// outlast a restart and score while nothing runs.
class League {
public:
    struct Standing {
        std::string name;
        uint32_t points = 0;
        bool isVip = false;
    };

    /// There must be a league among the rows. A start that lies in the future becomes now.
    League(const Rows& rows, LeagueEntry& entry, int64_t now);

    /// 0 from the end until the claim.
    int64_t millisecondsLeft() const;
    /// The best first.
    std::vector<Standing> Rivals() const;
    /// From 0; with equal points the player stands behind.
    size_t PlaceAmong(const std::vector<Standing>& rivals) const;
    size_t Place() const { return PlaceAmong(Rivals()); }

    void Report(uint32_t totalPoints);
    /// After the end: moves the player by the place, into a league with the rivals of this seed.
    void Claim(uint32_t seed);

private:
    const Rows& m_rows;
    LeagueEntry& m_entry;
    int64_t m_now;
    const Rows::League* m_row;
};

}  // namespace LocalBackEnd
