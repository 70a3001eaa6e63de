#pragma once

#include <memory>

#include "game/core/EventManager.h"

namespace ProtocolConfig {
class Config;
}

/// What the back end tells, as records of the bus.
namespace Server {

struct ServerResponse : GameEvent {};

/// The balance data is to be applied. Start-up raises it, without a message.
struct OnConfig : ServerResponse {
    explicit OnConfig(std::shared_ptr<const ProtocolConfig::Config> config) : config(std::move(config)) {}
    std::shared_ptr<const ProtocolConfig::Config> config;
};

}  // namespace Server
