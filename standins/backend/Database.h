#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "standins/backend/Account.h"

struct sqlite3;

namespace LocalBackEnd {

/// The accounts in their file. Whatever fails throws `std::runtime_error`.
class Database {
public:
    explicit Database(std::string file);

    std::optional<Account> Load(const std::string& id);
    void Save(const Account& account);
    /// All that the work saves is on the disk afterwards, or none of it. Throws as well when somebody has
    /// taken the file away, and a new one has begun.
    void Commit(const std::function<void()>& work);

private:
    /// A damaged file is set aside, with an error line, and a new one begun.
    void Begin();
    void Open();
    bool IsFileGone() const;

    const std::string m_file;
    std::shared_ptr<sqlite3> m_sqlite;
};

}  // namespace LocalBackEnd
