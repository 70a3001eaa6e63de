#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/core/EventManager.h"

namespace ProtocolConfig {
class Config;
}

/// What the back end tells, as records of the bus.
namespace Server {

struct ServerResponse : GameEvent {};

struct Offer {
    std::string id;
    int64_t expireTimestampMilliseconds;  // server time, 0 for never
};

/// The offers that the player has now.
struct OnOffers : ServerResponse {
    explicit OnOffers(std::vector<Offer> offers) : offers(std::move(offers)) {}
    std::vector<Offer> offers;
};

/// Where the player stands in a league.
struct OnMyLeaderboardPosition : ServerResponse {
    uint64_t timeUntilEnd = 0;  // milliseconds
    std::string name;
    uint32_t position = 0;  // from 1
    uint32_t score = 0;
    bool serverInitiated = false;
    std::string leagueId;
};

/// The balance data is to be applied. Start-up raises it, without a message.
struct OnConfig : ServerResponse {
    explicit OnConfig(std::shared_ptr<const ProtocolConfig::Config> config) : config(std::move(config)) {}
    std::shared_ptr<const ProtocolConfig::Config> config;
};

}  // namespace Server
