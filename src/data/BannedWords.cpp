/*
 * Keeps whole words in a set and parts in a tree of characters, all in lower case, so that lookups
 * must lower their input the same way.
 */
#include "data/BannedWords.h"

#include "core/CodePoints.h"

namespace game {

void BannedWords::AddWord(std::string_view word) {
    m_words.insert(ToLowerCase(word));
}
bool BannedWords::IsBannedWord(std::string_view word) const {
    return m_words.contains(ToLowerCase(word));
}

void BannedWords::AddPart(std::string_view part) {
    Step* step = nullptr;
    std::uint32_t node = 0;
    while (!part.empty()) {
        step = &m_steps[Edge(node, ToLowerCase(TakeCodePoint(part)))];
        // The new step is already counted here, so the number is at least 1, never the root's, and
        // unique as long as steps are only added.
        if (!step->node) step->node = static_cast<std::uint32_t>(m_steps.size());
        node = step->node;
    }
    if (step) step->endsPart = true;
}

std::size_t BannedWords::PartAtStart(std::string_view text) const {
    std::string_view rest = text;
    std::uint32_t node = 0;
    while (!rest.empty()) {
        const auto step = m_steps.find(Edge(node, ToLowerCase(TakeCodePoint(rest))));
        if (step == m_steps.end()) return 0;
        // The bytes are counted in the text as given, up to and including this letter. With the
        // parts "ab" and "abc", "abcd" gives 2.
        if (step->second.endsPart) return text.size() - rest.size();
        node = step->second.node;
    }
    return 0;
}

}  // namespace game
