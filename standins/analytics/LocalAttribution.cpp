/*
 * Stands in for an attribution service: it notes the start and each event in the journal, and
 * answers the start with a made-up local attribution. The switches set the delay, add a cost,
 * repeat the answer or hold it back.
 */
#include "standins/analytics/LocalAttribution.h"

#include "engine/device/DeviceFacts.h"
#include "engine/objects/Known.h"
#include "game/services/analytics/module/AnalyticsModule.h"

static const Known<LocalAttribution> known("LocalAttribution");

LocalAttribution::Switches LocalAttribution::switches;

void LocalAttribution::Start(Options options) {
    // Of the token only its presence is noted.
    Note("Start", {{"hasAppToken", !options.appToken.empty()},
                   {"environment", options.environment},
                   {"logLevel", options.logLevel},
                   {"sendsInBackground", options.sendsInBackground},
                   {"buffersEvents", options.buffersEvents},
                   {"urlStrategy", options.urlStrategy},
                   {"needsCost", options.needsCost}});
    // Once the analytics module has an attribution, a new start brings no further answer.
    if (switches.comesNever || AnalyticsModule::attribution()) return;
    Attribution attribution = {.deviceId = DeviceFacts::Own().id, .network = "Local", .trackerName = "Local"};
    if (switches.hasCost) {
        attribution.costAmount = 1.5;
        attribution.costType = "install";
        attribution.costCurrency = "USD";
    }
    // The bind holds its own copy, so changing the network below doesn't touch this first answer.
    OnOtherThread(switches.seconds, std::bind(options.attributionChanged, attribution));
    if (!switches.comesTwice) return;
    attribution.network = "Local again";
    // With seconds at 3, the answers are due after 3 and 6.
    OnOtherThread(2 * switches.seconds, std::bind(options.attributionChanged, attribution));
}

void LocalAttribution::TrackEvent(const std::string& token, const std::optional<Revenue>& revenue,
                                  const ValueMap& callbackParameters) {
    ValueMap arguments = {{"name", token}};
    // Without revenue the three keys are left out rather than noted as zero or empty.
    if (revenue) {
        arguments["revenue"] = revenue->amount;
        arguments["currency"] = revenue->currency;
        arguments["transactionId"] = revenue->transactionId;
    }
    // Callback parameters go in as the entry's properties, apart from the arguments.
    Note("TrackEvent", arguments, callbackParameters);
}
