/*
 * Answers requests with an identifier that is made on first use and then kept.
 */
#include "standins/ads/LocalAdvertisingId.h"

#include "engine/objects/Known.h"

static const Known<LocalAdvertisingId> known("LocalAdvertisingId");

LocalAdvertisingId::Switches LocalAdvertisingId::switches;

const std::string& LocalAdvertisingId::id() {
    static const std::string own = Guid::New().Text();
    return own;
}

bool LocalAdvertisingId::Request(Reply reply) {
    Note("Request");
    if (switches.cannotAnswer) return false;
    // The switches are copied now, so a later change doesn't alter an answer under way.
    OnOtherThread(0, [reply, now = switches] { reply(id(), !now.isTrackingOff, now.error); });
    return true;
}
