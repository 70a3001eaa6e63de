/*
 * Works out a player's league table from a stored entry and a moment in time; no rival is ever
 * stored. The constructor picks the league's row and corrects the entry. Rivals seeds a generator
 * from the entry and draws the table anew at each call, and the place comes from comparing the
 * entry's points with it. Points rise only while the league runs, and the entry moves on only
 * after its end.
 */
#include "standins/backend/League.h"

#include <algorithm>
#include <tuple>

#include "engine/base/Random.h"

namespace LocalBackEnd {

namespace {

/// All different: a list that is too short goes round again with numbers.
std::vector<std::string> DrawNames(std::vector<std::string> list, size_t count, Random& random) {
    // With an empty list, size() - 1 would wrap around and the modulo below would divide by zero.
    if (list.empty()) list = {"Rival"};
    for (size_t i = list.size() - 1; i > 0; --i)
        std::swap(list[i], list[random.Range(0, static_cast<int>(i) + 1)]);
    std::vector<std::string> names;
    for (size_t i = 0; i < count; ++i) {
        // With 3 names, the index 3 is in round 1 and takes the first name again with " 2" added.
        size_t round = i / list.size();
        names.push_back(list[i % list.size()] + (round ? " " + std::to_string(round + 1) : ""));
    }
    return names;
}

// A weighted pick: with weights 1 and 3 and 2.5 drawn, the first bot leaves 1.5 and the second
// goes below 0, so it is taken. Without bots the result is 0.
double DrawFinalPoints(const std::vector<Rows::Bot>& bots, Random& random) {
    double weights = 0;
    for (const Rows::Bot& bot : bots) weights += bot.weight;
    double drawn = random.Value() * weights;
    double factor = random.Range(0.1f, 1.9f);
    for (const Rows::Bot& bot : bots)
        if ((drawn -= bot.weight) <= 0) return bot.scoreBase * factor;
    return 0;
}

/// Steps begin before the start, so that a new table is not all zeros, and stop before the end, so that the
/// last place that the player heard of is the final one.
double DrawEarnedShare(double passedShare, Random& random) {
    // All the draws are made whatever the share, so the generator stands at the same point for the
    // next rival at any time. That is why a rival's points can't fall as time passes. At a share
    // of 0 about 2 of the 20 steps are taken, from 0.95 on all of them.
    constexpr int steps = 20;
    int taken = 0;
    for (int i = 0; i < steps; ++i) taken += random.Range(-0.1f, 0.95f) <= passedShare;
    return static_cast<double>(taken) / steps;
}

}  // namespace

League::League(const Rows& rows, LeagueEntry& entry, int64_t now) : m_rows(rows), m_entry(entry), m_now(now) {
    auto found = std::ranges::find(rows.leagues, entry.leagueId, &Rows::League::id);
    // An unknown id falls back to the first league, and the entry is changed to match.
    m_row = found == rows.leagues.end() ? &rows.leagues.front() : &*found;
    entry.leagueId = m_row->id;
    // The lower bound keeps now - start small enough for the subtraction in millisecondsLeft.
    entry.start = std::clamp(entry.start, now - (int64_t{1} << 62), now);
}

int64_t League::millisecondsLeft() const {
    return std::max<int64_t>(0, m_row->duration - (m_now - m_entry.start));
}

std::vector<League::Standing> League::Rivals() const {
    Random random(m_entry.seed);
    double passed = 1 - static_cast<double>(millisecondsLeft()) / static_cast<double>(m_row->duration);
    std::vector<Standing> rivals;
    // The order of the draws is part of the result: another order, or one draw more, changes the
    // table of each league that is under way.
    for (std::string& name : DrawNames(m_rows.nicknames, m_row->bucketSize - 1, random)) {
        bool isVip = random.Range(0, 1'000'000) < m_row->botIsVipChance * 1'000'000;
        double finalPoints = DrawFinalPoints(m_row->bots, random);
        auto points = static_cast<uint32_t>(finalPoints * DrawEarnedShare(passed, random));
        rivals.push_back({std::move(name), points, isVip});
    }
    std::ranges::sort(rivals, std::greater(), [](auto& rival) { return std::tie(rival.points, rival.name); });
    return rivals;
}

size_t League::PlaceAmong(const std::vector<Standing>& rivals) const {
    return std::ranges::count_if(rivals, [this](auto& rival) { return rival.points >= m_entry.points; });
}

void League::Report(uint32_t totalPoints) {
    // A game that was offline reports less than it has.
    if (millisecondsLeft() > 0) m_entry.points = std::max(m_entry.points, totalPoints);
}

void League::Claim(uint32_t seed) {
    if (millisecondsLeft() > 0) return;
    // The place must be known before the entry is replaced, as it depends on the old seed and
    // points. With a bucket of 10, 3 promotions and 2 demotions, places 0 to 2 go up and 8 and 9
    // go down; the end leagues hold the player.
    int place = static_cast<int>(Place());
    if (place < m_row->promotionCount) {
        if (m_row != &m_rows.leagues.back()) ++m_row;
    } else if (place >= m_row->bucketSize - m_row->demotionCount) {
        if (m_row != &m_rows.leagues.front()) --m_row;
    }
    m_entry = {m_row->id, seed, m_now, 0};
}

}  // namespace LocalBackEnd
