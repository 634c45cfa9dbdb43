// Characters that names and mail may not hold: those of the table, and emoji.
#pragma once
#include "data/tables/base/COMMON_BANNED_CHARACTER.h"
#include "data/typed/BannedCharacters.h"

namespace game {

class COMMON_BANNED_CHARACTER final : public gen::COMMON_BANNED_CHARACTER {
public:
    bool PostLoad() override;
    bool IsBannedCharacter(std::string_view text) const { return m_banned.IsBannedCharacter(text); }

private:
    BannedCharacters m_banned;
};

}  // namespace game
