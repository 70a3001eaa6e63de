#include "game/configuration/ApplicationSettings.h"

#include "engine/base/Log.h"
#include "engine/device/Option.h"
#include "engine/objects/EnumNames.h"
#include "game/network/connection/Balancer.h"
#include "game/player/Player.h"

static const Option environmentOption("--environment", "NAME", "the back end: Localhost, QA, Production …");
static const Option configurationOption("--configuration", "NAME",
                                        "plays as a build for Development, Playtest, QA or Production");

ServerEnvironment ApplicationSettings::server = ServerEnvironment::Production;
ServerInfo ApplicationSettings::balancerInfo = Balancer::GetBalancerInfo(ServerEnvironment::Production);
Configuration ApplicationSettings::configuration = Configuration::Production;
Versions ApplicationSettings::version = Versions::VersionD;
std::string ApplicationSettings::forceConfig;
const std::string ApplicationSettings::buildNumber = "176";
const std::string ApplicationSettings::appleAppId = "1600000000";
const std::string ApplicationSettings::termsLink = "https://rumblebolt.example/terms-of-use";
const std::string ApplicationSettings::privacyPolicyLink = "https://rumblebolt.example/privacy-policy";
const std::string ApplicationSettings::feedbackUrl = "https://rumblebolt.example/feedback";

void ApplicationSettings::SetServer(ServerEnvironment environment) {
    // Each back end has its own save file.
    if (Player::Instance()) Player::Instance()->Finish();
    server = environment;
    balancerInfo = Balancer::GetBalancerInfo(environment);
}

void ApplicationSettings::ReadOptions() {
    if (environmentOption.isGiven()) {
        if (auto named = EnumNamed<ServerEnvironment>(environmentOption.text()))
            SetServer(*named);
        else
            Log::In("configs").Error("there is no environment \"{0}\"", environmentOption.text());
    }
    if (configurationOption.isGiven()) {
        if (auto named = EnumNamed<Configuration>(configurationOption.text()))
            configuration = *named;
        else
            Log::In("configs").Error("there is no configuration \"{0}\"", configurationOption.text());
    }
}
