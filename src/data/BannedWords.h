// The words that players may not write. The tables of banned words and characters fill it when they have loaded; letter
// case never matters.
#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

#include "core/HashMap.h"
#include "core/HashSet.h"
#include "core/TSingleton.h"
#include "data/BannedCharacters.h"

namespace game {

class BannedWords final : public TSingleton<BannedWords> {
public:
    BannedCharacters Characters;

    void AddWord(std::string_view word);  // banned when it stands alone
    void AddPart(std::string_view part);  // banned inside of other words, too
    bool IsBannedWord(std::string_view word) const;
    // How many bytes at the start of the text are a banned part, the shortest one; 0 when there is none.
    std::size_t PartAtStart(std::string_view text) const;

private:
    friend class TSingleton<BannedWords>;
    BannedWords() = default;

    // The parts as a tree of characters: where a letter leads from a node. Node 0 is the root.
    struct Step {
        std::uint32_t node = 0;
        bool endsPart = false;
    };
    static std::uint64_t Edge(std::uint32_t node, char32_t letter) { return std::uint64_t{node} << 32 | letter; }

    HashSet<std::string> m_words;
    HashMap<std::uint64_t, Step> m_steps;
};

}  // namespace game
