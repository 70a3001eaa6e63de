// What the server accessor makes of replies.

#include <google/protobuf/util/json_util.h>

#include "engine/base/Base64.h"
#include "engine/base/Log.h"
#include "game/network/Account.h"
#include "game/network/ServerEvents.h"
#include "game/network/ServerTime.h"
#include "game/network/connection/Outbox.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/network/connection/ServerConnection.h"
#include "game/network/requests/ClientMessages.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"
#include "protocol_meta.pb.h"

using Server::Response;

namespace {

const Log::In in("in");

/// One failure must not lose the other responses, nor leave anybody waiting.
template <class F>
void Alone(const char* what, F work) {
    // Wraps each response and each callback separately, so a throwing listener costs only the rest
    // of its own work.
    try {
        work();
    } catch (const std::exception& problem) {
        in.Error("{0} failed: {1}", what, problem.what());
    }
}

void LogError(const ProtocolCommons::Error& error) {
    std::string text;
    google::protobuf::util::MessageToJsonString(error, &text);
    in.Error("Error code: {0}: {1}", std::to_string(error.error_code()), text);
}

// Whatever is neither COMPETITIVE nor WEEKLY becomes GlobalVersionA. UNKNOWN is logged, but its
// leaderboard is still raised under that type.
Leaderboards::LeaderboardType TypeOf(ProtocolMeta::LeagueType type) {
    using enum Leaderboards::LeaderboardType;
    if (type == ProtocolMeta::UNKNOWN) Log::Error("unknown leaderboard");
    return type == ProtocolMeta::COMPETITIVE ? Competitive
           : type == ProtocolMeta::WEEKLY    ? Weekly
                                             : GlobalVersionA;
}

void RaiseLeaderboard(const ProtocolMeta::LeagueLeaderboard& board) {
    Server::OnLeagueLeaderboard record;
    for (const auto& row : board.positions())
        record.positions.push_back({row.name(), row.score(), row.position(), row.is_vip()});
    record.myPosition = board.my_position();
    record.myLeaguePoints = board.my_league_points();
    record.offsetPositionIndex = board.offset_position_index();
    record.timeUntilEnd = board.time_until_end();
    record.leagueId = board.league_id();
    record.type = TypeOf(board.league_type());
    EventManager::Raise(record);
}

// Serves two replies and two records that share these field names. The caller sets beforehand what
// only its own record has, such as the league id.
template <class Record, class Reply>
void RaisePosition(Record record, const Reply& reply, const Response& response) {
    if (!reply.has_my_position()) return in.Error("a position reply names no position");
    record.timeUntilEnd = reply.time_until_end();
    record.name = reply.my_position().name();
    record.position = reply.my_position().position();
    record.score = reply.my_position().score();
    // A response that brings a new message id counts as an answer to the client: an id of 12 gives
    // false, while 0, the value of an unset field, gives true.
    record.serverInitiated = response.new_message_id() <= 0;
    EventManager::Raise(record);
}

void RaiseLeaguePosition(const Response& response) {
    Server::OnMyLeaderboardPosition record;
    record.leagueId = response.my_league_position().league_id();
    RaisePosition(record, response.my_league_position(), response);
}

// The ids are raw bytes on the wire and Base64 text in the game; ClientMessages::ClaimParcel
// decodes them again, so both ends must keep the same encoding.
void RaiseParcels(const ProtocolMeta::Parcels& reply) {
    std::vector<Server::Parcel> parcels;
    for (const auto& parcel : reply.parcel()) {
        parcels.push_back(
            {Base64::Encode(parcel.id()), parcel.offer_id(), Server::Parcel::GetParcelType(parcel)});
        // The popup belongs to the parcel just pushed, hence back(); the message is copied because
        // the reply is destroyed after processing.
        if (parcel.has_server_popup())
            parcels.back().popupInfo = std::make_shared<ProtocolMeta::ServerPopup>(parcel.server_popup());
    }
    EventManager::Raise(Server::OnParcels(std::move(parcels)));
}

void RaiseOffers(const ProtocolMeta::Offers& reply) {
    // The server sends the time left, the game keeps the moment of expiry. With now at 1000, an
    // expires_in of 60 becomes 1060, while 0 stays 0 and so remains distinct from a real moment.
    // One reading of the clock serves all offers of the reply.
    auto now = static_cast<uint64_t>(ServerTime::GetTimestamp());
    std::vector<Server::Offer> offers;
    for (const auto& offer : reply.offers())
        offers.push_back(
            {offer.id(), static_cast<int64_t>(offer.expires_in() ? now + offer.expires_in() : 0)});
    EventManager::Raise(Server::OnOffers(std::move(offers)));
}

}  // namespace

// Type must list the reasons in the schema's order, shifted by one: reason 0 becomes the type with
// value 1. A reason that this build's schema doesn't know becomes Unknown instead of an enum value
// without a name.
Server::Parcel::Type Server::Parcel::GetParcelType(const ProtocolMeta::Parcel& parcel) {
    return ProtocolMeta::Parcel::Reason_IsValid(parcel.reason()) ? static_cast<Type>(parcel.reason() + 1)
                                                                 : Type::Unknown;
}

void ServerAccessor::ProcessResponseQueue() {
    // A listener may end the connection.
    while (auto reply = m_connection ? m_connection->TakeReply() : nullptr) {
        // The callbacks are moved to a local list before any event is raised, so they still run if
        // a listener ends the connection during ProcessReply.
        std::vector<Server::Callback> callbacks = m_outbox->TakeCallbacks(reply->message_id());
        ProcessReply(*reply);
        int count = static_cast<int>(callbacks.size());
        if (count > reply->responses_size()) Log::Error("more callbacks than responses");
        // Callbacks and responses are matched by position. With three callbacks and two responses,
        // the third callback gets null; with more responses than callbacks, the surplus has only
        // its events. A request sent without a callback keeps its place as an empty function,
        // which is skipped.
        for (int i = 0; i < count; ++i) {
            const Response* response = i < reply->responses_size() ? &reply->responses(i) : nullptr;
            if (callbacks[i]) Alone("a request's callback", [&] { callbacks[i](response); });
        }
    }
}

void ServerAccessor::ProcessReply(const ProtocolMeta::ServerMessage& reply) {
    // The clock is set before the responses are handled, since RaiseOffers reckons expiry from it.
    if (reply.server_time() > 0) ServerTime::Sync(reply.server_time());
    for (const Response& response : reply.responses()) {
        if (response.new_message_id() > 0) {
            // The id is stored before the response is processed, so it is in place even if the
            // processing throws.
            m_outbox->SetMessageId(response.new_message_id());
            Log::In("network").Info("new message id: {0}", std::to_string(response.new_message_id()));
        }
        Alone("a response", [&] { ProcessResponse(response); });
    }
}

// There is no default case, so that the compiler can warn when the schema gains a response that
// isn't handled here.
void ServerAccessor::ProcessResponse(const Response& response) {
    switch (response.response_case()) {
        // These are only logged; a requester that needs the outcome gets the response through its
        // callback.
        case Response::RESPONSE_NOT_SET:
            return in.Info("None Response");
        case Response::kAck:
            return in.Info("Ack Response");
        case Response::kMatchResult:
            return in.Info("Match Result Response");
        case Response::kFightSeries:
            return in.Info("Fight Series Response");
        case Response::kError:
            return LogError(response.error());
        case Response::kOffers:
            return RaiseOffers(response.offers());
        case Response::kRegisterResult:
            in.Info("Register Response");
            return OnRegistered(response);
        case Response::kProfile:
            in.Info("Profile Response");
            return OnLoggedIn(response);
        case Response::kParcels:
            in.Info("Parcels response");
            return RaiseParcels(response.parcels());
        case Response::kServerPopup:
            in.Info("Server Popup Message");
            // A popup raises no event. It waits in the list until it is shown, and several can
            // pile up.
            return serverPopups.push_back(
                std::make_shared<ProtocolMeta::ServerPopup>(response.server_popup()));
        case Response::kLeagueLeaderboard:
            in.Info("LeagueLeaderboard Response");
            return RaiseLeaderboard(response.league_leaderboard());
        case Response::kLeagueOpponent: {
            const auto& opponent = response.league_opponent();
            in.Info("LeagueOpponent Response: {0}{1}", opponent.name(), opponent.is_vip() ? " (vip)" : "");
            return EventManager::Raise(Server::OnLeagueOpponent(opponent.name(), opponent.is_vip()));
        }
        case Response::kHeartbeatResponse:
            in.Info("Heartbeat response: {0}", std::to_string(response.heartbeat_response().time()));
            // Sets the clock a second time if the reply itself carried a time; the heartbeat's
            // value then prevails.
            return ServerTime::Sync(static_cast<int64_t>(response.heartbeat_response().time()));
        case Response::kGetMyWeeklyLeaguePositionResponse:
            in.Info("My Weekly Leaderboard Position Response");
            return RaisePosition(Server::OnMyLeaderboardPositionObsolete(),
                                 response.get_my_weekly_league_position_response(), response);
        case Response::kMyLeaguePosition:
            in.Info("My League Position Response");
            return RaiseLeaguePosition(response);
        // Deliberately silent: the response still reaches the callback of its request.
        case Response::kConfig:
        case Response::kLeaderboard:
        case Response::kCheaterStatus:
            return;
    }
}

void ServerAccessor::OnRegistered(const Response& response) {
    const auto& result = response.register_result();
    // Checked before anything changes, so a broken result leaves the stored account as it was.
    if (!Account::IsWhole(result.generated_uuid(), result.secret_token()))
        return in.Error("a register result holds no account");
    m_outbox->SetUserId(result.generated_uuid());
    Server::OnRegister record;
    // The outbox takes the id as raw bytes, while passport and record hold Base64, which Login
    // decodes again.
    record.uuid = Player::passport().uuid = Base64::Encode(result.generated_uuid());
    record.secretToken = Player::passport().secretToken = Base64::Encode(result.secret_token());
    record.isNew = result.is_new();
    // Saved before the event, so that listeners already find the new account stored.
    Player::Save();
    EventManager::Raise(record);
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "LAUNCH_REGISTRATION_COMPLETED", {},
                                  ETrackingEndpoint::ADJUST);
}

void ServerAccessor::OnLoggedIn(const Response& serverReply) {
    const auto& profile = serverReply.profile();
    // Comes first, so that unanswered requests are dealt with before the name and before anything
    // the listeners below send.
    m_outbox->ResendUnanswered();
    // A name chosen while the server had none is sent up now. If both sides have a name, nothing
    // is sent. The event below still carries the server's empty name, as SetName is only queued
    // here.
    if (profile.name().empty() && !Player::passport().name.empty())
        ClientMessages::SetName(Player::passport().name);
    EventManager::Raise(Server::OnProfile({profile.name(), profile.league_points()}));
    EventManager::Raise(ProfileUpdated(false, true));
}

// Takes the same way as a popup from the server, through the same list, but needs no connection.
void ServerAccessor::SimulateForceUpdatePopup() {
    auto popup = std::make_shared<ProtocolMeta::ServerPopup>();
    popup->set_title("FORCE_UPDATE_POPUP_TITLE");
    popup->set_description("FORCE_UPDATE_POPUP_MESSAGE");
    popup->set_leftbuttontext("FORCE_UPDATE_BUTTON");
    popup->set_leftbuttonaction("https://rumblebolt.example/update");
    popup->set_closebutton(true);
    serverPopups.push_back(popup);
}
