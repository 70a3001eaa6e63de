#pragma once

#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/time/Task.h"

/// Changes the player's profile on the developers' profile service, whose address, ending in "/", stands in
/// the environment variable PROFILE_SERVICE: `co_await
/// ProfileBuilder::ChangeCurrentUserProfile().AddParam("gold", "500").Build();`
class ProfileBuilder {
public:
    static ProfileBuilder& ChangeCurrentUserProfile();
    /// The value is JSON text. Throws for a key that was added before.
    ProfileBuilder& AddParam(const std::string& key, const std::string& value);
    /// One request for each property, during which no frame runs; the first that fails throws.
    Task<> Build();

private:
    static ProfileBuilder instance;
    static std::string userId;
    static OrderedMap<std::string> userProperties;
};
