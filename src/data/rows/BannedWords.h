// Words that players may not use. Inside of longer words they are allowed: CLIENT_BANNED_INCLUDE_WORDS has the others.
#pragma once
#include <string>

#include "core/containers/HashSet.h"
#include "core/text/CodePoints.h"

namespace game {

template <class Generated>
class BannedWords : public Generated {
public:
    bool PostLoad() override {
        for (const auto& row : this->GetTABLE()) m_words.insert(ToLowerCase(row.Text));
        return true;
    }
    // In any letter case.
    bool IsBannedWord(std::string_view word) const { return m_words.contains(ToLowerCase(word)); }

private:
    HashSet<std::string> m_words;
};

}  // namespace game
