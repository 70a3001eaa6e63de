/*
 * Copies leagues, offers and nicknames out of JSON into plain rows and brings their values into
 * the ranges that the calculations need. Each league is joined with its style and bots, and each
 * offer with its store item, by id. Missing sections and fields of the balance become defaults,
 * whereas a missing list of nicknames throws.
 */
#include "standins/backend/Rows.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

namespace LocalBackEnd {

namespace {

using Json = nlohmann::ordered_json;

const Json& Section(const Json& balance, const char* name) {
    // Static, because a reference to it is returned.
    static const Json none = Json::array();
    return balance.contains(name) ? balance[name] : none;
}

/// An empty row when there is none.
Json Find(const Json& section, const std::string& id) {
    for (const Json& row : section)
        if (row.value("id", "") == id) return row;
    return Json::object();
}

int64_t Milliseconds(double seconds) {
    // Clamped before rounding, as a huge number would not fit the integer. 1.5 seconds become
    // 1500.
    return std::llround(std::clamp(seconds, 0.0, 1e10) * 1000);
}

/// Rivals are drawn for every place whenever somebody asks, and a league that ends at once would never let
/// the player go.
constexpr int mostPlaces = 500;
constexpr int64_t shortestLeague = 3600 * 1000;

Rows::League ReadLeague(const Json& row, const Json& balance) {
    const Json& styles = Section(balance, "competitiveLeaguesCommonSettings");
    Json style = Find(styles, row.value("style", ""));
    // A league with an unknown style takes the first one.
    if (style.empty() && !styles.empty()) style = styles[0];
    // The bucket counts the player too, so it is at least 1 and League never asks for a negative
    // number of rivals: 0 becomes 1, and 900 becomes 500.
    Rows::League league = {
        row.value("id", ""),
        std::clamp(row.value("bucketSize", 0), 1, mostPlaces),
        row.value("promotionCount", 0),
        row.value("demotionCount", 0),
        std::max(shortestLeague, Milliseconds(style.value("/duration/secondsValue"_json_pointer, 0.0))),
        style.value("botIsVipChance", 0.0f)};
    // Bots without a positive weight can't be drawn and are left out. A negative score base
    // becomes 0, since points are unsigned.
    for (const Json& bot : Section(balance, "competitiveLeaguesBots"))
        if (bot.value("leagueId", "") == league.id && bot.value("weight", 0) > 0)
            league.bots.push_back({bot.value("weight", 0), std::max(0, bot.value("scoreBase", 0))});
    return league;
}

Rows::Offer ReadOffer(const Json& row, const Json& balance) {
    constexpr double day = 24 * 3600;
    // A cooldown that is missing or 0 becomes a day, 86,400,000 milliseconds.
    double cooldown = row.value("cooldown", 0.0);
    return {row.value("id", ""),
            Find(Section(balance, "storeItems"), row.value("storeItemId", "")).value("analyticsId", ""),
            Milliseconds(row.value("duration", 0.0)), Milliseconds(cooldown > 0 ? cooldown : day),
            row.value("multipurchase", false)};
}

}  // namespace

Rows Rows::Read(const Json& balance, const Json& nicknames) {
    Rows rows;
    for (const Json& row : Section(balance, "competitiveLeagues"))
        rows.leagues.push_back(ReadLeague(row, balance));
    for (const Json& row : Section(balance, "offers")) rows.offers.push_back(ReadOffer(row, balance));
    // Repeated names are dropped here because the draw of rivals relies on a list without
    // duplicates.
    for (const Json& entry : nicknames.at("StringsObject").at("m_nicknames"))
        if (std::string name = entry; std::ranges::find(rows.nicknames, name) == rows.nicknames.end())
            rows.nicknames.push_back(name);
    return rows;
}

}  // namespace LocalBackEnd
