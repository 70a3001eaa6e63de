#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/time/Routine.h"
#include "game/core/Service.h"

/// Asks once in a run which country the player is in, for the events that are sent from some only.
class GeolocationHelper : public Service<GeolocationHelper> {
public:
    /// A restricted event is not, as long as the country is unknown.
    static bool EventAvailableInCurrentCountry(std::string_view eventId);

    const std::optional<std::string>& GeolocationId() const { return m_geolocationId; }

protected:
    void OnStart() override;

private:
    Routine CacheGeoLocation();
    void BuildEventCountryDictionary();

    std::optional<std::string> m_geolocationId;
    std::map<std::string, std::vector<std::string>, std::less<>> m_eventsCountryDict;
};
