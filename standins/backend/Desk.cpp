/*
 * Answers batches of requests from the accounts in the database. Answer runs a batch in one
 * transaction at one time: first all logins, then every request in order, so a login also counts
 * for requests that stand before it. AnswerFor loads the account, lets Respond change a copy and
 * saves it if it differs. Ids and tokens come from OpenSSL's random source, while league seeds and
 * opponents come from the seeded generator, so a test can repeat them.
 */
#include "standins/backend/Desk.h"

#include <openssl/crypto.h>
#include <openssl/rand.h>
#include <openssl/sha.h>

#include <stdexcept>

#include "standins/backend/League.h"
#include "standins/backend/OfferRound.h"

using namespace ProtocolMeta;

namespace LocalBackEnd {

namespace {

// In raw bytes. LogIn turns down an id of another length.
constexpr size_t idSize = 16, tokenSize = 32;

unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

std::string Secret(size_t size) {
    std::string secret(size, 0);
    // Without this check a failed draw would hand out a predictable secret.
    if (RAND_bytes(Bytes(secret), static_cast<int>(size)) != 1)
        throw std::runtime_error("no secret can be drawn");
    return secret;
}

// Only this hash is stored, so the token can't be read back from the database.
std::string Hash(std::string token) {
    std::string hash(SHA256_DIGEST_LENGTH, 0);
    SHA256(Bytes(token), token.size(), Bytes(hash));
    return hash;
}

Desk::Response Failure(Desk::ErrorCode code) {
    Desk::Response response;
    response.mutable_error()->set_error_code(code);
    return response;
}

void Fill(LeaderboardPosition& row, const League::Standing& standing, size_t place) {
    row.set_name(standing.name);
    row.set_score(standing.points);
    row.set_is_vip(standing.isVip);
    // Places count from 0 and positions from 1: place 0 is shown as 1.
    row.set_position(static_cast<uint32_t>(place) + 1);
}

void Fill(MyLeaguePosition& position, const League& league, const Account& account) {
    Fill(*position.mutable_my_position(), {account.name, account.league.points}, league.Place());
    position.set_time_until_end(league.millisecondsLeft());
    position.set_league_id(account.league.leagueId);
}

void Fill(LeagueLeaderboard& board, const League& league, const Account& account) {
    std::vector<League::Standing> table = league.Rivals();
    // Found among the rivals alone, before the player is inserted. At place 2, two rivals stay
    // ahead, the player's row goes to index 2 and the position shown is 3.
    size_t place = league.PlaceAmong(table);
    table.insert(table.begin() + static_cast<long>(place), {account.name, account.league.points});
    for (size_t i = 0; i < table.size(); ++i) Fill(*board.add_positions(), table[i], i);
    board.set_my_position(static_cast<uint32_t>(place) + 1);
    board.set_my_league_points(account.league.points);
    board.set_time_until_end(league.millisecondsLeft());
    board.set_league_type(COMPETITIVE);
    board.set_league_id(account.league.leagueId);
}

void Fill(Offers& offers, const std::vector<OfferRound::Running>& all) {
    for (const OfferRound::Running& running : all) {
        Offer& offer = *offers.add_offers();
        offer.set_id(running.id);
        offer.set_expires_in(running.millisecondsLeft);
    }
}

// These requests can change the player's standing, so Answer sends a fresh position after them.
bool MovesPlayer(const Desk::Request& request) {
    return request.has_save_match_result() || request.has_claim_competitive_league_reward();
}

}  // namespace

Desk::Desk(const std::string& file, Rows rows, uint64_t seed)
    : rows(std::move(rows)), m_database(file), m_random(seed) {}

// Uses the schema's own name, so register_ in C++ is "register" here. A request with nothing set
// has case 0, which is no field, and gives "none".
std::string Desk::NameOf(const Request& request) {
    const auto* field = Request::descriptor()->FindFieldByNumber(request.request_case());
    return field ? field->name() : "none";
}

std::vector<ServerMessage> Desk::Answer(const ClientMessage& batch, Caller& caller, int64_t now) {
    // An attempt is enough, even one that fails, and it holds for later batches of the connection.
    caller.hasTriedLogin |= std::ranges::any_of(batch.requests(), &Request::has_login);
    // Without an id, a batch is answered before a login too, as a registration needs.
    if (!batch.uuid().empty() && !caller.hasTriedLogin) return {};
    m_now = now;
    std::vector<ServerMessage> messages(1);
    m_database.Commit([&] {
        // Remembers by address which logins succeeded; the batch stays unchanged meanwhile, so the
        // addresses hold.
        std::set<const Request*> logins;
        for (const Request& request : batch.requests()) {
            // The refusal is tested before LogIn, which may create an account.
            if (!request.has_login() || refused == "login" || !LogIn(request.login())) continue;
            logins.insert(&request);
            caller.accounts.insert(m_lastLogin = request.login().uuid());
        }
        // An id counts only if it has logged in on this connection. Otherwise AnswerFor finds no
        // account and gives NotLoggedIn.
        std::string account = caller.accounts.contains(batch.uuid()) ? batch.uuid() : "";
        // The order of the cases matters: a refusal comes before all else, so that a refused
        // registration creates nothing. A login is answered for its own id, not for the batch's.
        for (const Request& request : batch.requests())
            *messages[0].add_responses() = NameOf(request) == refused ? Failure(Refused)
                                           : request.has_register_()  ? Register()
                                           : !request.has_login()     ? AnswerFor(account, request)
                                           : logins.contains(&request)
                                               ? AnswerFor(request.login().uuid(), request)
                                               : Failure(WrongToken);
        // A batch with save_match_result thus gives two messages: the reply and the news. The
        // position is read in the same transaction and so includes what the batch has just saved.
        if (account.empty() || std::ranges::none_of(batch.requests(), MovesPlayer)) return;
        Request position;
        position.mutable_get_my_competitive_league_position();
        *messages.emplace_back().add_responses() = AnswerFor(account, position);
    });
    // Only the reply bears the batch's id; the news goes without one.
    messages[0].set_message_id(batch.message_id());
    for (ServerMessage& message : messages) message.set_server_time(now);
    return messages;
}

void Desk::Change(const std::function<void(Account&)>& change) {
    m_database.Commit([&] {
        std::optional<Account> account = m_database.Load(m_lastLogin);
        // Also thrown when the account is missing because a new database has begun since its
        // login.
        if (!account) throw std::logic_error("nobody has logged in yet");
        change(*account);
        m_database.Save(*account);
    });
}

// Accounts

Desk::Response Desk::Register() {
    // The one place where a token drawn here leaves in clear. The caller is not logged in by this
    // and has to send a login with the new id and token.
    Response response;
    RegisterResult& result = *response.mutable_register_result();
    result.set_generated_uuid(Secret(idSize));
    result.set_secret_token(Secret(tokenSize));
    result.set_is_new(true);
    Found(result.generated_uuid(), result.secret_token());
    return response;
}

// An unknown id of the right size is accepted with whatever token it brings, and that token holds
// from then on. For a known id the hashes must match.
bool Desk::LogIn(const ClientMessage::Login& login) {
    if (login.uuid().size() != idSize || login.secret_token().empty()) return false;
    std::optional<Account> account = m_database.Load(login.uuid());
    // A save that has outlived the database gets no more than a registration would give.
    if (!account) Found(login.uuid(), login.secret_token());
    std::string hash = Hash(login.secret_token());
    // The sizes are compared first because CRYPTO_memcmp reads the same length from both. It takes
    // equally long wherever they differ.
    return !account || (account->tokenHash.size() == hash.size() &&
                        CRYPTO_memcmp(account->tokenHash.data(), hash.data(), hash.size()) == 0);
}

void Desk::Found(const std::string& id, const std::string& token) {
    // The name and the league id stay empty, and the league time counts from this batch.
    m_database.Save(
        {.id = id, .tokenHash = Hash(token), .league = {.seed = m_random.Next(), .start = m_now}});
}

// Requests

Desk::Response Desk::AnswerFor(const std::string& accountId, const Request& request) {
    Response response;
    // Remains the answer for requests that set no other, such as set_name.
    response.mutable_ack();
    const std::optional<Account> before = m_database.Load(accountId);
    // Analytics from somebody unknown are acknowledged and dropped, since they can come before the
    // login.
    if (!before) return request.has_analytics_data() ? response : Failure(NotLoggedIn);
    Account account = *before;
    Respond(account, request, response);
    // Compares all fields, so a plain query writes nothing. A new field in Account must also go
    // through Load and Save, or its change is lost.
    if (account != *before) m_database.Save(account);
    return response;
}

void Desk::Respond(Account& account, const Request& request, Response& response) {
    switch (request.request_case()) {
        case Request::kLogin:
        case Request::kGetProfile:
            response.mutable_profile()->set_name(account.name);
            response.mutable_profile()->set_league_points(account.league.points);
            break;
        case Request::kSetName:
            account.name = request.set_name().name();
            break;
        case Request::kHeartbeat:
            response.mutable_heartbeat_response()->set_time(m_now);
            break;
        case Request::kStartFightSeries:
            response.mutable_fight_series();
            break;
        case Request::kAnalyticsData:
            NotePurchases(account, request.analytics_data());
            break;
        case Request::kGetOffers:
            Fill(*response.mutable_offers(), OfferRound(rows, account.offers, m_now).Ask());
            break;
        default:
            // Without league rows there is no league to build, and the acknowledgement stands.
            if (!rows.leagues.empty()) RespondInLeague(account, request, response);
    }
}

void Desk::RespondInLeague(Account& account, const Request& request, Response& response) {
    League league(rows, account.league, m_now);
    switch (request.request_case()) {
        case Request::kSaveMatchResult:
            league.Report(request.save_match_result().total_league_points());
            response.mutable_match_result();
            break;
        case Request::kGetMyCompetitiveLeaguePosition:
            Fill(*response.mutable_my_league_position(), league, account);
            break;
        case Request::kGetCompetitiveLeagueLeaderboard:
            Fill(*response.mutable_league_leaderboard(), league, account);
            break;
        case Request::kClaimCompetitiveLeagueReward:
            // With the old seed in it, so that runs with one seed don't meet the same rivals again.
            league.Claim(Random(account.league.seed).Next() + m_random.Next());
            break;
        case Request::kGetLeagueOpponent: {
            std::vector<League::Standing> rivals = league.Rivals();
            // Keeps players from meeting a rival of their own name. If nobody is left, the
            // acknowledgement stands.
            std::erase_if(rivals, [&](const League::Standing& rival) { return rival.name == account.name; });
            if (rivals.empty()) break;
            const League::Standing& rival = m_random.Among(rivals);
            response.mutable_league_opponent()->set_name(rival.name);
            response.mutable_league_opponent()->set_is_vip(rival.isVip);
            break;
        }
        default:
            break;
    }
}

/// `try_purchase` buys nothing, since the player may still cancel; only this event tells of a payment.
void Desk::NotePurchases(Account& account, const ClientMessage::AnalyticsData& data) {
    // A purchase is booked at the time of its event, not of the batch, as events may arrive later
    // than they happened.
    for (const auto& event : data.events()) {
        if (event.event_name() != "SHOP_PURCHASE_ADDED") continue;
        for (const auto& param : event.event_params())
            if (param.key() == "purchase_id")
                OfferRound(rows, account.offers, m_now).Buy(param.str_value(), event.event_time());
    }
}

}  // namespace LocalBackEnd
