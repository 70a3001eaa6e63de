/*
 * Checks the rules of the local back end by calling them directly: a league whose rivals follow
 * from a seed and the time, a round of offers, and the desk that answers batches. League and
 * OfferRound are built afresh for each question from the rows, a stored entry or stored runs, and
 * a moment. What must last is written into that entry or those runs, so a test travels in time
 * just by passing another number, even a smaller one. The desk keeps its accounts in a database
 * and what is logged in with the caller.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/files/DataFolder.h"
#include "engine/objects/Json.h"
#include "standins/backend/Desk.h"
#include "standins/backend/League.h"
#include "standins/backend/OfferRound.h"
#include "tests/game/network/Messages.h"

namespace {

using namespace LocalBackEnd;

// Moments and durations are in milliseconds, while the rows give seconds.
constexpr int64_t second = 1000, hour = 3600 * second, day = 24 * hour;

// The style of the top league has no settings row, so it must fall back on the first one and last
// an hour. The bot row with weight 0 must not be drawn: its base of 1 lies far below the bounds
// that the points are checked against.
Rows SomeRows() {
    return Rows::Read(Json::parse(R"({
        "competitiveLeagues": [
            { "id": "low", "style": "long", "bucketSize": 30, "promotionCount": 5, "demotionCount": 5 },
            { "id": "middle", "style": "long", "bucketSize": 30, "promotionCount": 5, "demotionCount": 5 },
            { "id": "top", "style": "other", "bucketSize": 30, "promotionCount": 5, "demotionCount": 5 } ],
        "competitiveLeaguesCommonSettings": [
            { "id": "first", "duration": { "secondsValue": 3600 } },
            { "id": "long", "duration": { "secondsValue": 86400 }, "botIsVipChance": 0.5 } ],
        "competitiveLeaguesBots": [
            { "leagueId": "low", "weight": 1, "scoreBase": 100000 },
            { "leagueId": "middle", "weight": 1, "scoreBase": 100000 },
            { "leagueId": "middle", "weight": 0, "scoreBase": 1 } ],
        "offers": [
            { "id": "once", "storeItemId": "a", "duration": 3600 },
            { "id": "endless", "storeItemId": "b" },
            { "id": "again", "storeItemId": "c", "duration": 60, "cooldown": 10, "multipurchase": true } ],
        "storeItems": [ { "id": "a", "analyticsId": "A" }, { "id": "b", "analyticsId": "B" },
                        { "id": "c", "analyticsId": "C" } ] })"),
                      Json::parse(R"({ "StringsObject": { "m_nicknames": ["Ann", "Bo", "Cy", "Ann"] } })"));
}

class LocalBackEndTest : public testing::Test {
protected:
    std::map<std::string, uint32_t> PointsAt(int64_t now) {
        std::map<std::string, uint32_t> points;
        for (auto& rival : League(rows, entry, now).Rivals()) points[rival.name] = rival.points;
        return points;
    }
    /// "id:seconds" of each that runs.
    std::string OffersAt(int64_t now) {
        std::string text;
        // An offer without an end reports 0 milliseconds left, so a 0 here does not mean that it
        // has expired.
        for (auto& offer : OfferRound(rows, runs, now).Ask())
            text += offer.id + ":" + std::to_string(offer.millisecondsLeft / second) + " ";
        return text;
    }

    Rows rows = SomeRows();
    LeagueEntry entry = {"middle", 7};
    OfferRuns runs;
};

TEST_F(LocalBackEndTest, RivalsScoreFromBeforeTheStartUntilBeforeTheEnd) {
    auto before = PointsAt(0);
    // The map is keyed by name, so 29 entries also prove 29 different names, although the rows
    // offer only three. The thirtieth place of the bucket is the player's.
    ASSERT_EQ(before.size(), 29u);
    EXPECT_TRUE(std::ranges::any_of(before, [](auto& rival) { return rival.second > 0; }));
    for (int64_t now = 4 * hour; now < day; now += 4 * hour) {
        auto after = PointsAt(now);
        EXPECT_NE(after, before);
        for (auto& [name, points] : before) EXPECT_GE(after.at(name), points);
        before = after;
    }
    // After 96 percent of the day the scores are final, hence the same as nine days later.
    EXPECT_EQ(PointsAt(day * 96 / 100), PointsAt(9 * day));
    for (auto& [name, points] : PointsAt(day))
        EXPECT_THAT(points, testing::AllOf(testing::Ge(10'000u), testing::Le(190'000u)));
    // The last pass of the loop left the points of hour 20 in `before`, so the comparison differs
    // in nothing but the seed.
    entry.seed = 8;
    EXPECT_NE(PointsAt(20 * hour), before);
}

TEST_F(LocalBackEndTest, TheClaimMovesThePlayerByZoneAndOnlyOnce) {
    struct Case {
        const char* from;
        size_t place;  // from 1
        const char* to;
    };
    // With 30 places, places 1 to 5 rise, 6 to 25 stay and 26 to 30 fall. The lowest league has
    // none below it and the highest none above.
    for (Case one : {Case{"middle", 1, "top"}, Case{"middle", 5, "top"}, Case{"middle", 6, "middle"},
                     Case{"middle", 25, "middle"}, Case{"middle", 26, "low"}, Case{"low", 30, "low"},
                     Case{"top", 1, "top"}}) {
        entry = {one.from, 7};
        // The rivals come sorted, best first. For place 6 the player reports the points of
        // rivals[4], the fifth; for place 1 he reports more than the 190,000 a rival can reach.
        auto rivals = League(rows, entry, day).Rivals();
        // Level with a rival is behind him.
        League(rows, entry, 0).Report(one.place == 1 ? 200'000 : rivals[one.place - 2].points);
        League(rows, entry, 0).Report(0);
        // Too early for each case: the top league, the shortest, ends after an hour. The report of
        // 0 before it must not lower the points, and the 999,999 after the end come too late.
        League(rows, entry, hour - 1).Claim(8);
        League(rows, entry, 2 * day).Report(999'999);
        EXPECT_EQ(League(rows, entry, 2 * day).Place() + 1, one.place);
        EXPECT_EQ(League(rows, entry, 2 * day).millisecondsLeft(), 0);
        League(rows, entry, 2 * day).Claim(8);
        League(rows, entry, 2 * day).Claim(9);
        // The first claim sets the league, its seed 8, the start at two days and no points. The
        // second falls into the new round and must change nothing, or the seed would be 9.
        EXPECT_EQ(entry, (LeagueEntry{one.to, 8, 2 * day, 0})) << one.from << " " << one.place;
    }
    EXPECT_EQ(League(rows, entry, 2 * day).millisecondsLeft(), hour) << "an unknown style lasts as the first";
}

TEST_F(LocalBackEndTest, NoLeagueIsEndlesslyLargeOrOverAtOnce) {
    // No row gives a duration here and there are no nicknames, so size and length must be kept
    // within bounds by the code itself.
    rows =
        Rows::Read(Json::parse(R"({ "competitiveLeagues": [ { "id": "low", "bucketSize": 2000000000 } ] })"),
                   Json::parse(R"({ "StringsObject": { "m_nicknames": [] } })"));
    EXPECT_LE(League(rows, entry, 0).Rivals().size(), 500u);
    EXPECT_GE(League(rows, entry, 0).millisecondsLeft(), hour);
}

TEST_F(LocalBackEndTest, OffersTakeTurnsWithPauses) {
    EXPECT_EQ(OffersAt(0), "once:3600 endless:0 ");
    EXPECT_EQ(OffersAt(hour - 2 * second), "once:2 endless:0 ");
    // With 1,999 milliseconds left the offer is no longer shown; two full seconds are the least.
    EXPECT_EQ(OffersAt(hour - 2 * second + 1), "endless:0 ");
    EXPECT_EQ(OffersAt(hour + day - 1), "endless:0 ");
    EXPECT_EQ(OffersAt(5 * day), "endless:0 again:60 ");
    // `again` runs for 60 seconds and rests for its cooldown of 10. An offer that names no
    // cooldown rests for a day.
    EXPECT_EQ(OffersAt(5 * day + 70 * second), "once:3600 endless:0 ");
    EXPECT_EQ(OffersAt(2 * day), "once:3600 endless:0 ") << "the clock was set back";
}

TEST_F(LocalBackEndTest, ABoughtOfferReturnsOnlyIfItMayBeBoughtAgain) {
    OffersAt(0);
    // Buy takes the analyticsId of the store item, not the id of the offer.
    for (const char* item : {"A", "B", "unknown"}) OfferRound(rows, runs, second).Buy(item, second);
    EXPECT_EQ(OffersAt(day), "");
    EXPECT_EQ(OffersAt(day + second), "again:60 ");
    OfferRound(rows, runs, day + 2 * second).Buy("C", day + 2 * second);
    EXPECT_EQ(OffersAt(day + 11 * second), "");
    // The cooldown of 10 seconds counts from the purchase at second 2, not from the end of the
    // run.
    EXPECT_EQ(OffersAt(day + 12 * second), "again:60 ");
    // The purchase carries its own moment, second 2, which lies before the run that began at
    // second 12. That run must therefore go on, with 59 seconds left.
    OfferRound(rows, runs, day + 13 * second).Buy("C", day + 2 * second);
    EXPECT_EQ(OffersAt(day + 13 * second), "again:59 ") << "the same purchase was told twice";
}

TEST_F(LocalBackEndTest, ABatchActsOnlyForAnAccountThatHasLoggedInOnItsConnection) {
    Desk desk(DataFolder::path() + "/desk.db", rows, 1);
    auto answer = [&](Caller& caller, const std::string& id, const std::string& requests) {
        std::string text;
        auto batch = FromText<ProtocolMeta::ClientMessage>(R"({"uuid": ")" + id + R"(", "requests": [)" +
                                                           requests + "]}");
        for (auto& message : desk.Answer(batch, caller, 0))
            for (auto& response : message.responses()) text += TextOf(response);
        return text;
    };
    auto login = [](const std::string& id, const std::string& token) {
        return R"({"login": {"uuid": ")" + id + R"(", "secretToken": ")" + token + R"("}})";
    };
    const std::string ann = "QUFBQUFBQUFBQUFBQUFBQQ==", bo = "QkJCQkJCQkJCQkJCQkJCQg==";
    const std::string rename = R"({"setName": {"name": "Ann"}})", ack = R"({"ack":{}})";
    const std::string stranger = R"({"error":{"errorCode":1}})", refused = R"({"error":{"errorCode":2}})";

    Caller first, thief;
    // A batch that names an account but neither has nor brings a login gets no answer at all. One
    // that names no account is answered request by request: the analytics are accepted and the
    // renaming is not.
    EXPECT_EQ(answer(first, ann, rename), "");
    EXPECT_EQ(answer(first, "", R"({"analyticsData": {}},)" + rename), ack + stranger);
    // The login counts for the whole batch, even for the renaming that stands before it, so the
    // profile already bears the new name.
    EXPECT_EQ(answer(first, ann, rename + "," + login(ann, "c2VjcmV0")),
              ack + R"({"profile":{"name":"Ann"}})");
    EXPECT_EQ(answer(thief, ann, login(ann, "b3RoZXI=") + "," + rename), refused + stranger);
    // The connection now belongs to the other account, but the batch still names Ann's, so the
    // renaming is refused.
    EXPECT_EQ(answer(thief, ann, login(bo, "b3RoZXI=") + "," + rename), R"({"profile":{}})" + stranger);
    EXPECT_EQ(answer(thief, "", login("QQ==", "b3RoZXI=") + "," + login(bo, "")), refused + refused);
    // "Ann" is also among the nicknames, so a draw could pit the player against his own name;
    // fifty tries make that show.
    for (int i = 0; i < 50; ++i)
        EXPECT_THAT(answer(first, ann, R"({"getLeagueOpponent": {}})"),
                    testing::AllOf(testing::HasSubstr("name"), testing::Not(testing::HasSubstr("\"Ann\""))));
}

}  // namespace
