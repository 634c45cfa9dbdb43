// Reads sectioned text: "[Section]" headers, "key = value" lines and rows of TAB-separated columns. Lines that begin
// with # ; or // are comments, those with < begin a part of a section.
//     NDataReader reader;
//     if (const auto read = reader.LoadFrom(text); !read) return read;
//     for (const NDataRow& row : reader["ZipFiles"]) Download(row.GetColumn(0), row[3]);
//
// Section names ignore letter case. Rows and sections are valid as long as the reader keeps its text.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/Result.h"
#include "data/settings/NDataSection.h"

namespace game {

class NDataReader {
public:
    bool UseFileNameEncryption = false;  // Load looks for the file under its name's MD5
    char ColumnSeparator = '\t';         // for texts that are read from now on

    NDataReader() = default;
    NDataReader(const NDataReader&) = delete;
    NDataReader& operator=(const NDataReader&) = delete;

    // Each replaces what was read before. Scrambled content is unscrambled.
    Result<> LoadFrom(std::string content);
    Result<> Load(const std::string& fileName);  // a patched file or a built-in text, as NBuildSettings::usePatch says
    Result<> LoadFromFile(const std::string& filePath);
    Result<> LoadFromResources(const std::string& path);

    const std::string& FileName() const { return m_fileName; }    // empty when it was read from memory
    NDataSection operator[](std::string_view sectionName) const;  // the first of that name; "": before any header
    std::vector<NDataSection> Sections() const;
    std::vector<NDataSection> SubSections(std::string_view sectionName) const;  // its parts, with "<name>" headers

    // Reads the names of the columns; false if the text has no section for them.
    bool ReadFieldNames();
    int GetFieldIndex(std::string_view fieldName) const;  // -1 when there is none
    std::string GetFieldName(int index) const;

private:
    struct Header {
        std::string_view name;
        std::size_t firstRow;
        bool isPart = false;
    };
    using LineSplitter = std::vector<std::string_view> (*)(std::string_view);
    Result<> Read(std::string fileName, Result<std::string> content, LineSplitter split);
    void AddLines(const std::vector<std::string_view>& lines);
    NDataSection Section(std::size_t index) const;
    std::size_t FindHeader(std::string_view sectionName) const;  // m_headers.size() if there is none

    std::string m_fileName;
    std::string m_text;
    std::vector<NDataRow> m_rows;
    std::vector<Header> m_headers{{"", 0}};
    std::vector<std::string> m_fieldNames;
};

}  // namespace game
