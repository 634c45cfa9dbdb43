/*
 * Issues login keys and finds the account behind a key, in a shared text file or, without a file
 * name, in m_lines.
 */
#include "Accounts.h"

#include <fstream>
#include <random>
#include <sstream>

namespace peer {

std::string MakeKey() {
    std::random_device random;
    std::ostringstream key;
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
        std::ofstream(m_file, std::ios::app) << line.str();
    }
    return key;
}

std::optional<Account> Accounts::Find(const std::string& key) const {
    const std::lock_guard lock(m_mutex);
    std::stringstream lines(m_lines);
    // m_lines is empty when there is a file, so this overwrites nothing. A missing or empty file
    // sets failbit, so the loop is skipped.
    if (!m_file.empty()) lines << std::ifstream(m_file).rdbuf();
    std::string known;
    Account account;
    while (lines >> known >> account.accountNo >> account.userID) {
        if (known == key) return account;
    }
    return {};
}

}  // namespace peer
