// Texts that describe skills. Each has up to four places, which are filled with values from other tables.
//     if (const auto* tooltip = CLIENT_SKILL_TOOLTIP_INFO::Instance().GetTABLE(skill->Desc)) {
//         lblSkill->text = tooltip->GetSkillDesc({.skillRevise = revise, .enhance = 2, .qdtBattleSkill = skill});
//     }
#pragma once
#include <string>

#include "core/EnumsFwd.h"
#include "data/tables/base/CLIENT_SKILL_TOOLTIP_INFO.h"

namespace game {

struct BattleSkillRow;

struct SkillState {
    float skillRevise = 1;                           // the factor of the hero's level
    int enhance = 0;                                 // how far the skill is enhanced
    const BattleSkillRow* qdtBattleSkill = nullptr;  // names the value that enhancing raises; null: only buffs grow
};

enum class SkillLevels { Hidden, Shown };

struct SkillTooltipRow final : gen::CLIENT_SKILL_TOOLTIP_INFO_TABLE {
    struct Reference {
        List<EnumSkillReferenceType> types;  // the values are multiplied
        List<std::int32_t> kinds;            // for each type, the row in its table
        std::string_view textKey;
    };
    Reference GetReference(int place) const;  // place: 1 to 4; others are empty

    // SkillLevels::Shown adds a line for each value that changes with the level, and marks the value of this row.
    std::string GetSkillDesc(const SkillState& state = {}, SkillLevels levels = SkillLevels::Hidden) const;
    std::string GetReferenceValue(int place, const SkillState& state = {}) const;
};

class CLIENT_SKILL_TOOLTIP_INFO final : public gen::CLIENT_SKILL_TOOLTIP_INFO<SkillTooltipRow> {};

}  // namespace game
