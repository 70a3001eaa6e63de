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
    /// A damaged file is set aside, with an error line, and a new one begun.
    explicit Database(const std::string& file);

    std::optional<Account> Load(const std::string& id);
    void Save(const Account& account);
    /// All that the work saves is on the disk afterwards, or none of it.
    void Commit(const std::function<void()>& work);

private:
    void Open(const std::string& file);

    std::shared_ptr<sqlite3> m_sqlite;
};

}  // namespace LocalBackEnd
