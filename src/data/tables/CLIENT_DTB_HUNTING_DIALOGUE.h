// What is said while the player and troops of the hostile empire fight on the field map.
#pragma once
#include "core/Enums.h"
#include "data/rows/HuntingDialogue.h"
#include "data/tables/base/CLIENT_DTB_HUNTING_DIALOGUE.h"

namespace game {

class CLIENT_DTB_HUNTING_DIALOGUE final : public HuntingDialogue<gen::CLIENT_DTB_HUNTING_DIALOGUE> {
public:
    std::string_view GetdTbBattleText(DTB_BATTLE_STATE type, int gap) const {
        return DrawLine(
            [&](const tagTABLE& group) { return group.Type == static_cast<int>(type) && CoversGap(group, gap); });
    }
};

}  // namespace game
