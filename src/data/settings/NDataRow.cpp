/*
 * Cuts columns out of a line whenever they are asked for and stores nothing. Each access scans
 * from the start of the line, and what Column returns is a view into it; GetText makes a copy.
 */
#include "data/settings/NDataRow.h"

#include <algorithm>

namespace game {

int NDataRow::ColumnCount() const {
    return static_cast<int>(std::ranges::count(m_line, m_separator)) + 1;
}

std::optional<std::string_view> NDataRow::Column(int index) const {
    if (index < 0) return std::nullopt;
    std::string_view line = m_line;
    for (; index > 0; --index) {
        const auto tab = line.find(m_separator);
        // Too few separators: a missing column is nullopt, an empty one is "".
        if (tab == line.npos) return std::nullopt;
        line.remove_prefix(tab + 1);
    }
    const auto tab = line.find(m_separator);
    if (tab == line.npos) return line;  // the last column keeps its spaces and quotes
    // min matters when the separator is itself a space; otherwise begin could pass tab and the
    // length would wrap.
    const auto begin = std::min(line.find_first_not_of(' '), tab);
    std::string_view column = line.substr(begin, tab - begin);
    column = column.substr(0, column.find_last_not_of(' ') + 1);
    // "ab" loses its quotes, but a bare pair of quotes stays.
    const bool quoted = column.size() > 2 && column.starts_with('"') && column.ends_with('"');
    return quoted ? column.substr(1, column.size() - 2) : column;
}

std::string NDataRow::GetText(int index) const {
    std::string text(GetColumn(index));
    const auto replace = [&](std::string_view code, std::string_view meaning) {
        // Goes on behind the inserted text, so that is not searched again.
        for (auto at = text.find(code); at != text.npos; at = text.find(code, at + meaning.size())) {
            text.replace(at, code.size(), meaning);
        }
    };
    replace(R"({\r\n})", "\r\n");
    replace(R"({\t})", "\t");
    return text;
}

}  // namespace game
