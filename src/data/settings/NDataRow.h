// A line of a text that NDataReader has read. It is valid as long as the reader keeps the text.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core/EnumNames.h"
#include "data/settings/NDataStr.h"

namespace game {

class NDataRow {
public:
    NDataRow(std::string_view line, int lineAtFile, char separator = '\t')
        : m_line(line), m_lineAtFile(lineAtFile), m_separator(separator) {}

    std::string_view ToDataString() const { return m_line; }
    int LineAtFile() const { return m_lineAtFile; }  // from 1
    bool IsKeyData() const { return m_line.find('=') != m_line.npos; }

    // Columns are separated by TABs, or by the reader's ColumnSeparator. A missing column reads "(null)", and gives no
    // value when it is read as another type.
    int ColumnCount() const;
    std::string_view GetColumn(int index) const { return Column(index).value_or("(null)"); }
    NDataStr operator[](int index) const { return {std::string(GetColumn(index))}; }
    template <DataValue T>
    std::optional<T> GetColumn(int index) const {
        const auto column = Column(index);
        return column ? ParseData<T>(*column) : std::nullopt;
    }
    template <class E>
    E GetEnum(int index, std::string_view front = {}) const {  // the member named `front` + column, or else 0
        return ParseEnum<E>(std::string(front).append(GetColumn(index))).value_or(E());
    }
    std::string GetText(int index) const;  // with "{\r\n}" and "{\t}" turned into what they stand for

private:
    std::optional<std::string_view> Column(int index) const;

    std::string_view m_line;
    int m_lineAtFile;
    char m_separator;
};

}  // namespace game
