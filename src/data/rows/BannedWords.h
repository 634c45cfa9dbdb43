// Words that players may not use, except inside longer words. CLIENT_BANNED_INCLUDE_WORDS bans words there too.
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
    // Letter case doesn't matter.
    bool IsBannedWord(std::string_view word) const { return m_words.contains(ToLowerCase(word)); }

private:
    HashSet<std::string> m_words;
};

}  // namespace game
