#include "Accounts.h"

#include <fstream>
#include <random>
#include <sstream>

namespace peer {

std::string Accounts::Issue(const Account& account) {
    std::random_device random;
    std::ostringstream key;
    for (int i = 0; i < 4; ++i) key << std::hex << random();
    std::ostringstream line;
    line << key.str() << ' ' << account.accountNo << ' ' << account.userID << '\n';
    const std::lock_guard lock(m_mutex);
    if (m_file.empty()) {
        m_lines += line.str();
    } else {
        std::ofstream(m_file, std::ios::app) << line.str();
    }
    return key.str();
}

std::optional<Account> Accounts::Find(const std::string& key) const {
    const std::lock_guard lock(m_mutex);
    std::stringstream lines(m_lines);
    if (!m_file.empty()) lines << std::ifstream(m_file).rdbuf();
    std::string known;
    Account account;
    while (lines >> known >> account.accountNo >> account.userID) {
        if (known == key) return account;
    }
    return {};
}

}  // namespace peer
