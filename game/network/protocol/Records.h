#pragma once

#include <functional>

// The records that are made from the schemas in this folder, by name only. Their definitions take long to
// read: only a .cpp that looks inside includes "protocol_meta.pb.h".

namespace ProtocolAnalytics {
class Param;
}

namespace ProtocolCommons {
class DeviceProperties;
class Resource;
enum Platform : int;
enum Resource_Type : int;
}  // namespace ProtocolCommons

namespace ProtocolConfig {
class Config;
}

namespace ProtocolMeta {
class ClientMessage_Request;
class Parcel;
class ServerMessage;
class ServerMessage_Response;
class ServerPopup;
}  // namespace ProtocolMeta

namespace Server {
using Request = ProtocolMeta::ClientMessage_Request;
using Response = ProtocolMeta::ServerMessage_Response;
/// Runs on the main thread, after the events of the reply. The response is null where the reply had too few.
using Callback = std::function<void(const Response*)>;
}  // namespace Server
