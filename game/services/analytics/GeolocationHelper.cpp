/*
 * Decides whether an event may be sent from the player's country. At the start it requests the
 * country from a server and splits the configured country lists into a dictionary by event;
 * EventAvailableInCurrentCountry then brings the two together. The request is a coroutine, so
 * events may be checked before its answer is there.
 */
#include "game/services/analytics/GeolocationHelper.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/network/Https.h"
#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "game/network/connection/Balancer.h"

static const Known<GeolocationHelper> known("GeolocationHelper");

void GeolocationHelper::OnStart() {
    CacheGeoLocation();
    BuildEventCountryDictionary();
}

Routine GeolocationHelper::CacheGeoLocation() {
    std::string address = co_await Balancer::GetGeoFeederURL();
    if (address.empty()) co_return;
    HttpsReply reply = co_await Https::Send(HttpsRequest::Get(address));
    if (reply.isNetworkError())
        Log::Error("Couldn't reach geoServer!");
    else
        m_geolocationId = reply.body;
}

void GeolocationHelper::BuildEventCountryDictionary() {
    if (Config::AnalyticsEvents().empty())
        Log::Error("There's no data about analytics events countries in Settings!");
    for (const auto& row : Config::AnalyticsEvents()) {
        // An event that is left out of the dictionary counts as allowed everywhere.
        if (row.countryList.empty()) continue;
        // One empty entry to begin with, so that back() is valid for the first letter. "US,CA"
        // becomes two entries; blanks are kept, so "US, CA" would give " CA".
        std::vector<std::string> countries(1);
        for (char letter : row.countryList) {
            if (letter == ',')
                countries.emplace_back();
            else
                countries.back() += letter;
        }
        m_eventsCountryDict[row.eventId] = std::move(countries);
    }
}

bool GeolocationHelper::EventAvailableInCurrentCountry(std::string_view eventId) {
    const GeolocationHelper* self = Instance();
    if (!self) return true;
    auto restricted = self->m_eventsCountryDict.find(eventId);
    if (restricted != self->m_eventsCountryDict.end())
        return self->m_geolocationId && std::ranges::count(restricted->second, *self->m_geolocationId) > 0;
    Log::Info("No event id found. Assuming broadcasting to all countries");
    return true;
}
