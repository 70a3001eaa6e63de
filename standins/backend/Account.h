#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace LocalBackEnd {

/// All that is stored of a player's league; the rivals follow from it.
struct LeagueEntry {
    std::string leagueId;
    uint32_t seed = 0;
    int64_t start = 0;
    uint32_t points = 0;

    bool operator==(const LeagueEntry&) const = default;
};

/// The latest time that an offer ran.
struct OfferRun {
    int turn = 0;  // counts the offers that have begun; 0 for one outside the round
    int64_t start = 0;
    int64_t end = 0;
    bool isBought = false;

    bool operator==(const OfferRun&) const = default;
};
using OfferRuns = std::map<std::string, OfferRun>;

/// All that the back end keeps of a player. Times are Unix milliseconds.
struct Account {
    std::string id;
    std::string tokenHash;
    std::string name;
    LeagueEntry league;
    OfferRuns offers;

    bool operator==(const Account&) const = default;
};

}  // namespace LocalBackEnd
