// Who may log in, as the servers here tell each other: the one that checks passwords issues keys, the game server takes
// them. They meet in a file, so they may run apart.
#pragma once
#include <cstdint>
#include <mutex>
#include <optional>
#include <string>

namespace peer {

struct Account {
    std::int64_t accountNo = 0, userID = 0;
};

std::string MakeKey();  // that nobody guesses

class Accounts {
public:
    explicit Accounts(std::string file = {}) : m_file(std::move(file)) {}  // without one they are known here alone

    std::string Issue(const Account& account);  // a new key
    std::optional<Account> Find(const std::string& key) const;

private:
    std::string m_file;
    mutable std::mutex m_mutex;
    std::string m_lines;  // "key account user", when there is no file
};

}  // namespace peer
