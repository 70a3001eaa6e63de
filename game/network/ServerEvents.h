#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/core/EventManager.h"
#include "game/network/protocol/Records.h"

namespace ApplicationEvents {
struct ConnectedToServer : GameEvent {};
struct DisconnectedFromServer : GameEvent {};
/// Ends every wait of `ClientMessages::RequestAsync`.
struct InterruptAsyncRequests : GameEvent {};
}  // namespace ApplicationEvents

namespace Leaderboards {
enum class LeaderboardType { GlobalVersionA = 0, GlobalVersionB = 1, Weekly = 2, Competitive = 3 };
}

/// What the back end tells, as records of the bus.
namespace Server {

/// The player, or a row of a leaderboard.
struct Profile {
    std::string name;
    uint32_t score = 0;
    uint32_t position = 0;  // from 1; 0 outside a leaderboard
    bool isVip = false;
};

/// Something that the back end hands to the player.
struct Parcel {
    enum class Type { Unknown = 0, GachaBoxReward = 1, Offer = 2, Migration_17 = 3 };
    static Type GetParcelType(const ProtocolMeta::Parcel& parcel);

    std::string parcelId;  // Base64
    std::string offerId;
    Type type = Type::Unknown;
    std::shared_ptr<const ProtocolMeta::ServerPopup> popupInfo;  // or none
};

struct Offer {
    std::string id;
    int64_t expireTimestampMilliseconds;  // server time, 0 for never
};

struct ServerResponse : GameEvent {};

/// The passport holds the new account already.
struct OnRegister : ServerResponse {
    std::string uuid;  // both Base64
    std::string secretToken;
    bool isNew = false;
};

/// The player is logged in.
struct OnProfile : ServerResponse {
    explicit OnProfile(Profile profile = {}) : profile(std::move(profile)) {}
    Profile profile;
};

struct OnLeagueLeaderboard : ServerResponse {
    std::vector<Profile> positions;
    uint32_t myPosition = 0;  // from 1
    uint32_t myLeaguePoints = 0;
    uint32_t offsetPositionIndex = 0;
    uint64_t timeUntilEnd = 0;  // milliseconds
    std::string leagueId;
    Leaderboards::LeaderboardType type = Leaderboards::LeaderboardType::GlobalVersionA;
};

struct OnLeagueOpponent : ServerResponse {
    OnLeagueOpponent(std::string name, bool isVip) : name(std::move(name)), isVip(isVip) {}
    std::string name;
    bool isVip;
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

/// The same for the weekly league, which the game no longer plays.
struct OnMyLeaderboardPositionObsolete : ServerResponse {
    uint64_t timeUntilEnd = 0;
    std::string name;
    uint32_t position = 0;
    uint32_t score = 0;
    bool serverInitiated = false;
};

struct OnParcels : ServerResponse {
    explicit OnParcels(std::vector<Parcel> parcels) : parcels(std::move(parcels)) {}
    std::vector<Parcel> parcels;
};

/// The offers that the player has now.
struct OnOffers : ServerResponse {
    explicit OnOffers(std::vector<Offer> offers) : offers(std::move(offers)) {}
    std::vector<Offer> offers;
};

/// The balance data is to be applied. Start-up raises it, without a message.
struct OnConfig : ServerResponse {
    explicit OnConfig(std::shared_ptr<const ProtocolConfig::Config> config) : config(std::move(config)) {}
    std::shared_ptr<const ProtocolConfig::Config> config;
};

}  // namespace Server
