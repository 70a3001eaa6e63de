/*
 * Notes the options of the set-up in the journal and keeps none of them.
 */
#include "standins/analytics/LocalSocialNetwork.h"

#include "engine/objects/Known.h"

static const Known<LocalSocialNetwork> known("LocalSocialNetwork");

void LocalSocialNetwork::Initialize(const Options& options) {
    // Each option is named by hand here, so a new field in Options needs its own entry.
    Note("Initialize", {{"appId", options.appId},
                        {"cookie", options.cookie},
                        {"logging", options.logging},
                        {"status", options.status},
                        {"xfbml", options.xfbml},
                        {"frictionlessRequests", options.frictionlessRequests},
                        {"locale", options.locale}});
}
