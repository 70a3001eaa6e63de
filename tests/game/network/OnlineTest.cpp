/*
 * Runs the game against a local back end over real connections and checks both ends: the records
 * and log lines that the game produces, and the requests that the back end has noted. A test
 * typically sets faults on the back end or damages kept data, lets frames pass, and then looks at
 * what was sent, heard or logged. A restart begins a new list of requests, whereas the fixture's
 * log lines go on from its start. Tests that provoke errors also hold a HeardLog for the lines
 * they expect.
 */
#include <gmock/gmock.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <mutex>

#include "engine/base/Base64.h"
#include "engine/files/DataFolder.h"
#include "engine/network/TlsConnection.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/core/tracking/AnalyticsEvent.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/network/ServerTime.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/network/protocol/Framing.h"
#include "game/network/requests/ClientMessages.h"
#include "game/network/requests/ServerAuthorization.h"
#include "game/player/Player.h"
#include "standins/backend/Host.h"
#include "tests/HeardLog.h"
#include "tests/game/ScreenTest.h"
#include "tests/game/network/Messages.h"

namespace {

using LocalBackEnd::Faults;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

/// All records of one kind, for as long as it lives.
template <class Record>
struct Heard {
    // The listener is registered under this object's address, so it must stay where it was made
    // until the destructor removes it.
    Heard() { EventManager::AddListener(this, &Heard::Hear); }
    ~Heard() { EventManager::RemoveListener(this, &Heard::Hear); }
    void Hear(const Record& record) {
        // Kept before the throw, so that a failing listener still shows what it has heard.
        all.push_back(record);
        if (fails) throw std::runtime_error("a listener's mishap");
    }
    std::vector<Record> all;
    bool fails = false;
};

class OnlineTest : public ScreenTest {
protected:
    OnlineTest() { Start({.isOnline = true}); }
    ~OnlineTest() override {
        // Both settings are static and would carry over into the next test.
        ApplicationSettings::configuration = Configuration::Production;
        ApplicationSettings::server = ServerEnvironment::Production;
    }

    /// The lines so far that begin like this.
    std::vector<std::string> Lines(std::string_view start) {
        std::lock_guard lock(m_mutex);
        std::vector<std::string> found;
        for (auto& line : m_lines)
            if (line.starts_with(start)) found.push_back(line);
        return found;
    }
    static Server::OnLeagueLeaderboard Leaderboard() {
        // The listener lives for this one question, so boards from earlier replies are not mixed
        // in. If no reply has come, at(0) ends the test with an exception instead of reading past
        // the end.
        Heard<Server::OnLeagueLeaderboard> boards;
        ClientMessages::GetCompetitiveLeagueLeaderboard();
        Frame::RunDriven(2);
        return boards.all.at(0);
    }
    static std::vector<Server::Offer> Offers() {
        Heard<Server::OnOffers> offers;
        ClientMessages::GetOffers();
        Frame::RunDriven(2);
        return offers.all.at(0).offers;
    }
    /// In long frames, which the timers count like short ones.
    static void Wait(double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.1) Frame::Run(0.1);
    }

private:
    // Guards m_lines, as the log may be written from another thread while a test reads. Lines()
    // therefore returns copies.
    std::mutex m_mutex;
    std::vector<std::string> m_lines;
    // Declared after the mutex and the lines, so both exist before the first line arrives and are
    // still there until the listener is gone. Being a member, it also hears what Start() logs in
    // the constructor's body.
    Log::Listener m_listener{[this](const Log::Line& line) {
        std::lock_guard lock(m_mutex);
        m_lines.emplace_back(line.text);
        return false;
    }};
};

// The account

TEST_F(OnlineTest, RegistersOnceAndKeepsTheTokenToItself) {
    // A copy, to compare with what the restart loads.
    const PlayerPassport first = Player::passport();
    EXPECT_EQ(backEnd().requests("register").size(), 1u);
    EXPECT_FALSE(backEnd().requests("login").at(0).request->login().is_reconnect());
    ClientMessages::SetName("Bolt");
    Pass(0.1f);

    Heard<Server::OnProfile> profiles;
    // Nothing is expected to answer at this proxy, so the login after the restart shows that the
    // way to the back end does not lead through it.
    setenv("https_proxy", "http://127.0.0.1:1", 1);
    Restart();
    unsetenv("https_proxy");
    EXPECT_THAT(backEnd().requests("register"), testing::IsEmpty());
    EXPECT_EQ(Player::passport().uuid, first.uuid);
    EXPECT_EQ(profiles.all.at(0).profile.name, "Bolt");

    // The empty beginning matches every line. The log and the files of the data folder are
    // searched for the token in both forms, as Base64 text and as the bytes it stands for.
    std::vector<std::string> written = Lines("");
    for (auto& file : std::filesystem::directory_iterator(DataFolder::path()))
        if (std::ifstream in(file.path()); file.is_regular_file())
            written.emplace_back(std::istreambuf_iterator<char>(in), std::istreambuf_iterator<char>());
    for (auto& text : written)
        for (auto& token : {first.secretToken, *Base64::Decode(first.secretToken)})
            EXPECT_EQ(text.find(token), std::string::npos);
}

TEST_F(OnlineTest, EndsLoggedInAfterEveryLoss) {
    struct Loss {
        std::function<void(const std::string& folder)> damage;
        bool keepsId;
        const char* line;
    };
    // Each loss has its damage, whether the player's id survives it, and the log line it must
    // leave. Without a usable database the game still has its passport and comes back under the
    // same id. The key lies beside the folder, not in it, and without it a new account is needed.
    const Loss losses[] = {
        {[](auto& folder) { std::filesystem::remove(folder + "/backend.db"); }, true, nullptr},
        {[](auto& folder) { std::ofstream(folder + "/backend.db") << std::string(999, 'x'); }, true,
         "backend.db is damaged"},
        {[](auto& folder) { std::filesystem::remove(folder + ".key"); }, false, "registers anew"}};
    Player::passport().name = "Bolt";
    CurrencyManager::SetCurrency(Currency::Gold, 1234);
    for (const Loss& loss : losses) {
        // Saved and copied anew for each loss, since the one before may have changed the id.
        Player::Save(true);
        std::string id = Player::passport().uuid;
        Files files = KeptFiles();
        loss.damage(files.folder);
        HeardLog log;
        RestartFrom(files);
        EXPECT_EQ(Player::passport().uuid == id, loss.keepsId);
        // The name must be sent again after each loss, for the back end's database may no longer
        // hold it.
        EXPECT_EQ(backEnd().requests("set_name").at(0).request->set_name().name(), "Bolt");
        if (loss.line) EXPECT_THAT(log.lines, Contains(HasSubstr(loss.line)));
    }
    // An id that is too short counts as none: the registration goes out without one, and the
    // request to the balancer leaves it out as well.
    Player::passport().uuid = "AAEC";
    Player::Save(true);
    Restart();
    EXPECT_EQ(backEnd().requests("register").at(0).uuid, "");
    EXPECT_EQ(Lines("balancer ").back().find("uuid"), std::string::npos);

    uint64_t duration = Leaderboard().timeUntilEnd;
    // Sets the clock back by a million seconds, more than eleven days. The time left must stay
    // within two seconds of what it was and not grow by those days.
    Restart(-1e6);
    EXPECT_NEAR(Leaderboard().timeUntilEnd, duration, 2000);
    EXPECT_EQ(CurrencyManager::GetCurrency(Currency::Gold), 1234);
}

TEST_F(OnlineTest, WithoutAnAccountNobodyWaitsForAnAnswer) {
    HeardLog log;
    backEnd().faults({.refusedRequest = "register"});
    Player::passport().uuid = "";
    ServerAccessor::Instance()->Reconnect();
    Pass(0.2f);
    ASSERT_TRUE(ServerAccessor::connected());
    // The connection stands but the registration was refused, so no login can follow. The check
    // must be answered with false at once rather than wait for one.
    Task<bool> check = ServerAccessor::CheckConnection();
    ASSERT_TRUE(check.isDone());
    EXPECT_FALSE(check.Result());
}

TEST_F(OnlineTest, AProfileResetBringsOneNewAccountOnANewConnection) {
    Heard<ApplicationEvents::DisconnectedFromServer> ends;
    Heard<Server::OnRegister> accounts;
    ApplicationSettings::configuration = Configuration::Development;
    Player::ResetProfile();
    Pass(1);
    EXPECT_EQ(ends.all.size(), 1u);
    ASSERT_EQ(accounts.all.size(), 1u);
    auto login = backEnd().requests("login").back();
    // The back end notes the id as bytes and the game keeps it as Base64 text, so one side is
    // encoded for the comparison.
    EXPECT_EQ(Base64::Encode(login.uuid), accounts.all[0].uuid);
    EXPECT_TRUE(login.request->login().is_reconnect());
}

TEST_F(OnlineTest, AnotherEnvironmentsAccountNeverReachesTheOldServer) {
    HeardLog log;
    ApplicationSettings::server = ServerEnvironment::Localhost;
    // Port 1 stands for a balancer that cannot be reached. If the game then turned back to the old
    // server, a second login would be counted there.
    ApplicationSettings::balancerInfo.port = 1;
    EventManager::Raise(RestartSession());
    ASSERT_TRUE(Until([&] { return !Lines("wait for 5 seconds").empty(); }));
    EXPECT_FALSE(ServerAccessor::connected());
    EXPECT_EQ(backEnd().requests("login").size(), 1u);
}

TEST_F(OnlineTest, ADatabaseThatIsDeletedMeanwhileBeginsAnew) {
    HeardLog log;
    const std::string file = DataFolder::path() + "/backend.db";
    std::filesystem::remove(file);
    ClientMessages::SaveMatchResult(true, "Scout_IV", 1, 40, 1);
    // Long enough for the connection to be restored and the batch to be written again, which in
    // the test of the cut line takes between 14.5 and 16.5 seconds.
    Wait(17);
    EXPECT_TRUE(std::filesystem::exists(file));
    EXPECT_EQ(Leaderboard().myLeaguePoints, 40u);
}

// Leagues and offers

TEST_F(OnlineTest, TheLeagueAndTheOfferOutlastARestart) {
    auto first = Leaderboard();
    ASSERT_EQ(first.positions.size(), 30u);
    EXPECT_EQ(first.type, Leaderboards::LeaderboardType::Competitive);
    Heard<Server::OnMyLeaderboardPosition> positions;
    ClientMessages::SaveMatchResult(true, "Scout_IV", 1, 500, 1);
    Frame::RunDriven(2);
    EXPECT_EQ(positions.all.at(0).position, 1u);
    Server::Offer offer = Offers().at(0);

    Restart(5 * 3600);
    auto later = Leaderboard();
    EXPECT_EQ(later.myLeaguePoints, 500u);
    // The time left is in milliseconds, and five hours of it must have passed although the game
    // was not running.
    EXPECT_NEAR(first.timeUntilEnd - later.timeUntilEnd, 5 * 3'600'000, 5000);
    int gained = 0;
    for (auto& row : later.positions) {
        // Rivals are found again by name, so the restart must bring back the same ones; more than
        // ten of the rows must have gained points in the meantime.
        auto before = std::ranges::find(first.positions, row.name, &Server::Profile::name);
        ASSERT_NE(before, first.positions.end());
        gained += row.score > before->score;
    }
    EXPECT_GT(gained, 10);
    // The expiry is a fixed moment and not a remaining time, so the restart must not move it.
    EXPECT_NEAR(Offers().at(0).expireTimestampMilliseconds, offer.expireTimestampMilliseconds, 50);
}

TEST_F(OnlineTest, OnlyAPaidOfferMakesWayForTheNext) {
    ASSERT_EQ(Offers().at(0).id, "starter_pack");
    ClientMessages::TryPurchase("starter_pack", "starter_pack");
    EXPECT_EQ(Offers().size(), 1u);
    // The back end learns of a payment from this event. An attempt to buy, as above, leaves the
    // offer standing.
    ClientMessages::SendAnalyticsEvent(
        {.name = "SHOP_PURCHASE_ADDED", .givenParameters = {{"purchase_id", "starter_pack"}}}, {}, false);
    EXPECT_EQ(Offers().size(), 0u);
    // After a purchase there is a pause without offers, which is over once a day has passed.
    Skip(24 * 3600);
    EXPECT_EQ(Offers().at(0).id, "arena_pack");
}

// A bad line

TEST_F(OnlineTest, ACutConnectionIsRestoredAndItsBatchWrittenAgain) {
    for (Faults faults : {Faults{.cut = Faults::Cut::BeforeReply}, Faults{.cut = Faults::Cut::InMidMessage},
                          Faults{.isSilent = true}}) {
        HeardLog log;
        // Earlier rounds of the loop have left their lines in the log, so only the increase
        // counts.
        size_t restores = Lines("Restore Connection attempt 0").size();
        int answers = 0;
        backEnd().faults(faults);
        ClientMessages::SaveMatchResult(true, "Scout_IV", 1, 40, 1, [&](auto*) { ++answers; });
        Task<bool> check = ServerAccessor::CheckConnection();
        Wait(14.5);
        backEnd().faults({});
        // At time scale 0 these two seconds must not count towards the limit. Otherwise 14.5 and 2
        // would make 16.5 and the restoring would have begun; it may do so only in the two seconds
        // after the clock runs again.
        Clock::timeScale(0);
        Wait(2);
        Clock::timeScale(1);
        EXPECT_EQ(Lines("Restore").size(), restores);
        EXPECT_EQ(answers, 0);
        Wait(2);
        EXPECT_EQ(Lines("Restore Connection attempt 0").size(), restores + 1);
        EXPECT_FALSE(check.Result());
        EXPECT_EQ(answers, 1);
        auto sent = backEnd().requests("save_match_result");
        // The same message id on the last two requests shows one batch written twice and not two
        // batches. Its callback has still run only once.
        EXPECT_EQ(sent.back().messageId, sent.at(sent.size() - 2).messageId);
        EXPECT_EQ(Leaderboard().myLeaguePoints, 40u);
    }
}

TEST_F(OnlineTest, ARefusedLoginIsTriedAgainForAsLongAsABatchWaits) {
    HeardLog log;
    int answers = 0;
    backEnd().faults({.isSilent = true});
    ClientMessages::SaveMatchResult(true, "Scout_IV", 1, 40, 1, [&](auto*) { ++answers; });
    Wait(1);
    backEnd().faults({.refusedRequest = "login"});
    Wait(32);
    // One login from the start and two refused ones within these 33 seconds. The batch stays
    // queued meanwhile, so its callback must not have run.
    EXPECT_EQ(backEnd().requests("login").size(), 3u);
    EXPECT_EQ(answers, 0);

    backEnd().faults({});
    Wait(16);
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(Leaderboard().myLeaguePoints, 40u);
    // Once the batch is answered nothing waits any more, so another 16 seconds must not bring a
    // fifth login.
    Wait(16);
    EXPECT_EQ(backEnd().requests("login").size(), 4u);
}

TEST_F(OnlineTest, ABackEndThatIsDownIsAskedEverMoreRarely) {
    HeardLog log;
    backEnd().faults({.isDown = true});
    // The first 90 seconds cover the loss and the five attempts to restore the connection, the
    // next 315 the waits that double from 5 to 160. The last 10 reach into the following wait,
    // which must be announced as 160 again and not as 320.
    Wait(6 * 15 + 5 + 10 + 20 + 40 + 80 + 160 + 10);
    EXPECT_EQ(Lines("Restore Connection").size(), 5u);
    EXPECT_EQ(Lines("Requesting balancer instead").size(), 1u);
    std::vector<int> waits;
    // Skips the nine characters of "wait for " so that stoi begins at the number.
    for (auto& line : Lines("wait for ")) waits.push_back(std::stoi(line.substr(9)));
    EXPECT_THAT(waits, ElementsAre(5, 10, 20, 40, 80, 160, 160));
    backEnd().faults({});
    Wait(160);
    EXPECT_TRUE(ServerAuthorization::IsLoggedIn());
}

TEST_F(OnlineTest, SplitAndJoinedRepliesArriveAndSenselessOnesEndTheConnection) {
    // A reply may arrive byte by byte, or several may arrive in one piece, so the reader must not
    // take what a single read returns for one message.
    for (Faults faults : {Faults{.writesSingleBytes = true}, Faults{.joinsMessages = true}}) {
        backEnd().faults(faults);
        EXPECT_EQ(Leaderboard().positions.size(), 30u);
    }
    // Each mishap has a cause and the line it must leave in the log. The first two are bytes
    // pushed by the back end, the third is a name of 17 MB sent by the game, and the fourth a
    // newly made certificate for the same address, which the game has no reason to accept.
    const std::pair<std::function<void()>, const char*> mishaps[] = {
        {[this] { backEnd().PushBytes("\xff\xff\xff\x7f"); }, "more than 16 MB"},
        {[this] { backEnd().PushBytes("\x02\x0a\x05"); }, "is no ProtocolMeta.ServerMessage"},
        {[] { ClientMessages::SetName(std::string(17 << 20, 'x')); }, "the back end hangs up"},
        {[this] {
             backEnd().faults({.certificate = std::make_shared<Certificate>("127.0.0.1")});
             ServerAccessor::Instance()->Reconnect();
         },
         "the certificate of 127.0.0.1 is refused"}};
    for (auto& [cause, line] : mishaps) {
        HeardLog log;
        cause();
        Pass(0.2f);
        EXPECT_FALSE(ServerAccessor::connected());
        EXPECT_THAT(log.lines, Contains(HasSubstr(line)));
        // The faults must be gone before the restart, or the foreign certificate would keep the
        // next round from connecting.
        backEnd().faults({});
        Restart();
    }
}

TEST_F(OnlineTest, WhoeverWasLongOfflineIsHeardAndAFloodIsRefusedWhole) {
    int answered = 0;
    for (int i = 0; i < 6000; ++i) ClientMessages::Heartbeat([&](const Server::Response*) { ++answered; });
    EXPECT_TRUE(Until([&] { return answered == 6000; }));
    EXPECT_THAT(Lines("the back end hangs up"), ElementsAre());

    // The game's own 6,000 heartbeats are all answered, whereas 6,000 registrations in a single
    // message must be refused before the first is carried out. Only the fixture's one registration
    // is then noted.
    ProtocolMeta::ClientMessage flood;
    for (int i = 0; i < 6000; ++i) flood.add_requests()->mutable_register_();
    TlsConnection stranger;
    stranger.Connect("127.0.0.1", backEnd().gameServer().port());
    stranger.Write(Framing::Framed(flood));
    // The loop has no other way out than the exception that Read throws when the connection ends.
    EXPECT_THROW(while (true) stranger.Read(), std::runtime_error);
    EXPECT_EQ(backEnd().requests("register").size(), 1u);
}

/// Connections of another program on this machine, which say nothing.
class Strangers {
public:
    Strangers(int port, int count) {
        sockaddr_in address = {.sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port))};
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        for (int i = 0; i < count; ++i) {
            // Non-blocking, so that neither connect nor the recv in held() makes the test wait.
            m_sockets.push_back(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0));
            connect(m_sockets.back(), reinterpret_cast<sockaddr*>(&address), sizeof(address));
        }
    }
    ~Strangers() {
        for (int one : m_sockets) close(one);
    }
    /// How many the back end still holds.
    long held() const {
        char byte = 0;
        // With nothing to read, recv returns -1 on an open non-blocking socket, and 0 once the
        // other side has closed it. Negative results therefore count the connections that still
        // stand.
        return std::ranges::count_if(m_sockets, [&](int one) { return recv(one, &byte, 1, 0) < 0; });
    }

private:
    std::vector<int> m_sockets;
};

TEST_F(OnlineTest, IdleConnectionsOfOthersNeitherPileUpNorKeepTheGameOut) {
    Strangers atGate(backEnd().port(), 100), atServer(backEnd().gameServer().port(), 100);
    // Waits in real time, at most 30 times 100 milliseconds, and runs no frames meanwhile.
    for (int i = 0; i < 30 && std::max(atGate.held(), atServer.held()) > 10; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    EXPECT_LE(atGate.held(), 10);
    EXPECT_LE(atServer.held(), 10);
    Pass(0.1f);
    EXPECT_TRUE(ServerAuthorization::IsLoggedIn());
    // The login above shows that the game's old connection has survived. This request and the
    // reconnecting show that new ones are let in as well.
    Task<ServerInfo> server = Balancer::RequestServerInfo(ServerEnvironment::Production);
    ASSERT_TRUE(Until([&] { return server.isDone(); }));
    EXPECT_FALSE(server.Result().host.empty());
    ServerAccessor::Instance()->Reconnect();
    EXPECT_TRUE(Until(ServerAuthorization::IsLoggedIn));
}

TEST_F(OnlineTest, OnlyAWholeBalancerReplyNamesAServer) {
    // In the address the bytes of the first three groups appear in reverse, so the id's bytes 0,
    // 1, 2, 3 become 03020100, while the last eight keep their order.
    Player::passport().uuid = "AAECAwQFBgcICQoLDA0ODw==";
    EXPECT_THAT(Balancer::GetBalancerRequestURL(ServerEnvironment::Production),
                testing::EndsWith("/?version=1&uuid=03020100-0504-0706-0809-0a0b0c0d0e0f"));
    // Status, body, expected port and expected log line, with port 0 where no server is named.
    // Unknown fields do no harm, but a status of 500 spoils even a good body, and "ok" in small
    // letters does not pass for "OK".
    const std::tuple<int, const char*, int, const char*> replies[] = {
        {200, R"({"status": "OK", "instance": {"host": "h", "port": 7000}, "more": 1})", 7000, nullptr},
        {200, "", 0, nullptr},
        {500, R"({"status": "OK", "instance": {"host": "h", "port": 7000}})", 0, "Error receiving"},
        {200, R"({"status": "ok", "instance": {"host": "h", "port": 7000}})", 0, "bad balancer response"},
        {200, R"({"status": "OK", "instance": {"host": "", "port": 7000}})", 0, "bad balancer response"},
        {200, R"({"status": "OK", "instance": {"host": "h", "port": "x"}})", 0, "bad balancer response"},
        {200, R"({"status": "OK"})", 0, "bad balancer response"},
        {200, "<html>", 0, "bad balancer response"}};
    for (auto [status, body, port, line] : replies) {
        HeardLog log;
        backEnd().faults({.balancerStatus = status, .balancerBody = body});
        Task<ServerInfo> server = Balancer::RequestServerInfo(ServerEnvironment::Production);
        ASSERT_TRUE(Until([&] { return server.isDone(); }));
        EXPECT_EQ(server.Result().port, port) << body;
        // A bad reply is reported exactly once, a good one not at all.
        ASSERT_EQ(log.lines.size(), line ? 1u : 0u) << body;
        if (line) EXPECT_THAT(log.lines[0], HasSubstr(line));
    }
}

// Replies

TEST_F(OnlineTest, EveryCallbackRunsWhateverFailsBeforeIt) {
    HeardLog log;
    Heard<Server::OnLeagueOpponent> opponents;
    opponents.fails = true;
    // The three requests meet different fates: the first reply raises a record whose listener
    // throws, the second is an error, and the third is dropped, so its callback gets a null
    // response. Each callback throws as well, and still all three must run in order.
    backEnd().faults({.dropsLastResponse = true, .refusedRequest = "try_purchase"});
    std::vector<std::string> answers;
    auto note = [&](const Server::Response* response) {
        // Skips the opening brace and quote and takes five letters of the response's name.
        answers.push_back(response ? TextOf(*response).substr(2, 5) : "none");
        throw std::runtime_error("a callback's mishap");
    };
    ClientMessages::GetLeagueOpponent(note);
    ClientMessages::TryPurchase("a", "b", note);
    ClientMessages::Heartbeat(note);
    Frame::RunDriven(2);
    EXPECT_THAT(answers, ElementsAre("leagu", "error", "none"));
    for (const char* line : {"a listener's mishap", "a callback's mishap", "more callbacks than responses",
                             R"(Error code: 3: {"errorCode":3})"})
        EXPECT_THAT(log.lines, Contains(HasSubstr(line)));
}

TEST_F(OnlineTest, NewsBecomeRecords) {
    HeardLog log;
    Heard<Server::OnParcels> parcels;
    Heard<Server::OnMyLeaderboardPosition> positions;
    Heard<Server::OnOffers> offers;
    backEnd().Push(R"({"serverTime": 1500, "responses": [
        {"parcels": {"parcel": [{"id": "AQI=", "reason": "OFFER", "offerId": "starter_pack"}, {"reason": 5}]}},
        {"myLeaguePosition": {"leagueId": "bronze_1"}},
        {"newMessageId": 500,
         "myLeaguePosition": {"leagueId": "bronze_2", "myPosition": {"position": 4}, "timeUntilEnd": 9000000}},
        {"offers": {"offers": [{"id": "starter_pack", "expiresIn": 90000}, {"id": "arena_pack"}]}}]})");
    Frame::RunDriven(2);
    EXPECT_EQ(ServerTime::GetTimestamp(), 1500);
    EXPECT_EQ(parcels.all.at(0).parcels.at(0).parcelId, "AQI=");
    EXPECT_EQ(parcels.all[0].parcels[0].type, Server::Parcel::Type::Offer);
    EXPECT_EQ(parcels.all[0].parcels.at(1).type, Server::Parcel::Type::Unknown);
    EXPECT_THAT(log.lines, Contains("a position reply names no position"));
    // The first position names only its league and is merely logged; the second is complete and
    // becomes the one record.
    ASSERT_EQ(positions.all.size(), 1u);
    EXPECT_FALSE(positions.all[0].serverInitiated);
    // The server time of the same message plus the remaining time: 1,500 + 90,000. Without a
    // remaining time the expiry is 0.
    EXPECT_EQ(offers.all.at(0).offers.at(0).expireTimestampMilliseconds, 91'500);
    EXPECT_EQ(offers.all[0].offers.at(1).expireTimestampMilliseconds, 0);

    ClientMessages::Heartbeat();
    Frame::RunDriven(2);
    // The pushed newMessageId of 500 moves the game's own count, so the heartbeat gets 501, or 502
    // if another batch went out first.
    EXPECT_THAT(backEnd().requests("heartbeat").back().messageId, testing::AnyOf(501, 502));
    Frame::RunDriven(4);  // with the time back, the league is over and asked for
    Skip(3600);
    EXPECT_NEAR(ServerTime::GetTimestamp(), Clock::UtcMilliseconds(), 50);
}

TEST_F(OnlineTest, AWaitEndsWithItsReplyOrAnInterruption) {
    Task<> answered = ClientMessages::RequestAsync(ClientMessages::GetWeeklyLeaderboard);
    EXPECT_FALSE(answered.isDone());
    Frame::RunDriven(2);
    EXPECT_TRUE(answered.isDone());
    Task<> interrupted = ClientMessages::RequestAsync(ClientMessages::GetWeeklyLeaderboard);
    ClientMessages::InterruptAsyncRequests();
    EXPECT_TRUE(interrupted.isDone());
    // The callback cannot form its request from "?". The exception must reach whoever reads the
    // task's result and not leave RequestAsync itself.
    Task<> broken =
        ClientMessages::RequestAsync([](auto callback) { ClientMessages::ClaimParcel("?", callback); });
    EXPECT_THROW(broken.Result(), std::invalid_argument);
    // Lets the reply to the interrupted request arrive, when nobody waits for it any more.
    Frame::RunDriven(2);
}

// Requests

TEST_F(OnlineTest, RequestsCarryThePlayersDataWithItsTypes) {
    // Runs frames so that the request reaches the back end, then gives the latest one of that kind
    // as JSON.
    auto last = [this](const char* name) {
        Frame::RunDriven();
        return TextOf(*backEnd().requests(name).back().request);
    };
    ClientMessages::SaveMatchResult(true, "Tank_I", 7, 30, 2);
    EXPECT_EQ(last("save_match_result"),
              R"({"saveMatchResult":{"isWon":true,"vehicle":"Tank_I","fightSeriesId":"7",)"
              R"("totalLeaguePoints":30,"roomId":2}})");
    ClientMessages::ClaimParcel("AQI=");
    EXPECT_EQ(last("claim_parcel"), R"({"claimParcel":{"parcelId":"AQI="}})");

    CurrencyManager::SetCurrency(Currency::Gold, 12);
    // A currency at 0 is still listed; the JSON form only leaves out its count.
    CurrencyManager::SetCurrency(Currency::Gems, 0);
    ClientMessages::SyncPlayerProgress();
    EXPECT_THAT(
        last("sync_progress"),
        testing::AllOf(HasSubstr(R"("currentCampaignId":1,"currentResources":[{"type":"COINS","count":12},)"
                                 R"({"type":"GEMS"},{"type":"KEYS")"),
                       HasSubstr('"' + Player::progress().playerUnlockedCars.at(0) + "\":1"),
                       HasSubstr(R"("currentLevel":1)")));

    // Booleans travel as the integers 1 and 0. Protobuf's JSON form omits a field with its default
    // value, so the false and the empty value show only their keys, and it puts 64-bit numbers in
    // quotes.
    ValueMap values = {{"z", true}, {"no", false}, {"i", 5}, {"l", int64_t{6}},
                       {"f", 0.5},  {"t", "x"},    {"n", {}}};
    ClientMessages::SendAnalyticsInstallParameters(&values);
    EXPECT_EQ(
        last("analytics_data"),
        R"({"analyticsData":{"installParams":[{"key":"z","intValue":1},{"key":"no"},{"key":"i","intValue":5},)"
        R"({"key":"l","longValue":"6"},{"key":"f","floatValue":0.5},{"key":"t","strValue":"x"},{"key":"n"}]}})");

    AnalyticsEvent event = {
        .name = "E", .timestamp = 5, .givenParameters = {{"a", 1}}, .globalParameters = {{"g", 2}}};
    // The event's guid and the offline mark, from the last argument, join the given parameters,
    // while the global ones stay in a list of their own.
    ClientMessages::SendAnalyticsEvent(event, {}, true);
    EXPECT_EQ(last("analytics_data"),
              R"({"analyticsData":{"events":[{"eventName":"E","eventParams":[{"key":"a","intValue":1},)"
              R"({"key":"guid","strValue":")" +
                  event.guid.Text() +
                  R"("},{"key":"offline","intValue":1}],)"
                  R"("eventTime":"5","globalParams":[{"key":"g","intValue":2}]}]}})");
}

}  // namespace
