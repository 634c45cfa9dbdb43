/*
 * Keeps each deed as one line of text, in a file for each player and version, or in memory if
 * there is no folder. Add only appends, so Of returns the deeds in the order in which they were
 * added, and Begin needs just the first number. One mutex guards both kinds of storage.
 */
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
    // The x keeps the third word from being empty: a deed without a message ends in " x", and Of
    // can still read three words.
    line << deed.time << ' ' << static_cast<std::int64_t>(deed.request) << " x"
         << game::ToHex({reinterpret_cast<const char*>(deed.message.data()), deed.message.size()}) << '\n';
    const std::lock_guard lock(m_mutex);
    if (m_folder.empty()) {
        m_lines[userID] += line.str();
    } else {
        std::ofstream(File(userID), std::ios::app) << line.str();
    }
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
    lines.clear();  // reading from an empty file has set it to failed
    for (std::string line, message; std::getline(lines, line);) {
        std::int64_t time = 0, request = 0;
        // A line that lacks one of the three words is skipped; those after it are still read.
        if (!(std::istringstream(line) >> time >> request >> message)) continue;
        if (const auto bytes = game::FromHex(std::string_view(message).substr(1)))  // else the line is damaged
            deeds.push_back({time, static_cast<game::ePACKET_ID>(request), {bytes->begin(), bytes->end()}});
    }
    return deeds;
}
std::int64_t Diary::Begin(std::int64_t userID) const {
    const std::lock_guard lock(m_mutex);
    std::int64_t time = 0;
    if (!m_folder.empty()) {
        std::ifstream(File(userID)) >> time;
    } else if (const auto known = m_lines.find(userID); known != m_lines.end()) {
        std::istringstream(known->second) >> time;
    }
    return time;
}
bool Diary::HasOther(std::int64_t userID) const {
    const std::filesystem::path own = File(userID);
    std::error_code failure;  // ignored: without a folder there is no other game
    for (const auto& file : std::filesystem::directory_iterator(m_folder, failure)) {
        // The stem leaves out the version: player-7.1 and player-7.2 both have the stem player-7,
        // but their paths differ.
        if (file.path().stem() == own.stem() && file.path() != own) return true;
    }
    return false;
}

}  // namespace peer
