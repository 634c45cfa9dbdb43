// What a squad says while it hunts a monster on the field map.
#pragma once
#include "data/rows/HuntingDialogue.h"
#include "data/tables/base/CLIENT_MONSTER_HUNTING_DIALOGUE.h"

namespace game {

class CLIENT_MONSTER_HUNTING_DIALOGUE final : public HuntingDialogue<gen::CLIENT_MONSTER_HUNTING_DIALOGUE> {
public:
    std::string_view GetBattleStartText(int gap) const {
        return DrawLine([&](const tagTABLE& group) { return CoversGap(group, gap); });
    }
    // For a victory. `result` grades how well the monster was killed.
    std::string_view GetBattleResultText(int result) const {
        return DrawLine([&](const tagTABLE& group) { return result >= 0 && group.Result == result; });
    }
};

}  // namespace game
