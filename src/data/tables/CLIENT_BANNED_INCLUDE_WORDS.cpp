/*
 * Builds a tree of lower-case letters from the table on loading, then follows it along a text
 * until a word ends or no edge fits. Only the start of the text is matched, so finding a word
 * further inside takes another call from that position.
 */
#include "data/tables/CLIENT_BANNED_INCLUDE_WORDS.h"

#include "core/text/CodePoints.h"

namespace game {

bool CLIENT_BANNED_INCLUDE_WORDS::PostLoad() {
    m_steps.clear();
    for (const tagTABLE& row : GetTABLE()) {
        Step* step = nullptr;
        std::uint32_t node = 0;
        for (std::string_view word = row.Text; !word.empty(); node = step->node) {
            step = &m_steps[Edge(node, ToLowerCase(TakeCodePoint(word)))];
            // The new edge is already counted in the size, so the first one leads to node 1, and 0
            // can mean "not set yet".
            if (!step->node) step->node = static_cast<std::uint32_t>(m_steps.size());
        }
        if (step) step->endsWord = true;
    }
    return true;
}

std::string_view CLIENT_BANNED_INCLUDE_WORDS::FindIncludeBannedWord(std::string_view text) const {
    std::string_view rest = text;
    std::uint32_t node = 0;
    while (!rest.empty()) {
        const auto step = m_steps.find(Edge(node, ToLowerCase(TakeCodePoint(rest))));
        if (step == m_steps.end()) return {};
        // The length is counted in the text's own bytes: for the word "bad" and the text "BADly",
        // `rest` is "ly", and 5 - 2 gives "BAD".
        if (step->second.endsWord) return text.substr(0, text.size() - rest.size());
        node = step->second.node;
    }
    return {};
}

}  // namespace game
