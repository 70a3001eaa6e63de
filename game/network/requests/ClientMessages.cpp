/*
 * Builds the game's requests and queues them with the server accessor. The request methods share
 * the local Send, which selects the request's case, lets a lambda write the fields and passes the
 * callback on, without waiting for the network. Answers come back through that callback, and
 * RequestAsync turns a method of this kind into a task. Values change form on the way out: Base64
 * text becomes bytes, some local numbers are raised by one, and analytics values become typed
 * params.
 */
#include "game/network/requests/ClientMessages.h"

#include <stdexcept>

#include "engine/base/Base64.h"
#include "engine/base/Log.h"
#include "engine/device/DeviceFacts.h"
#include "engine/time/LocalTime.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/document/ProgressionSections.h"
#include "game/core/tracking/AnalyticsEvent.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/network/PendingWaits.h"
#include "game/network/ServerEvents.h"
#include "game/network/ServerTime.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/network/requests/ResourceHelper.h"
#include "game/player/Player.h"
#include "protocol_meta.pb.h"

// The game still sends two requests that the schema advises against.
#pragma clang diagnostic ignored "-Wdeprecated-declarations"

using Server::Request;

namespace {

/// Queues a request of the case that `choose` sets, after `fill` has written its fields.
template <class Case, class Fill = void (*)(Case&)>
void Send(
    const std::string& what, Case* (Request::*choose)(), Server::Callback& callback,
    Fill fill = [](Case&) {}) {
    Log::In("out").Info("sending {0}", what);
    Request request;
    // Calling the mutable accessor is what selects the case, so a request without fields is
    // complete after it. If the lambda throws, for instance in Decoded, nothing has been queued.
    fill(*(request.*choose)());
    ServerAccessor::Send(std::move(request), std::move(callback));
}

// Ids and tokens are kept as Base64 text but travel as bytes. Text that can't be decoded throws to
// the caller instead of sending a wrong id.
std::string Decoded(std::string_view base64, const char* what) {
    auto bytes = Base64::Decode(base64);
    if (!bytes) throw std::invalid_argument(std::string(what) + " is not Base64");
    return *bytes;
}

// A platform with any other name is reported as UNKNOWN rather than refused.
ProtocolCommons::Platform OwnPlatform() {
    const std::string& name = DeviceFacts::Own().platform;
    if (name == "Android") return ProtocolCommons::ANDROID_GOOGLE;
    if (name == "iPhone") return ProtocolCommons::IOS;
    if (name == "macOS") return ProtocolCommons::MAC_DESKTOP;
    return ProtocolCommons::UNKNOWN;
}

void AddParams(const ValueMap& values, google::protobuf::RepeatedPtrField<ProtocolAnalytics::Param>* params) {
    for (auto& [key, value] : values) params->Add(ClientMessages::CreateAnalyticsParam(key, value));
}

}  // namespace

// Account

const ClientMessages::DeviceProps& ClientMessages::GetDevicePropsCached() {
    // Platform and device id are read once, on the first call. The advertising id is copied from
    // the passport at each call, since it can change while the game runs. Callers get a reference
    // to this one object, so a later call alters what they see.
    static DeviceProps m_cachedDeviceProps = {OwnPlatform(), DeviceFacts::Own().id};
    m_cachedDeviceProps.idfa = Player::passport().idfa;
    return m_cachedDeviceProps;
}

ProtocolCommons::DeviceProperties ClientMessages::GetDeviceProperties(const DeviceProps& cachedProps) {
    ProtocolCommons::DeviceProperties properties;
    properties.set_platform(cachedProps.platform);
    properties.set_device_id(cachedProps.device_id);
    properties.set_idfa(cachedProps.idfa);
    properties.set_google_aid(cachedProps.google_aid);
    properties.set_android_id(cachedProps.android_id);
    properties.set_idfv(cachedProps.idfv);
    return properties;
}

// The device facts go out twice, in the nested message and in the request's own fields, and both
// are filled from the same props so that they agree.
void ClientMessages::Register(Callback callback) {
    Send("Register", &Request::mutable_register_, callback, [](auto& request) {
        const DeviceProps& device = GetDevicePropsCached();
        // From seconds to minutes: an offset of 7200 is sent as 120, and one west of UTC stays
        // negative.
        request.set_utc_offset_minutes(LocalTime::offset() / 60);
        *request.mutable_device_properties() = GetDeviceProperties(device);
        request.set_idfa(device.idfa);
        request.set_google_aid(device.google_aid);
        request.set_android_id(device.android_id);
        request.set_platform(device.platform);
        request.set_device_id(device.device_id);
    });
}

// Needs an account in the passport, in the Base64 form in which OnRegistered stores it. A damaged
// id or token throws here, before anything is queued.
void ClientMessages::Login(bool isReconnect, Callback callback) {
    Send("Login", &Request::mutable_login, callback, [&](auto& request) {
        request.set_is_reconnect(isReconnect);
        request.set_uuid(Decoded(Player::passport().uuid, "the player's id"));
        request.set_secret_token(Decoded(Player::passport().secretToken, "the player's token"));
        *request.mutable_device_properties() = GetDeviceProperties(GetDevicePropsCached());
    });
}

void ClientMessages::GetProfile(Callback callback) {
    Send("GetProfile", &Request::mutable_get_profile, callback);
}

void ClientMessages::SetName(std::string_view name, Callback callback) {
    Send("SetName", &Request::mutable_set_name, callback,
         [&](auto& request) { request.set_name(std::string(name)); });
}

void ClientMessages::SyncPlayerProgress(Callback callback) {
    Send("SyncProgress", &Request::mutable_sync_progress, callback, [](auto& request) {
        request.set_total_wins(Player::analytics().TotalWins());
        request.set_total_league_points(CurrencyManager::GetCurrency(Currency::Trophies));
        // Sent one higher than it is kept: campaign 0 goes out as 1. The car levels below are
        // shifted in the same way, so a car at level 0 is reported as 1.
        request.set_current_campaign_id(Player::progress().currentCampaignId + 1);
        // Without a current level the field stays unset, while the experience is sent all the
        // same.
        if (const auto* level = PlayerLevels::current()) request.set_current_level(level->level);
        request.set_current_experience(PlayerLevels::experience());
        for (Currency currency : Server::ResourceHelper::SupportedCurrencies())
            *request.add_current_resources() = Server::ResourceHelper::FromCurrency(currency);
        // The map is keyed by the car's name, so a car listed twice yields one entry.
        for (const std::string& car : Player::progress().playerUnlockedCars)
            (*request.mutable_vehicle_levels())[car] = CarsManager::GetCarLevel(car) + 1;
    });
}

void ClientMessages::GetConfig(Callback callback) {
    Send("GetConfig", &Request::mutable_get_config, callback,
         [](auto& request) { request.set_config_name(ApplicationSettings::forceConfig); });
}

void ClientMessages::Heartbeat(Callback callback) {
    Send("Heartbeat", &Request::mutable_heartbeat, callback);
}

// Fights and leagues

void ClientMessages::StartFightSeries(uint64_t seriesId, Callback callback) {
    Send("StartFightSeries seriesId: " + std::to_string(seriesId), &Request::mutable_start_fight_series,
         callback, [&](auto& request) { request.set_fight_series_id(seriesId); });
}

void ClientMessages::SaveMatchResult(bool isWon, std::string_view vehicle, uint64_t seriesId,
                                     uint32_t totalLeaguePoints, uint32_t roomId, Callback callback) {
    // The lambda may capture by reference because it runs before Send returns; the vehicle's name
    // is copied into the request, so the view need not outlive the call.
    Send("SaveMatchResult seriesId: " + std::to_string(seriesId), &Request::mutable_save_match_result,
         callback, [&](auto& request) {
             request.set_is_won(isWon);
             request.set_vehicle(std::string(vehicle));
             request.set_fight_series_id(seriesId);
             request.set_total_league_points(totalLeaguePoints);
             request.set_room_id(roomId);
         });
}

// Has no fields to fill, so the default lambda does nothing and the chosen case is the whole
// request.
void ClientMessages::GetLeagueOpponent(Callback callback) {
    Send("GetLeagueOpponent", &Request::mutable_get_league_opponent, callback);
}

void ClientMessages::GetCompetitiveLeagueLeaderboard(Callback callback) {
    Send("GetCompetitiveLeagueLeaderboard", &Request::mutable_get_competitive_league_leaderboard, callback);
}

void ClientMessages::GetMyCompetitiveLeaguePosition(Callback callback) {
    Send("GetMyCompetitiveLeaguePosition", &Request::mutable_get_my_competitive_league_position, callback);
}

void ClientMessages::ClaimCompetitiveLeagueReward(Callback callback) {
    Send("ClaimCompetitiveLeagueReward", &Request::mutable_claim_competitive_league_reward, callback);
}

void ClientMessages::GetLeagueLeaderboard(Callback callback) {
    Send("GetLeagueLeaderboard", &Request::mutable_get_league_leaderboard, callback);
}

void ClientMessages::GetMyWeeklyLeaguePosition(Callback callback) {
    Send("GetMyWeeklyLeaguePosition", &Request::mutable_get_my_weekly_league_position, callback);
}

void ClientMessages::ClaimWeeklyLeagueReward(Callback callback) {
    Send("ClaimWeeklyLeagueReward", &Request::mutable_claim_weekly_league_reward, callback);
}

void ClientMessages::GetWeeklyLeaderboard(Callback callback) {
    Send("GetWeeklyLeaderboard", &Request::mutable_get_weekly_leaderboard, callback);
}

// Store

void ClientMessages::GetOffers(Callback callback) {
    Send("GetOffers", &Request::mutable_get_offers, callback);
}

void ClientMessages::TryPurchase(std::string_view purchaseId, std::string_view itemId, Callback callback) {
    Send("TryPurchase", &Request::mutable_try_purchase, callback, [&](auto& request) {
        request.set_purchase_id(std::string(purchaseId));
        request.set_item_id(std::string(itemId));
    });
}

// Expects the id as RaiseParcels hands it out. The log line is written before the id is decoded,
// so it also appears for an id that then throws.
void ClientMessages::ClaimParcel(std::string_view parcelId, Callback callback) {
    Send(Format("ClaimParcel (parcelId = '{0}'", parcelId), &Request::mutable_claim_parcel, callback,
         [&](auto& request) { request.set_parcel_id(Decoded(parcelId, "the parcel's id")); });
}

// Analytics

void ClientMessages::SendAnalyticsEvent(const AnalyticsEvent& analyticsEvent, Callback callback,
                                        bool offlineEvent) {
    // An event that was recorded earlier keeps its own time; a timestamp of 0 or less means now,
    // by the server's clock. It is settled here, so waiting in the queue doesn't shift it.
    int64_t time = analyticsEvent.timestamp > 0 ? analyticsEvent.timestamp : ServerTime::GetTimestamp();
    Send("AnalyticsEvent: " + analyticsEvent.name, &Request::mutable_analytics_data, callback,
         [&](auto& request) {
             // Each call makes a request with a single event, although the field can hold several.
             auto& event = *request.add_events();
             event.set_event_name(analyticsEvent.name);
             event.set_event_time(time);
             AddParams(analyticsEvent.parameters(), event.mutable_event_params());
             AddParams(analyticsEvent.globalParameters, event.mutable_global_params());
             // The mark is added to the event's own params, not the global ones, and only when it
             // applies: its absence means that the event wasn't flagged as offline.
             if (offlineEvent) *event.add_event_params() = CreateAnalyticsParam("offline", true);
         });
}

void ClientMessages::SendAnalyticsInstallParameters(const ValueMap* convParams, Callback callback) {
    // Without parameters no request is made, and the callback is not called.
    if (!convParams) return;
    Send("AnalyticsInstallParams", &Request::mutable_analytics_data, callback,
         [&](auto& request) { AddParams(*convParams, request.mutable_install_params()); });
}

// Fits the game's value types into the four value fields used here. The receiver sees only the
// field, so a Bool can't be told from an Int32, nor a Guid from a Text.
ProtocolAnalytics::Param ClientMessages::CreateAnalyticsParam(std::string_view key, const Value& value) {
    ProtocolAnalytics::Param param;
    param.set_key(std::string(key));
    switch (value.type()) {
        case Value::Type::None:
            // The param is still sent, with its key and no value.
            break;
        case Value::Type::Bool:
            // True is sent as 1, false as 0.
            param.set_int_value(*value.Get<bool>());
            break;
        case Value::Type::Int32:
            param.set_int_value(*value.Get<int32_t>());
            break;
        case Value::Type::Int64:
            param.set_long_value(*value.Get<int64_t>());
            break;
        case Value::Type::Float:
            param.set_float_value(*value.Get<float>());
            break;
        case Value::Type::Double:
            // Narrowed to a float, which holds about seven digits: 16777217.0 arrives as 16777216.
            param.set_float_value(static_cast<float>(*value.Get<double>()));
            break;
        case Value::Type::Text:
        case Value::Type::Guid:
            param.set_str_value(value.Text());
            break;
    }
    return param;
}

// Waiting

Task<> ClientMessages::RequestAsync(std::function<void(Callback)> request) {
    // The callback keeps its own copy of the wait, so it can complete the task long after this
    // method has returned. The task says only that an answer came: the response is ignored, even a
    // null one.
    auto wait = PendingWaits<void, ApplicationEvents::InterruptAsyncRequests>::Begin();
    try {
        request([wait](const Server::Response*) { wait.Complete(); });
    } catch (...) {
        // A request that throws while being built, such as a Login with a damaged token, fails the
        // task instead of throwing at the caller, who thus has one place to handle errors.
        wait.Fail(std::current_exception());
    }
    return wait.task();
}

// Raises the event type that RequestAsync names when it begins a wait, so it concerns all those
// waits rather than a single request.
void ClientMessages::InterruptAsyncRequests() {
    EventManager::Raise(ApplicationEvents::InterruptAsyncRequests());
}
