/*
 * Changes properties of the current player's profile through an outside service and then asks the
 * game's server for the profile and configuration again. `ChangeCurrentUserProfile` must come
 * first, as it sets the user id that `Build` puts into the address. The id and the properties are
 * static, so there is one set of changes at a time.
 */
#include "game/debug/driver/ProfileBuilder.h"

#include "engine/base/Guid.h"
#include "engine/base/Utf8.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/debug/driver/Session.h"
#include "game/debug/reporting/OutsideService.h"
#include "game/network/Account.h"
#include "game/network/requests/ClientMessages.h"
#include "game/player/Player.h"

ProfileBuilder ProfileBuilder::instance;
std::string ProfileBuilder::userId;
OrderedMap<std::string> ProfileBuilder::userProperties;

ProfileBuilder& ProfileBuilder::ChangeCurrentUserProfile() {
    auto bytes = Account::UserIdBytes();
    if (!bytes) throw std::runtime_error("the player has no account");
    userId = Guid{*bytes}.Text();
    // Drops what an earlier chain added, since `Build` leaves its properties in place. Otherwise
    // the same key would throw in the next chain.
    userProperties.Clear();
    return instance;
}

ProfileBuilder& ProfileBuilder::AddParam(const std::string& key, const std::string& value) {
    if (userProperties.Has(key)) throw std::invalid_argument(key + " was added twice");
    userProperties[key] = value;
    return *this;
}

Task<> ProfileBuilder::Build() {
    // The setting must end in "/", as the short name follows directly: "QA" continues it with
    // "qa/api/profiles/" and the user id.
    std::string address = OutsideService::Setting("PROFILE_SERVICE") +
                          Utf8::AsciiLower(ApplicationSettings::balancerInfo.shortname) + "/api/profiles/" +
                          userId;
    Session::Log(address);
    for (auto& [key, value] : userProperties) {
        // The value goes in unquoted, so "gold" with "500" sends {"gold" : 500}. A text value has
        // to bring its own quotes.
        auto request = HttpsRequest::PatchJson(address, "{\"" + key + "\" : " + value + "}");
        request.mayBePlain = true;
        Session::Log("Changing user id: " + userId + " key: " + key + " value: " + value);
        Session::Log(Format("HTTP {0}", OutsideService::Ask(std::move(request)).status));
    }
    // Asked for only after all changes have been sent, so that the answers can contain them.
    ClientMessages::GetProfile();
    ClientMessages::GetConfig();
    co_await CaseWait::Frame();
}
