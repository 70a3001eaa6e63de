#pragma once

#include <memory>
#include <optional>
#include <string>

class Certificate;

namespace LocalBackEnd {

/// How the back end misbehaves for a test: `backEnd.faults({.isSilent = true});`
struct Faults {
    enum class Cut { Never, BeforeReply, InMidMessage };

    bool isDown = false;    ///< hangs up on everybody, and the web service answers 503
    bool isSilent = false;  ///< takes batches in and does nothing
    Cut cut = Cut::Never;   ///< acts on each batch, then hangs up
    bool writesSingleBytes = false;
    bool joinsMessages = false;  ///< each reply shares its TLS record with an unasked `ack`
    bool dropsLastResponse = false;
    std::string refusedRequest;                      ///< gets an `error`: "try_purchase"
    std::shared_ptr<const Certificate> certificate;  ///< the game server shows this one
    int balancerStatus = 200;
    std::optional<std::string> balancerBody;
};

}  // namespace LocalBackEnd
