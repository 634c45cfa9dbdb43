// Knows who may log in. The login server issues keys, and the game server accepts them. Both use the same file, so they
// can run as separate programs. An account may have several commanders, each on one of four servers. A commander can
// move to an old server for two passports.
#pragma once
#include <cstdint>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"

namespace peer {

struct Account {
    std::int64_t accountNo = 0, userID = 0;
};

std::string MakeKey();                                      // that nobody can guess
std::vector<std::uint8_t> KeyBytes(std::string_view text);  // keys travel in ASCII, unlike all other texts

constexpr std::int64_t kCreateTime = 1'600'000'000;  // of the servers, in seconds since 1970
constexpr int kPassports = 4, kMove = 2;             // passports that a commander has at first, and that a move takes
constexpr game::ObjID kPassport(game::EnumCategory::Item, 937'001, 937'001);

class Accounts {
public:
    explicit Accounts(std::string file = {}) : m_file(std::move(file)) {}  // no file: accounts stay in this object

    std::string Issue(const Account& account);  // a new key
    std::optional<Account> Find(const std::string& key) const;

    // An account may have several commanders. A login continues with the one that played last.
    std::vector<std::int64_t> Commanders(const Account& account) const;
    std::int64_t Playing(const Account& account) const;
    void Play(const Account& account, std::int64_t userID);  // userID may be a new one
    void Dismiss(const Account& account, std::int64_t userID);
    static constexpr int kFirstServer = 1, kWarServer = 2;  // as in COMMON_SERVER_INFO
    int Server(std::int64_t userID) const;
    void Move(std::int64_t userID, int server);
    int Moves(std::int64_t userID) const;

    // The account behind a kind of login, such as guest or Google. `login`: the platform's number of that kind.
    std::optional<std::int64_t> Owner(int login) const;
    std::int64_t Join(int login);                                 // a new account, if there is none yet
    void Link(int login, std::optional<std::int64_t> accountNo);  // none: the next such login gets a new account

    bool WantsAdverts(const Account& account) const;  // until the player refuses them
    void SetWantsAdverts(const Account& account, bool wants);

private:
    // "play ACCOUNT USER", "dismiss ACCOUNT USER", "move USER SERVER", "link LOGIN ACCOUNT" or "adverts ACCOUNT 0 or 1"
    struct Event {
        std::string what;
        std::int64_t whose = 0, to = 0;
    };
    std::vector<Event> Events() const;
    void Note(const Event& event);

    std::string m_file;
    mutable std::mutex m_mutex;
    std::string m_lines;   // "key account user", when there is no file
    std::string m_events;  // likewise
};

}  // namespace peer
