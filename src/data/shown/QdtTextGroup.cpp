/*
 * Reads files of tab-separated keys and texts into one table and looks texts up in it. Load adds a
 * file to those already there, while Reload empties the table and reads every remembered file
 * again. The table holds only views into the file contents, which the group keeps alongside it.
 */
#include "data/shown/QdtTextGroup.h"

#include <algorithm>
#include <stdexcept>

#include "core/QDebug.h"
#include "core/text/Text.h"
#include "data/loading/Loader.h"
#include "engine/Log.h"

namespace game {

bool QdtTextGroup::Load(const std::string& pathFilename, bool fixedText) {
    // The path is remembered before reading, so Reload tries a file again that was missing at
    // first. A path loaded twice is listed once.
    if (std::ranges::find(m_files, pathFilename, &File::path) == m_files.end())
        m_files.push_back({pathFilename, fixedText});
    return Read({pathFilename, fixedText});
}

bool QdtTextGroup::Reload() {
    // The table goes first, because its keys and texts point into the contents.
    m_texts.clear();
    m_contents.clear();
    bool all = true;
    for (const File& file : m_files) {
        // Stays false if Read doesn't finish; the remaining files are still read.
        bool read = false;
        engine::guarded(file.path, [&] { read = Read(file); });
        all = all && read;
    }
    return all;
}

static bool BeginsASection(std::string_view line) {  // a few keys also begin with a bracket, but have a text
    // "[Next]" ends the table, while "[Key]", a tab and a text make an ordinary row.
    return line.starts_with('[') && Trim(line).find('\t') == line.npos;
}
bool QdtTextGroup::Read(const File& file) {
    auto content = file.fixedText ? Loader::ReadFixedText(file.path) : Loader::ReadAllText(file.path);
    if (!content) {
        QDebug::LogError("Load Failed - ReadAllLines - {0}", file.path);
        return false;
    }
    // The lines must view the stored string, not the local one. A deque leaves its elements in
    // place when it grows; a vector could move short strings and break the views of earlier files.
    const auto lines = SplitLines(m_contents.emplace_back(std::move(*content)));
    if (lines.empty()) {
        QDebug::LogError("Load Failed - {0} : {1}", file.path, "[Table]");
        return false;
    }
    // Lines before the table are skipped, and "[table]" matches as well.
    auto line = std::ranges::find_if(lines, [](auto text) { return StartsWithIgnoringCase(text, "[Table]"); });
    if (line == lines.end()) throw std::runtime_error("Can't find table data.");
    while (++line != lines.end() && !BeginsASection(*line)) ReadRow(*line);
    return true;
}

void QdtTextGroup::ReadRow(std::string_view line) {
    line = Trim(line);
    if (line.empty() || line.starts_with(';')) return;
    // Cells after the second are ignored. A key without a tab gets an empty text.
    const auto cells = Split(line, '\t');
    const std::string_view key = Trim(cells[0]), text = cells.size() > 1 ? cells[1] : std::string_view();
    // The later row wins, also across files, since all files of the group share this table.
    if (!m_texts.insert_or_assign(key, text).second) QDebug::LogError("Duplication Key - {0}, {1}", key, text);
}

std::optional<std::string_view> QdtTextGroup::GetText(std::string_view key) const {
    const auto found = m_texts.find(key);
    return found == m_texts.end() ? std::nullopt : std::optional(found->second);
}

std::optional<QdtTextGroup::SPRITE> QdtTextGroup::GetSprite(std::string_view key) const {
    const auto text = GetText(key);
    if (!text || !StartsWithIgnoringCase(*text, "sprite")) return std::nullopt;
    const auto parts = Split(*text, ';');
    // Part 0 is the word "sprite" itself. Missing parts are empty: "sprite;atlas" gives an atlas
    // without a sprite name.
    const auto part = [&](std::size_t i) { return i < parts.size() ? Trim(parts[i]) : std::string_view(); };
    return SPRITE{part(1), part(2)};
}

}  // namespace game
