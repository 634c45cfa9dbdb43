/*
 * Looks up German text by its English key, in a table read from a file next to the executable. Bad
 * lines are reported and skipped, and a missing file leaves the table empty, so callers still get
 * the English text.
 */
#include "peer/Words.h"

#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>

#include "core/Enums.h"

namespace peer {

static std::map<std::string, std::string, std::less<>> ReadGermanWords() {
    const auto path = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "peer/words.txt";
    std::map<std::string, std::string, std::less<>> words;
    std::ifstream file(path);
    int number = 0;
    for (std::string line; std::getline(file, line);) {
        ++number;
        const auto middle = line.find(" = ");
        if (middle != line.npos) {
            // The first " = " divides the line, so the German text may contain another. Of
            // duplicate keys the first stays.
            words.emplace(line.substr(0, middle), line.substr(middle + 3));
        } else if (!line.empty() && !line.starts_with('#')) {
            std::cerr << path.string() << ":" << number << ": no German words" << std::endl;
        }
    }
    if (words.empty()) std::cerr << path.string() << ": no words" << std::endl;
    return words;
}

std::string InLanguage(int language, std::string_view english) {
    // Read once, at the first call, so later edits need a restart.
    static const auto german = ReadGermanWords();
    const auto known = german.find(english);
    const bool isGerman = language == static_cast<int>(game::eLANGUAGE_CODE::GER);
    return std::string(isGerman && known != german.end() ? known->second : english);
}

}  // namespace peer
