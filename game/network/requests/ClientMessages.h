#pragma once

#include <cstdint>
#include <string_view>

/// What the game tells the back end. Nobody waits for an answer, and without a connection nothing is sent.
class ClientMessages {
public:
    static void SetName(std::string_view name);
    static void StartFightSeries(uint64_t seriesId);
    static void SaveMatchResult(bool isWon, std::string_view vehicle, uint64_t seriesId,
                                int totalLeaguePoints, int roomId);
};
