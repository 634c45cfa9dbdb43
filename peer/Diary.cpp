#include "peer/Diary.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include "core/text/Text.h"

namespace peer {

std::string Diary::File(std::int64_t userID) const {
    return m_folder + "/player-" + std::to_string(userID) + '.' + std::to_string(kVersion);
}

void Diary::Add(std::int64_t userID, const Deed& deed) {
    std::ostringstream line;
    line << deed.time << ' ' << static_cast<std::int64_t>(deed.request) << " x"
         << game::ToHex({reinterpret_cast<const char*>(deed.message.data()), deed.message.size()}) << '\n';
    const std::lock_guard lock(m_mutex);
    if (m_folder.empty()) {
        m_lines[userID] += line.str();
    } else {
        std::ofstream(File(userID), std::ios::app) << line.str();
    }
}

static std::vector<std::uint8_t> FromHex(std::string_view text) {
    std::vector<std::uint8_t> bytes;
    for (std::size_t i = 0; i + 1 < text.size(); i += 2) {
        bytes.push_back(static_cast<std::uint8_t>(std::stoi(std::string(text.substr(i, 2)), nullptr, 16)));
    }
    return bytes;
}
std::vector<Deed> Diary::Of(std::int64_t userID) const {
    const std::lock_guard lock(m_mutex);
    std::stringstream lines;
    if (!m_folder.empty()) {
        lines << std::ifstream(File(userID)).rdbuf();
    } else if (const auto known = m_lines.find(userID); known != m_lines.end()) {
        lines << known->second;
    }
    std::vector<Deed> deeds;
    std::int64_t time = 0, request = 0;
    lines.clear();  // an empty file has set it to failed
    for (std::string message; lines >> time >> request >> message;) {
        deeds.push_back({time, static_cast<game::ePACKET_ID>(request), FromHex(std::string_view(message).substr(1))});
    }
    return deeds;
}
bool Diary::HasOther(std::int64_t userID) const {
    const std::filesystem::path own = File(userID);
    std::error_code failure;  // without a folder there is none
    for (const auto& file : std::filesystem::directory_iterator(m_folder, failure)) {
        if (file.path().stem() == own.stem() && file.path() != own) return true;
    }
    return false;
}

}  // namespace peer
