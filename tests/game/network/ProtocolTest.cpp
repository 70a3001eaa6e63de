/*
 * Pins down how messages become bytes, how a stream of bytes is cut back into messages, and what
 * the outbox may send at which moment. The first two tests need only the protocol types and
 * Framing. The outbox tests queue empty requests by name and read back what was written as short
 * strings: "2A get_offers" is batch 2 for account A with one request. A batch that was taken is
 * not written again unless it is resent, so the order of the calls is what these tests are about.
 */
#include "game/network/connection/Outbox.h"
#include "game/network/protocol/Framing.h"
#include "tests/game/network/Messages.h"

namespace {

using namespace ProtocolMeta;
using Server::Request;
using Texts = std::vector<std::string>;

template <class Record>
std::string Hex(const std::string& json) {
    std::string hex;
    // The byte must be unsigned: as a signed char, 0x82 would shift to a negative index into the
    // digits.
    for (unsigned char byte : FromText<Record>(json).SerializeAsString())
        hex.append({"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]});
    return hex;
}

TEST(ProtocolTest, WritesTheBytesThatServersExpect) {
    using namespace ProtocolCommons;
    // Each key is the field number times 8 plus the wire type, so "10642000" is field 2 = 100 and
    // field 4 = 0. That zero is written because the field was set explicitly. "820100" begins with
    // a key of two bytes: 0x82 0x01 is 130, field 16 with a length, here 0.
    const std::pair<std::string, std::string> cases[] = {
        {Hex<SingleNonEmptyReward>(R"({"count": 100, "currency": "COINS"})"), "10642000"},
        {Hex<SingleNonEmptyReward>(R"({"gachaKeyType": "REGULAR"})"), "3800"},
        {Hex<ProtocolAnalytics::Param>(R"({"key": "offline", "intValue": 1})"), "0a076f66666c696e651801"},
        {Hex<Resource>(R"({"type": "COINS"})"), "0801"},
        {Hex<DeviceProperties>(R"({"platform": "ANDROID_GOOGLE", "deviceId": "abc"})"), "08021203616263"},
        {Hex<ServerMessage>(R"({"responses": [{"ack": {}}], "serverTime": 1, "messageId": 2})"),
         "0a027a00b83e01c03e02"},
        {Hex<Server::Response>(R"({"newMessageId": 7, "registerResult": {}})"), "0807820100"},
        {Hex<Server::Response>(R"({"cheaterStatus": {}})"), "820200"},
        {Hex<ClientMessage>(R"({"requests": [{"heartbeat": {}}], "messageId": 1})"), "1a027200c03e01"},
        {Hex<Request>(R"({"saveMatchResult": {"fightSeriesId": 1, "roomId": 2}})"), "3a0420013002"},
        {Hex<Request>(R"({"claimWeeklyLeagueReward": {}})"), "820100"},
        {Hex<Request>(R"({"simulateBotsProgress": {}})"), "da0100"},
        {Hex<ClientMessage::SyncProgress>(R"({"unlockedRoomIds": [1, 2]})"), "3a020102"}};
    for (auto& [written, expected] : cases) EXPECT_EQ(written, expected);
}

TEST(ProtocolTest, FindsMessagesHoweverTheyAreCutAndRefusesSenselessOnes) {
    ClientMessage large, taken;
    large.set_uuid(std::string(300, 'x'));
    std::string bytes = Framing::Framed(large) + Framing::Framed(ClientMessage()) + Framing::Framed(large);
    // Single bytes split even the length prefix, 7 cuts inside the texts, and 1000 hands over all
    // three messages at once.
    for (size_t piece : {1, 7, 1000}) {
        Framing framing;
        std::vector<size_t> sizes;
        // Add runs once per piece, then Take runs until no whole message is left, since one piece
        // can complete several.
        for (size_t at = 0; at < bytes.size(); at += piece)
            for (framing.Add(bytes.substr(at, piece)); framing.Take(taken);)
                sizes.push_back(taken.uuid().size());
        EXPECT_EQ(sizes, (std::vector<size_t>{300, 0, 300}));
    }
    // In turn: a length of 1 + 8 * 2^21 = 16777217, refused before any body arrives; a length
    // whose fifth byte still announces another; a body of 2 bytes whose field claims 5 more.
    for (const char* senseless : {"\x81\x80\x80\x08", "\x80\x80\x80\x80\x80", "\x02\x0a\x05"}) {
        Framing framing;
        framing.Add(senseless);
        EXPECT_THROW(framing.Take(taken), std::runtime_error);
    }
}

class OutboxTest : public testing::Test {
protected:
    // The name becomes the only key of a JSON object, so it must be a field of Request.
    void Add(const Texts& names) {
        for (auto& name : names)
            outbox.Add({std::make_shared<Request>(FromText<Request>("{\"" + name + "\": {}}"))});
    }
    /// Each batch as its number, its id and its requests.
    Texts Written() {
        Framing framing;
        framing.Add(outbox.TakeBytes());
        Texts batches;
        for (ClientMessage batch; framing.Take(batch);) {
            batches.push_back(std::to_string(batch.message_id()) + batch.uuid());
            for (auto& request : batch.requests())
                batches.back() +=
                    " " + Request::descriptor()->FindFieldByNumber(request.request_case())->name();
        }
        return batches;
    }

    // GoogleTest builds the fixture anew for each test, so the batch numbers start at 1 again.
    Outbox outbox;
};

TEST_F(OutboxTest, ARegistrationPassesWhatWaitsForTheAccount) {
    Add({"set_name", "heartbeat"});
    EXPECT_EQ(Written(), Texts());
    // The registration overtakes the two requests that need an account. The one behind it joins
    // them, and their order holds once the account is known.
    Add({"register", "get_offers"});
    EXPECT_EQ(Written(), Texts({"1 register"}));
    EXPECT_EQ(Written(), Texts());
    outbox.SetUserId("A");
    EXPECT_EQ(Written(), Texts({"2A set_name heartbeat get_offers"}));
}

TEST_F(OutboxTest, AnalyticsOpenABatchThatEndsWithTheRegistration) {
    // Analytics may leave without an account and take set_name along, but nothing behind the
    // registration goes with them.
    Add({"analytics_data", "set_name", "register", "heartbeat"});
    EXPECT_EQ(Written(), Texts({"1 analytics_data set_name register"}));
    EXPECT_EQ(Written(), Texts());
}

TEST_F(OutboxTest, NoSecondRegistrationCanReplaceTheAccount) {
    Add({"register", "register"});
    EXPECT_EQ(Written(), Texts({"1 register"}));
    Add({"register"});
    EXPECT_EQ(Written(), Texts());
    // On a new connection the old answer can no longer be counted on, so another registration is
    // let through under the next number.
    outbox.BeginConnection();
    Add({"register"});
    EXPECT_EQ(Written(), Texts({"2 register"}));
    outbox.SetUserId("A");
    outbox.ResendUnanswered();
    EXPECT_EQ(Written(), Texts());
}

TEST_F(OutboxTest, ARegistrationWithoutAnAnswerTakesNothingWithIt) {
    Add({"analytics_data", "set_name", "register"});
    EXPECT_EQ(Written(), Texts({"1 analytics_data set_name register"}));
    // Each new connection puts the unanswered requests back in front of the new registration.
    for (const char* again : {"2", "3"}) {
        outbox.BeginConnection();
        Add({"register"});
        EXPECT_EQ(Written(), Texts({again + std::string(" analytics_data set_name register")}));
    }
    outbox.SetUserId("A");
    outbox.ResendUnanswered();
    EXPECT_EQ(Written(), Texts({"4A analytics_data set_name"}));
}

TEST_F(OutboxTest, UnansweredBatchesKeepTheirNumberAndAccount) {
    outbox.SetUserId("A");
    // Written after each Add closes the batch, which gives 1A heartbeat, 2A get_offers and 3A
    // login.
    for (const char* name : {"heartbeat", "get_offers", "login"}) Add({name}), Written();
    outbox.TakeCallbacks(1);
    Add({"set_name"});
    outbox.Reset("B", "");
    // The count does not go back to 1: three batches are out, so the next is 4. The request that
    // was still waiting at the reset is gone.
    outbox.SetMessageId(1);
    Add({"get_profile"});
    EXPECT_EQ(Written(), Texts({"4B get_profile"}));
    // Batch 3 held only the login and vanishes, batch 1 was answered, and batch 2 goes out again
    // under the account it was written for.
    outbox.ForgetLogins();
    outbox.ResendUnanswered();
    EXPECT_EQ(Written(), Texts({"2A get_offers", "4B get_profile"}));
}

}  // namespace
