/*
 * Keeps keys and account events as two logs of text lines, in files or, without a file name, in
 * strings of this object. Lines are only appended, and each question is answered by reading the
 * log from its start, so the order of lines matters: for most facts the last matching one wins.
 * Nothing is cached, so lines that another program appends count at the next call. The mutex
 * covers one read or one append at a time.
 */
#include "peer/player/Accounts.h"

#include <algorithm>
#include <fstream>
#include <random>
#include <sstream>

namespace peer {

std::vector<std::uint8_t> KeyBytes(std::string_view text) {
    return {text.begin(), text.end()};
}

std::string MakeKey() {
    std::random_device random;
    std::ostringstream key;
    // Hex digits without padding, so the length varies: 0x1f followed by 0x2 gives "1f2". A key
    // has no spaces, which Find needs to split its lines.
    for (int i = 0; i < 4; ++i) key << std::hex << random();
    return key.str();
}

std::string Accounts::Issue(const Account& account) {
    const std::string key = MakeKey();
    std::ostringstream line;
    line << key << ' ' << account.accountNo << ' ' << account.userID << '\n';
    const std::lock_guard lock(m_mutex);
    if (m_file.empty()) {
        m_lines += line.str();
    } else {
        // The temporary stream closes at the end of this statement, so the line is written out
        // before the lock is released.
        std::ofstream(m_file, std::ios::app) << line.str();
    }
    return key;
}

std::optional<Account> Accounts::Find(const std::string& key) const {
    const std::lock_guard lock(m_mutex);
    std::stringstream lines(m_lines);
    // m_lines is empty when there is a file, so nothing is overwritten here. A missing or empty
    // file inserts nothing, which sets the stream's fail bit, and the loop below ends at once.
    if (!m_file.empty()) lines << std::ifstream(m_file).rdbuf();
    std::string known;
    Account account;
    while (lines >> known >> account.accountNo >> account.userID) {
        if (known == key) return account;
    }
    return {};
}

std::vector<Accounts::Event> Accounts::Events() const {
    const std::lock_guard lock(m_mutex);
    std::stringstream lines(m_events);
    if (!m_file.empty()) lines << std::ifstream(m_file + "-commanders").rdbuf();
    std::vector<Event> events;
    // Reading stops at the first line that doesn't fit the three columns; later ones are not seen.
    for (Event event; lines >> event.what >> event.whose >> event.to;) events.push_back(event);
    return events;
}
void Accounts::Note(const Event& event) {
    std::ostringstream line;
    line << event.what << ' ' << event.whose << ' ' << event.to << '\n';
    const std::lock_guard lock(m_mutex);
    if (m_file.empty()) {
        m_events += line.str();
    } else {
        std::ofstream(m_file + "-commanders", std::ios::app) << line.str();
    }
}

std::vector<std::int64_t> Accounts::Commanders(const Account& account) const {
    std::vector<std::int64_t> commanders;
    for (const Event& event : Events()) {
        // A move names a userID where other events name an account, and an advert ends in a flag
        // instead of a userID, so neither may touch this list.
        if (event.what == "move" || event.what == "adverts" || event.whose != account.accountNo) continue;
        // Erasing first keeps a commander who played repeatedly from appearing twice, and is all
        // that a dismissal needs. One who plays after a dismissal is listed again.
        std::erase(commanders, event.to);
        if (event.what == "play") commanders.push_back(event.to);
    }
    // The current userID is added even without any event, so callers may rely on a list that isn't
    // empty.
    if (std::ranges::find(commanders, account.userID) == commanders.end()) commanders.push_back(account.userID);
    std::ranges::sort(commanders);
    return commanders;
}
std::int64_t Accounts::Playing(const Account& account) const {
    std::int64_t userID = account.userID;
    for (const Event& event : Events()) {
        if (event.what == "play" && event.whose == account.accountNo) userID = event.to;
    }
    return userID;
}
void Accounts::Play(const Account& account, std::int64_t userID) {
    Note({"play", account.accountNo, account.userID});  // keeps the current commander on the list
    Note({"play", account.accountNo, userID});
}
void Accounts::Dismiss(const Account& account, std::int64_t userID) {
    Note({"dismiss", account.accountNo, userID});
}
int Accounts::Server(std::int64_t userID) const {
    int server = kFirstServer;
    for (const Event& event : Events()) {
        if (event.what == "move" && event.whose == userID) server = static_cast<int>(event.to);
    }
    return server;
}
int Accounts::Moves(std::int64_t userID) const {
    const auto events = Events();
    // Counts every move, including one back to an earlier server, because each takes passports.
    return static_cast<int>(std::ranges::count_if(
        events, [&](const Event& event) { return event.what == "move" && event.whose == userID; }));
}
void Accounts::Move(std::int64_t userID, int server) {
    Note({"move", userID, server});
}

std::optional<std::int64_t> Accounts::Owner(int login) const {
    std::int64_t owner = 0;
    for (const Event& event : Events()) {
        if (event.what == "link" && event.whose == login) owner = event.to;
    }
    // Link writes 0 for "no account", so a login that was unlinked looks like one that was never
    // linked.
    return owner == 0 ? std::nullopt : std::optional(owner);
}
std::int64_t Accounts::Join(int login) {
    if (const auto owner = Owner(login)) return *owner;
    std::int64_t made = 1000 + login;
    for (const Event& event : Events()) {
        // Old link lines stay in the log and keep their numbers taken. Login 5 first gets 1005;
        // once it is unlinked, joining again finds that line and makes 1105.
        if (event.what == "link" && event.to == made) made += 100;
    }
    Link(login, made);
    return made;
}
void Accounts::Link(int login, std::optional<std::int64_t> accountNo) {
    Note({"link", login, accountNo.value_or(0)});
}

bool Accounts::WantsAdverts(const Account& account) const {
    bool wants = true;
    for (const Event& event : Events()) {
        if (event.what == "adverts" && event.whose == account.accountNo) wants = event.to != 0;
    }
    return wants;
}
void Accounts::SetWantsAdverts(const Account& account, bool wants) {
    Note({"adverts", account.accountNo, wants});
}

}  // namespace peer
