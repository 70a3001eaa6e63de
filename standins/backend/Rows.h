#pragma once

#include <cstdint>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

namespace LocalBackEnd {

/// The back end's own copy of what it needs from the balance data. Lengths of time are milliseconds.
struct Rows {
    struct Bot {
        int weight = 0;
        int scoreBase = 0;
    };
    struct League {
        std::string id;
        int bucketSize = 0;
        int promotionCount = 0;
        int demotionCount = 0;
        int64_t duration = 0;
        float botIsVipChance = 0;
        std::vector<Bot> bots;
    };
    struct Offer {
        std::string id;
        std::string analyticsId;  // of its item
        int64_t duration = 0;     // 0: until it is bought
        int64_t cooldown = 0;
        bool multipurchase = false;
    };

    std::vector<League> leagues;  // from the lowest
    std::vector<Offer> offers;
    std::vector<std::string> nicknames;

    /// From the balance document and the settings "Nicknames". Throws for values of a wrong type.
    static Rows Read(const nlohmann::ordered_json& balance, const nlohmann::ordered_json& nicknames);
};

}  // namespace LocalBackEnd
