/*
 * Turns a text into a flat list of rows, plus a list of headers that each note the index of their
 * first row. The loading methods all end in Read, which stores the decoded text, splits it and
 * lets AddLines sort the lines; sections are then cut out of the row list on request. Rows and
 * header names are views into m_text, so another read invalidates every section handed out before.
 * Column names are separate: ReadFieldNames has to be called after a read, and its names outlast
 * the next one.
 */
#include "data/settings/NDataReader.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/system/File.h"
#include "core/text/Text.h"
#include "data/loading/DataFile.h"
#include "data/loading/Loader.h"
#include "data/settings/NBuildSettings.h"

namespace game {

// In a text whose lines end with CR LF, a lone LF is a line break inside a cell.
static std::vector<std::string_view> SplitText(std::string_view text) {
    // "a\nb\r\nc" gives the two lines "a\nb" and "c".
    if (text.find("\r\n") == text.npos) return SplitLines(text);
    std::vector<std::string_view> lines;
    for (auto end = text.find("\r\n"); end != text.npos; end = text.find("\r\n")) {
        lines.push_back(text.substr(0, end));
        text.remove_prefix(end + 2);
    }
    // After a final CR LF this is an empty line, which AddLines drops.
    lines.push_back(text);
    return lines;
}

Result<> NDataReader::LoadFrom(std::string content) {
    return Read("", Util::RestoreContent(std::move(content)), SplitText);
}
Result<> NDataReader::Load(const std::string& fileName) {
    // From here on the hashed name is the reader's FileName, so error messages show it too.
    const std::string name = UseFileNameEncryption ? Util::HashFileName(fileName) : fileName;
    return NBuildSettings::Instance().usePatch ? LoadFromFile(name) : LoadFromResources(name);
}
Result<> NDataReader::LoadFromFile(const std::string& filePath) {
    // Only logs; the Result from GetFileStream decides what the caller gets.
    if (!IsExistFile(filePath)) QDebug::LogError("{0} does not exist in Patch Folder.", filePath);
    return Read(filePath, Util::GetFileStream(filePath), SplitLines);
}
Result<> NDataReader::LoadFromResources(const std::string& path) {
    return Read(path, Loader::ReadResource(path), SplitLines);
}

Result<> NDataReader::Read(std::string fileName, Result<std::string> content, LineSplitter split) {
    m_fileName = std::move(fileName);
    // Cleared before the content is checked, so a failed read leaves an empty reader and not the
    // rows of the last text.
    m_rows.clear();
    m_headers = {{"", 0}};  // for rows before the first header
    if (!content) return Error(content.Why());
    // The text must be in its final place before it is split, since all rows and header names
    // point into it.
    m_text = Util::DecodeText(std::move(*content));
    AddLines(split(m_text));
    return {};
}

static bool IsComment(std::string_view line) {
    // A cell may be quoted as a whole, so "# note" in quotes is a comment as well.
    if (line.starts_with('"')) line.remove_prefix(1);
    return line.starts_with('#') || line.starts_with(';') || line.starts_with("//");
}
void NDataReader::AddLines(const std::vector<std::string_view>& lines) {
    int lineAtFile = 0;
    for (std::string_view line : lines) {
        // Counts dropped lines too, so that LineAtFile fits the file. A line with a line break
        // inside a cell counts once.
        ++lineAtFile;
        // Only spaces are skipped, as a leading TAB means an empty first column. A blank line
        // gives npos, which min turns into its size.
        line.remove_prefix(std::min(line.find_first_not_of(' '), line.size()));
        if (line.starts_with('[') || line.starts_with('<')) {
            const bool isPart = line[0] == '<';
            // The name ends at the last bracket before the first TAB: "[List[2]]" followed by a
            // TAB and a note is named "List[2]".
            const std::string_view name = line.substr(1, line.find('\t') - 1);
            const auto end = name.rfind(isPart ? '>' : ']');  // a header without its closing bracket has no name
            m_headers.push_back({end == name.npos ? "" : name.substr(0, end), m_rows.size(), isPart});
        } else if (line.find_first_not_of('\t') != line.npos && !line.starts_with('\0') && !IsComment(line)) {
            m_rows.emplace_back(line, lineAtFile, ColumnSeparator);
        }
    }
}

// A part ends at the next header; a whole section includes its parts.
NDataSection NDataReader::Section(std::size_t index) const {
    const Header& header = m_headers[index];
    // With [A] at row 0, <p> at 2, <q> at 5 and [B] at 9, A spans rows 0 to 8, p 2 to 4 and q 5 to
    // 8.
    const auto next = std::find_if(m_headers.begin() + static_cast<std::ptrdiff_t>(index) + 1, m_headers.end(),
                                   [&](const Header& other) { return header.isPart || !other.isPart; });
    const std::size_t end = next == m_headers.end() ? m_rows.size() : next->firstRow;
    return {m_fileName, std::string(header.name), std::span(m_rows).subspan(header.firstRow, end - header.firstRow)};
}
std::size_t NDataReader::FindHeader(std::string_view sectionName) const {
    std::string name = ToLower(sectionName);
    // Callers may also pass the name in its brackets.
    if (name.starts_with('[')) name = name.substr(1, name.rfind(']') - 1);
    const auto found = std::ranges::find_if(
        m_headers, [&](const Header& header) { return !header.isPart && ToLower(header.name) == name; });
    return static_cast<std::size_t>(found - m_headers.begin());
}
NDataSection NDataReader::operator[](std::string_view sectionName) const {
    const std::size_t header = FindHeader(sectionName);
    // The empty section still carries the name asked for, which the exception for a missing key
    // then reports.
    return header < m_headers.size() ? Section(header) : NDataSection(m_fileName, std::string(sectionName));
}
std::vector<NDataSection> NDataReader::Sections() const {
    std::vector<NDataSection> sections;
    // Index 0 is the nameless header for rows before the first real one.
    for (std::size_t i = 1; i < m_headers.size(); ++i) {
        if (!m_headers[i].isPart) sections.push_back(Section(i));
    }
    return sections;
}
std::vector<NDataSection> NDataReader::SubSections(std::string_view sectionName) const {
    std::vector<NDataSection> parts;
    // For an unknown section FindHeader gives the size, so the loop never starts.
    for (std::size_t i = FindHeader(sectionName) + 1; i < m_headers.size() && m_headers[i].isPart; ++i) {
        parts.push_back(Section(i));
    }
    return parts;
}

bool NDataReader::ReadFieldNames() {
    NDataSection names = (*this)["FieldNames"];
    if (!names) names = (*this)["FiledNames"];  // many files misspell it
    if (!names) return false;
    // An empty section keeps the names from an earlier text, if there are any.
    if (names.DataCount() == 0) return !m_fieldNames.empty();
    const NDataRow& row = *names.begin();
    m_fieldNames.clear();
    for (int i = 0; i < row.ColumnCount(); ++i) {
        const std::string name(row.GetColumn(i));
        std::string unique = ToLower(name);
        // Compares with the columns to the left only: Id, ID and id become "id", "id1" and "id2".
        for (int number = 1; GetFieldIndex(unique) >= 0; ++number) unique = ToLower(name) + std::to_string(number);
        if (unique != ToLower(name)) {
            QDebug::LogForce("중복된 필드명!! 수정필요!! {0} (임의변경:{1})", name, unique);
        }
        m_fieldNames.push_back(std::move(unique));
    }
    return true;
}
// Names are stored in lower case, so the search ignores case and GetFieldName returns lower case.
int NDataReader::GetFieldIndex(std::string_view fieldName) const {
    const auto found = std::ranges::find(m_fieldNames, ToLower(fieldName));
    return found == m_fieldNames.end() ? -1 : static_cast<int>(found - m_fieldNames.begin());
}
std::string NDataReader::GetFieldName(int index) const {
    return index >= 0 && index < std::ssize(m_fieldNames) ? m_fieldNames[static_cast<std::size_t>(index)] : "";
}

}  // namespace game
