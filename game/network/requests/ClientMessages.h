#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/Value.h"
#include "engine/time/Task.h"
#include "game/network/protocol/Records.h"

struct AnalyticsEvent;

/// What the game asks and tells the back end. Each call queues one request and returns; it travels when there
/// is a connection. Answers arrive as the records of ServerEvents.h, and after them the callback runs:
/// `ClientMessages::TryPurchase(purchaseId, itemId, [](const Server::Response*) { … });`
class ClientMessages {
public:
    using Callback = Server::Callback;

    // Account
    static void Register(Callback callback = {});
    /// Throws when the passport is damaged.
    static void Login(bool isReconnect, Callback callback = {});
    static void GetProfile(Callback callback = {});
    static void SetName(std::string_view name, Callback callback = {});
    static void SyncPlayerProgress(Callback callback = {});
    static void GetConfig(Callback callback = {});
    static void Heartbeat(Callback callback = {});

    // Fights and leagues
    static void StartFightSeries(uint64_t seriesId, Callback callback = {});
    static void SaveMatchResult(bool isWon, std::string_view vehicle, uint64_t seriesId,
                                uint32_t totalLeaguePoints, uint32_t roomId, Callback callback = {});
    static void GetLeagueOpponent(Callback callback = {});
    static void GetCompetitiveLeagueLeaderboard(Callback callback = {});
    static void GetMyCompetitiveLeaguePosition(Callback callback = {});
    static void ClaimCompetitiveLeagueReward(Callback callback = {});

    // Leagues that the game no longer plays
    static void GetLeagueLeaderboard(Callback callback = {});
    static void GetMyWeeklyLeaguePosition(Callback callback = {});
    static void ClaimWeeklyLeagueReward(Callback callback = {});
    static void GetWeeklyLeaderboard(Callback callback = {});

    // Store
    static void GetOffers(Callback callback = {});
    static void TryPurchase(std::string_view purchaseId, std::string_view itemId, Callback callback = {});
    /// Throws unless the id is Base64.
    static void ClaimParcel(std::string_view parcelId, Callback callback = {});

    // Analytics
    static void SendAnalyticsEvent(const AnalyticsEvent& analyticsEvent, Callback callback,
                                   bool offlineEvent);
    /// Does nothing without parameters.
    static void SendAnalyticsInstallParameters(const ValueMap* convParams, Callback callback = {});
    static ProtocolAnalytics::Param CreateAnalyticsParam(std::string_view key, const Value& value);

    /// Ends when the reply has been handled or the waits are interrupted:
    /// `co_await ClientMessages::RequestAsync(ClientMessages::ClaimCompetitiveLeagueReward);`
    static Task<> RequestAsync(std::function<void(Callback)> request);
    static void InterruptAsyncRequests();

    struct DeviceProps {
        ProtocolCommons::Platform platform;
        std::string device_id, idfa, google_aid, android_id, idfv;
    };
    static const DeviceProps& GetDevicePropsCached();
    static ProtocolCommons::DeviceProperties GetDeviceProperties(const DeviceProps& cachedProps);
};
