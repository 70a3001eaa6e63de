#include "game/network/requests/ClientMessages.h"

#include "engine/base/Log.h"

namespace {
const Log::In out("out");
}

void ClientMessages::SetName(std::string_view) {
    out.Info("sending SetName");
}

void ClientMessages::StartFightSeries(uint64_t seriesId) {
    out.Info("sending StartFightSeries seriesId: {0}", std::to_string(seriesId));
}

void ClientMessages::SaveMatchResult(bool, std::string_view, uint64_t seriesId, int, int) {
    out.Info("sending SaveMatchResult seriesId: {0}", std::to_string(seriesId));
}
