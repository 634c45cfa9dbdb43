// The skills that heroes bring into battle.
#pragma once
#include "data/tables/base/COMMON_BATTLE_SKILL_INFO.h"

namespace game {

struct BattleSkillRow final : gen::COMMON_BATTLE_SKILL_INFO_TABLE {
    ObjID GetSkillGuide() const { return SkillGuide.empty() ? ObjID() : SkillGuide.front(); }  // the line for aiming
};

class COMMON_BATTLE_SKILL_INFO final : public gen::COMMON_BATTLE_SKILL_INFO<BattleSkillRow> {
public:
    // For people who edit tables: logs an error if the tool tip doesn't show the value that enhancing raises.
    static void VerifyEnhanceTooltipType(const tagTABLE& skill);
};

}  // namespace game
