/*
 * Joins fields as "A=1 B=2" and drops records that have none.
 */
#include "net/AllRecords.h"

namespace game {

void RecordReader::Add(const char* name, const std::string& text) {
    if (text == "{}") return;
    if (!m_text.empty()) m_text += " ";
    m_text.append(name).append("=").append(text);
}

}  // namespace game
