/*
 * Looks up "key = value" rows in one section of a text. There is no index: each lookup walks the
 * rows and splits them anew, and rows without "=" are passed over.
 */
#include "data/settings/NDataSection.h"

#include "core/QDebug.h"
#include "core/text/Text.h"

namespace game {

NoKeyDataException::NoKeyDataException(std::string_view fileName, std::string_view sectionName,
                                       std::string_view keyName)
    : std::runtime_error(*Format("NoKeyDataException: FileName : {0}, SectionName : {1}, KeyName : {2}",
                                 fileName.empty() ? "[DownloadString]" : fileName, sectionName, keyName)) {
    // Logged on construction, so the log has it even if a caller catches the exception.
    QDebug::LogError(what());
}

std::string NDataSection::SectionString() const {
    std::string text;
    for (const NDataRow& row : m_rows) text.append(row.ToDataString()).append("\n");
    return text;
}

// The row must contain "=", which callers check with IsKeyData. The first one splits, so "a = b=c"
// gives "a" and "b=c".
static std::pair<std::string_view, std::string_view> SplitKeyData(const NDataRow& row) {
    const std::string_view line = row.ToDataString();
    const auto equals = line.find('=');
    return {Trim(line.substr(0, equals)), Trim(line.substr(equals + 1))};
}

// An exact match, ignoring case, wins wherever it stands; failing that, the first key that begins
// with keyName answers. With "pathOld = 1" and "Path = 2", "path" gives 2; without the second row
// it gives 1 and not nullopt.
std::optional<std::string_view> NDataSection::FindKey(std::string_view keyName) const {
    std::optional<std::string_view> found;
    for (const NDataRow& row : m_rows) {
        if (!row.IsKeyData()) continue;
        const auto [key, value] = SplitKeyData(row);
        if (!StartsWithIgnoringCase(key, keyName)) continue;
        if (key.size() == keyName.size()) return value;
        if (!found) found = value;
    }
    return found;
}

NDataStr NDataSection::operator[](std::string_view keyName) const {
    const auto value = FindKey(keyName);
    // A key with nothing after "=" is present and gives an empty value.
    if (!value) throw NoKeyDataException(m_fileName, m_sectionName, keyName);
    return {std::string(*value)};
}

std::vector<std::pair<std::string_view, std::string_view>> NDataSection::KeyData() const {
    std::vector<std::pair<std::string_view, std::string_view>> keys;
    for (const NDataRow& row : m_rows) {
        if (row.IsKeyData()) keys.push_back(SplitKeyData(row));
    }
    return keys;
}

bool NDataSection::IsOn(std::string_view value) {
    const std::string word = ToLower(value);
    // Searches within the word, so quotes around it do no harm. Otherwise "2" is on, "0" is off,
    // and what isn't a number is logged and off.
    if (word.find("true") != word.npos) return true;
    if (word.find("false") != word.npos) return false;
    const auto number = ParseData<int>(word);
    if (!number) QDebug::LogError("int.TryParse Failed!!!!");
    return number.value_or(0) != 0;
}

}  // namespace game
