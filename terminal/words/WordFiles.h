// Reads the words of the text view from the files in this folder. README.md explains their lines.
#pragma once
#include <filesystem>
#include <list>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace game {

class WordFiles {
public:
    explicit WordFiles(const std::filesystem::path& folder);
    static const WordFiles& Instance();  // read once, from the folder beside the program

    // English words; none: the files have no line for it.
    std::optional<std::string_view> OfThing(std::string_view place, std::string_view name) const;
    std::optional<std::string_view> WhyNothing(std::string_view button) const;

    std::string_view German(std::string_view english) const;             // empty when there are none
    const std::vector<std::string>& Faults() const { return m_faults; }  // "FILE:LINE: what is wrong there"

private:
    using Words = std::unordered_map<std::string_view, std::string_view>;
    void Read(const std::filesystem::path& path);
    std::string_view AddGerman(std::string_view english, std::string_view german);  // what is wrong; empty: nothing
    bool AddThing(std::string_view key, std::string_view english);                  // false: it is there already

    std::list<std::string> m_texts;  // the files' contents; all views below point there
    std::unordered_map<std::string_view, std::map<std::string_view, std::string_view>> m_things;  // by name, then place
    Words m_reasons, m_german;
    std::vector<std::string> m_faults;
};

}  // namespace game
