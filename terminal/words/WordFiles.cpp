/*
 * Reads the text files beside the program once and answers lookups from views into their contents.
 * Each line gives English words, mostly with a key in front and German ones behind " = ". The
 * German words are filed by the English ones, so one sentence has one translation wherever it
 * stands. Faulty lines don't stop the reading; they are gathered as messages.
 */
#include "terminal/words/WordFiles.h"

#include <algorithm>
#include <cctype>
#include <set>

#include "core/system/File.h"
#include "core/text/Format.h"
#include "core/text/Text.h"

namespace game {

const WordFiles& WordFiles::Instance() {
    // The link leads to the running program, so the words are found whatever the current directory
    // is.
    static const WordFiles words(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "terminal/words");
    return words;
}

WordFiles::WordFiles(const std::filesystem::path& folder) {
    // With an error code, a missing folder gives an empty loop instead of an exception, and the
    // check below reports it.
    std::error_code failure;
    for (const auto& file : std::filesystem::directory_iterator(folder, failure)) {
        if (file.path().extension() == ".txt") Read(file.path());
    }
    if (m_texts.empty()) m_faults.push_back(folder.string() + ": no words");
}

void WordFiles::Read(const std::filesystem::path& path) {
    auto content = ReadFile(path);
    if (!content) return m_faults.push_back(content.Why());
    const std::string subject = path.stem();
    constexpr std::string_view kWithoutKeys[] = {"names", "phone", "sentences"};  // there the English words are the key
    const bool hasKeys = std::ranges::count(kWithoutKeys, subject) == 0;
    int number = 0;
    // A list never moves its elements, so the views taken from this text stay valid when further
    // files are added.
    for (std::string_view line : SplitLines(m_texts.emplace_back(std::move(*content)))) {
        ++number;
        if (line.empty() || line.starts_with('#')) continue;
        // "Shop.btnBuy: Buy = Kaufen" has the key "Shop.btnBuy", the English "Buy" and the German
        // "Kaufen". Without a colon the key is the whole line, which `isWhole` reports.
        const std::string_view key = hasKeys ? line.substr(0, line.find(':')) : "";
        const bool isWhole = !hasKeys || key != line;
        if (hasKeys) line = Trim(line.substr(std::min(key.size() + 1, line.size())));
        const std::size_t middle = line.find(" = ");
        const std::string_view english = line.substr(0, middle);
        std::string_view fault = isWhole ? AddGerman(english, middle == line.npos ? "" : line.substr(middle + 3))
                                         : "it has to begin with \"PLACE.NAME: \"";
        const bool isNew = !isWhole || !hasKeys ||
                           (subject == "reasons" ? m_reasons.emplace(key, english).second : AddThing(key, english));
        // A double key hides a fault in the German words, as a line gets one message. The first
        // line for a key stays in force.
        if (!isNew) fault = "it has another line already";
        if (!fault.empty()) m_faults.push_back(*Format("{0}:{1}: {2}", path.string(), number, fault));
    }
}

static std::multiset<char> PlacesIn(std::string_view text) {  // "{1} of {0}" has 0 and 1
    std::multiset<char> places;
    for (std::size_t i = 1; i < text.size(); ++i) {
        if (text[i - 1] == '{') places.insert(text[i]);
    }
    return places;
}
std::string_view WordFiles::AddGerman(std::string_view english, std::string_view german) {
    // Words without a letter, such as "-", need no translation.
    const bool needsNone = std::ranges::none_of(english, [](unsigned char letter) { return std::isalpha(letter); });
    if (german.empty()) return needsNone ? "" : "no German words";
    // The order may differ between the languages, but each number has to occur equally often.
    if (PlacesIn(english) != PlacesIn(german)) return "the German words have other numbers in braces";
    const auto [known, isNew] = m_german.emplace(english, german);
    return isNew || known->second == german ? "" : "the same words have other German ones elsewhere";
}
bool WordFiles::AddThing(std::string_view key, std::string_view english) {
    // "Shop.btnBuy" is filed under the name "btnBuy" and the place "Shop", ".btnBuy" under an
    // empty place. A key without a dot is all place, with an empty name.
    const std::size_t dot = std::min(key.find('.'), key.size());
    return m_things[key.substr(std::min(dot + 1, key.size()))].emplace(key.substr(0, dot), english).second;
}

std::optional<std::string_view> WordFiles::OfThing(std::string_view place, std::string_view name) const {
    const auto places = m_things.find(name);
    if (places == m_things.end()) return std::nullopt;
    // Only this exact place counts. Whoever wants the words for anywhere has to ask again with an
    // empty place.
    const auto known = places->second.find(place);
    return known == places->second.end() ? std::nullopt : std::optional(known->second);
}
std::optional<std::string_view> WordFiles::WhyNothing(std::string_view button) const {
    const auto known = m_reasons.find(button);
    return known == m_reasons.end() ? std::nullopt : std::optional(known->second);
}
std::string_view WordFiles::German(std::string_view english) const {
    const auto known = m_german.find(english);
    return known == m_german.end() ? std::string_view() : known->second;
}

}  // namespace game
