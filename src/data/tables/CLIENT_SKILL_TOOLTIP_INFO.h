// What skills do, in words. Such a text has up to four places, and each is filled with values of other tables.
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
    const BattleSkillRow* qdtBattleSkill = nullptr;  // tells which value grows with that; without it, those of buffs
};

enum class SkillLevels { Hidden, Shown };

struct SkillTooltipRow final : gen::CLIENT_SKILL_TOOLTIP_INFO_TABLE {
    struct Reference {
        List<EnumSkillReferenceType> types;  // the values are multiplied
        List<std::int32_t> kinds;            // of each the row in its table
        std::string_view textKey;
    };
    Reference GetReference(int place) const;  // from 1; beyond 4 there is nothing

    // With the levels, each value that changes with them follows in a line of its own, this row's marked.
    std::string GetSkillDesc(const SkillState& state = {}, SkillLevels levels = SkillLevels::Hidden) const;
    std::string GetReferenceValue(int place, const SkillState& state = {}) const;
};

class CLIENT_SKILL_TOOLTIP_INFO final : public gen::CLIENT_SKILL_TOOLTIP_INFO<SkillTooltipRow> {};

}  // namespace game
