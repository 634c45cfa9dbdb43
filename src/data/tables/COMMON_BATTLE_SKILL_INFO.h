// The skills that heroes bring into battle.
#pragma once
#include "data/tables/base/COMMON_BATTLE_SKILL_INFO.h"

namespace game {

struct BattleSkillRow final : gen::COMMON_BATTLE_SKILL_INFO_TABLE {
    ObjID GetSkillGuide() const { return SkillGuide.empty() ? ObjID() : SkillGuide.front(); }  // the line that aims
};

class COMMON_BATTLE_SKILL_INFO final : public gen::COMMON_BATTLE_SKILL_INFO<BattleSkillRow> {
public:
    // For those who edit tables: logs when the value that enhancing raises isn't the one that the tool tip tells.
    static void VerifyEnhanceTooltipType(const tagTABLE& skill);
};

}  // namespace game
