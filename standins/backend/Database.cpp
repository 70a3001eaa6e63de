/*
 * Keeps the accounts in three SQLite tables, joined by the account's id. Opening a file checks it,
 * creates missing tables and tries a write and a read; damage sets the file aside, while other
 * errors go to the caller. Load and Save open no transaction themselves, so work that must hold
 * together runs inside Commit. Query turns SQLite's result codes into exceptions, on which both
 * the retry and the rollback rest.
 */
#include "standins/backend/Database.h"

#include <sqlite3.h>

#include <cstdio>
#include <stdexcept>

#include "engine/base/Log.h"

namespace LocalBackEnd {

namespace {

// Means that the content is unusable, which Begin answers with a new file. Elsewhere it passes as
// the runtime_error that callers expect.
struct Damage : std::runtime_error {
    using runtime_error::runtime_error;
};

/// One statement with its values, run as far as its first row.
class Query {
public:
    // Runs at once, so a temporary is enough for a statement without rows.
    Query(sqlite3* sqlite, const char* text, const auto&... values) : m_sqlite(sqlite) {
        sqlite3_stmt* statement = nullptr;
        Check(sqlite3_prepare_v2(sqlite, text, -1, &statement, nullptr));
        m_statement.reset(statement);
        // SQLite counts parameters from 1 but columns from 0. Without values the fold is empty and
        // this stays unused.
        [[maybe_unused]] int place = 0;
        (Bind(++place, values), ...);
        Next();
    }

    bool hasRow() const { return m_hasRow; }
    void Next() { m_hasRow = Check(sqlite3_step(m_statement.get())) == SQLITE_ROW; }
    /// The row's columns, in their order.
    void Into(auto&... fields) const {
        int column = 0;
        (Read(column++, fields), ...);
    }

private:
    void Bind(int place, int64_t value) { Check(sqlite3_bind_int64(m_statement.get(), place, value)); }
    void Bind(int place, const std::string& value) {
        // Ids and hashes are raw bytes that may contain zeros, hence a blob with its length.
        // SQLITE_TRANSIENT makes SQLite copy them.
        Check(sqlite3_bind_blob64(m_statement.get(), place, value.data(), value.size(), SQLITE_TRANSIENT));
    }
    template <std::integral N>
    void Read(int column, N& field) const {
        // NULL reads as 0, which an account without a league row gets from the join in Load.
        field = static_cast<N>(sqlite3_column_int64(m_statement.get(), column));
    }
    void Read(int column, std::string& field) const {
        auto* bytes = static_cast<const char*>(sqlite3_column_blob(m_statement.get(), column));
        // SQLite gives a null pointer for an empty blob as well as for NULL; both become an empty
        // string.
        field = bytes ? std::string(bytes, sqlite3_column_bytes(m_statement.get(), column)) : "";
    }
    int Check(int result) const {
        if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE) return result;
        // Our statements are right, so a plain error means tables that are not ours.
        if (result == SQLITE_NOTADB || result == SQLITE_CORRUPT || result == SQLITE_ERROR)
            throw Damage(sqlite3_errmsg(m_sqlite));
        // A locked file or a full disk ends here, and the file stays in its place.
        throw std::runtime_error(std::string("its database fails: ") + sqlite3_errmsg(m_sqlite));
    }

    sqlite3* m_sqlite;
    std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> m_statement{nullptr, sqlite3_finalize};
    bool m_hasRow = false;
};

// Run at each opening. The primary keys are what lets REPLACE in Save overwrite a row instead of
// adding a second.
constexpr const char* tables[] = {
    "CREATE TABLE IF NOT EXISTS accounts (id BLOB PRIMARY KEY, token_hash BLOB, name BLOB)",
    "CREATE TABLE IF NOT EXISTS leagues (account BLOB PRIMARY KEY, league BLOB, seed INT, begins INT,"
    " points INT)",
    "CREATE TABLE IF NOT EXISTS offers (account BLOB, offer BLOB, turn INT, begins INT, ends INT, bought INT,"
    " PRIMARY KEY (account, offer))"};

}  // namespace

Database::Database(std::string file) : m_file(std::move(file)) {
    Begin();
}

void Database::Begin() {
    try {
        Open();
    } catch (const Damage& damage) {
        // Closes the file before it is renamed.
        m_sqlite.reset();
        std::rename(m_file.c_str(), (m_file + ".damaged").c_str());
        Log::In("backend").Error("{0} is damaged ({1}); it is kept as {0}.damaged, and all begins anew",
                                 m_file, damage.what());
        // Not caught again: if the new file fails too, the error goes to the caller.
        Open();
    }
}

void Database::Open() {
    sqlite3* sqlite = nullptr;
    int result = sqlite3_open(m_file.c_str(), &sqlite);
    // Owned before the result is checked, since SQLite can hand out a connection even when opening
    // fails.
    m_sqlite.reset(sqlite, sqlite3_close);
    if (result != SQLITE_OK) throw std::runtime_error(m_file + " can't be opened");
    // Waits up to half a second for another connection's lock before it fails.
    sqlite3_busy_timeout(sqlite, 500);

    std::string verdict;
    Query(sqlite, "PRAGMA integrity_check(1)").Into(verdict);
    if (verdict != "ok") throw Damage(verdict);
    Commit([&] {
        for (const char* table : tables) Query(sqlite, table);
        Query(sqlite, "PRAGMA user_version = 1");  // shows that the file can be written
        // CREATE TABLE IF NOT EXISTS accepts a table with other columns; preparing the selects in
        // Load then fails and counts as damage.
        Load("");                                  // and that its columns are ours
    });
}

bool Database::IsFileGone() const {
    int isGone = 0;
    int result = sqlite3_file_control(m_sqlite.get(), nullptr, SQLITE_FCNTL_HAS_MOVED, &isGone);
    // If SQLite can't tell, the file counts as gone.
    return result != SQLITE_OK || isGone;
}

void Database::Commit(const std::function<void()>& work) {
    // Checked first, since writes to a deleted file would vanish with it. The work is not run on
    // the new database; the caller learns of the change by the exception.
    if (IsFileGone()) {
        Begin();
        throw std::runtime_error("somebody took its database away, and a new one begins");
    }
    // Takes the write lock now, so that a busy database shows before the work has begun. Commits
    // can't be nested, as SQLite refuses a second BEGIN.
    Query(m_sqlite.get(), "BEGIN IMMEDIATE");
    try {
        work();
        Query(m_sqlite.get(), "COMMIT");
    } catch (...) {
        // Not a Query, which could throw and hide the first error.
        sqlite3_exec(m_sqlite.get(), "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
}

std::optional<Account> Database::Load(const std::string& id) {
    Query own(m_sqlite.get(),
              "SELECT token_hash, name, league, seed, begins, points FROM accounts"
              " LEFT JOIN leagues ON account = id WHERE id = ?",
              id);
    Query offers(m_sqlite.get(), "SELECT offer, turn, begins, ends, bought FROM offers WHERE account = ?",
                 id);
    if (!own.hasRow()) return std::nullopt;
    Account account = {id};
    LeagueEntry& league = account.league;
    own.Into(account.tokenHash, account.name, league.leagueId, league.seed, league.start, league.points);
    for (; offers.hasRow(); offers.Next()) {
        std::string offer;
        OfferRun run;
        offers.Into(offer, run.turn, run.start, run.end, run.isBought);
        account.offers[offer] = run;
    }
    return account;
}

void Database::Save(const Account& account) {
    const LeagueEntry& league = account.league;
    Query(m_sqlite.get(), "REPLACE INTO accounts VALUES (?, ?, ?)", account.id, account.tokenHash,
          account.name);
    Query(m_sqlite.get(), "REPLACE INTO leagues VALUES (?, ?, ?, ?, ?)", account.id, league.leagueId,
          league.seed, league.start, league.points);
    // Adds or replaces rows and deletes none.
    for (auto& [offer, run] : account.offers)
        Query(m_sqlite.get(), "REPLACE INTO offers VALUES (?, ?, ?, ?, ?, ?)", account.id, offer, run.turn,
              run.start, run.end, run.isBought);
}

}  // namespace LocalBackEnd
