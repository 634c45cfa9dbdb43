// Words that players may not use. Inside of longer words they are allowed: CLIENT_BANNED_INCLUDE_WORDS has the others.
#pragma once
#include <string>

#include "core/HashSet.h"
#include "data/tables/base/COMMON_BANNED_WORDS.h"

namespace game {

class COMMON_BANNED_WORDS final : public gen::COMMON_BANNED_WORDS {
public:
    bool PostLoad() override;
    bool IsBannedWord(std::string_view word) const;  // in any letter case

private:
    HashSet<std::string> m_words;
};

}  // namespace game
