/*
 * Lowers the case of both the table's words and the word asked about, so that whole words match in
 * any case.
 */
#include "data/tables/COMMON_BANNED_WORDS.h"

#include "core/CodePoints.h"

namespace game {

bool COMMON_BANNED_WORDS::PostLoad() {
    for (const tagTABLE& row : GetTABLE()) m_words.insert(ToLowerCase(row.Text));
    return true;
}

bool COMMON_BANNED_WORDS::IsBannedWord(std::string_view word) const {
    return m_words.contains(ToLowerCase(word));
}

}  // namespace game
