/*
 * Holds the process-wide choice of back end and build configuration, and lets the command line
 * replace the Production defaults. ReadOptions turns option texts into enum values and passes them
 * to SetServer and PlayAs, which also update what depends on them: the balancer's address data and
 * the debug flag.
 */
#include "game/configuration/ApplicationSettings.h"

#include "engine/base/Log.h"
#include "engine/device/DeviceFacts.h"
#include "engine/device/Option.h"
#include "engine/objects/AllEnumNames.h"
#include "game/network/connection/Balancer.h"
#include "game/player/Player.h"

static const Option environmentOption("--environment", "NAME", "the back end: Localhost, QA, Production …");
static const Option configurationOption("--configuration", "NAME",
                                        "plays as a build for Development, Playtest, QA or Production");

ServerEnvironment ApplicationSettings::server = ServerEnvironment::Production;
// Runs during static initialisation, so GetBalancerInfo must not need globals of other source
// files that are set up dynamically.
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
    // Changed together with `balancerInfo`, and only after Finish, which still sees the old back
    // end.
    server = environment;
    balancerInfo = Balancer::GetBalancerInfo(environment);
}

void ApplicationSettings::PlayAs(Configuration value) {
    configuration = value;
    // The flag is only raised here; a later Production leaves it as it is.
    if (value != Configuration::Production) DeviceFacts::Own().isDebugBuild = true;
}

template <class E>
static std::optional<E> Chosen(const Option& option) {
    option.Expect(AllEnumNames<E>());
    // Empty both for an option that wasn't given and for a text that names no value of E.
    return option.isGiven() ? EnumNamed<E>(option.text()) : std::nullopt;
}

void ApplicationSettings::ReadOptions() {
    if (auto environment = Chosen<ServerEnvironment>(environmentOption)) SetServer(*environment);
    // Called even without the option, so that a preset configuration other than Production also
    // raises the debug flag.
    PlayAs(Chosen<Configuration>(configurationOption).value_or(configuration));
}
