// Words that players may not write even as a part of longer ones.
#pragma once
#include <cstdint>

#include "core/containers/HashMap.h"
#include "data/tables/base/CLIENT_BANNED_INCLUDE_WORDS.h"

namespace game {

class CLIENT_BANNED_INCLUDE_WORDS final : public gen::CLIENT_BANNED_INCLUDE_WORDS {
public:
    bool PostLoad() override;
    // The shortest banned word at the start of the text, in any letter case, as the text writes it; empty: none.
    std::string_view FindIncludeBannedWord(std::string_view text) const;

private:
    // The words are stored as a tree of letters: a node and a letter lead to the next node. Node 0 is the root.
    struct Step {
        std::uint32_t node = 0;
        bool endsWord = false;
    };
    static std::uint64_t Edge(std::uint32_t node, char32_t letter) { return std::uint64_t{node} << 32 | letter; }

    HashMap<std::uint64_t, Step> m_steps;
};

}  // namespace game
