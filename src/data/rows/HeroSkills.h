// Resolves the skills that hero rows list. Some are battle skills or buffs themselves; others name a row of
// COMMON_SKILL_INFO and a level, which lead to a battle skill or buff.
//     for (const ObjID& skill : Util::ConvertHeroSkills(grade->Skills, EnumSkillType::BattleSkill)) ...
#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "core/ObjID.h"
#include "data/loading/Rows.h"

namespace game {

// The grade at which a hero gets a skill; empty if no grade has it.
struct SkillNewAddInfo {
    ObjID ID;  // as that grade lists it
    std::int64_t Level = 0;
    std::int64_t NewAddedGrade = 0;
    std::int64_t NewAddedPiece = 0;

    bool IsEmpty() const { return ID.IsEmpty(); }
};

// `skills` is the column of the grade rows that lists the skills.
template <class Grade, class Columns>
SkillNewAddInfo FindNewAddInfo(const Rows<Grade>& grades, List<ObjID> Columns::*skills, std::uint64_t skillKIND) {
    for (const Grade& grade : grades) {
        for (const ObjID& skill : grade.*skills) {
            if (skill.IsEmpty() || skill.KIND() != skillKIND) continue;
            SkillNewAddInfo info{skill, skill.Value1(), grade.GradeLV};
            if constexpr (requires { grade.GradePiece; }) info.NewAddedPiece = grade.GradePiece;
            return info;
        }
    }
    return {};
}

namespace Util {

using SkillEnhances = std::optional<List<ObjID>>;  // how far a hero's skills are enhanced

// The battle skill or buff that a hero's skill stands for. With `enhances`, its Value1 is the skill's enhancement.
// Empty if it isn't of type `skillType`; None accepts any type.
ObjID ConvertHeroSkill(const ObjID& skillID, EnumSkillType skillType, const SkillEnhances& enhances = {});
std::vector<ObjID> ConvertHeroSkills(List<ObjID> skills, EnumSkillType skillType, const SkillEnhances& enhances = {});
std::int64_t GetSkillEnhanceByList(List<ObjID> enhances, const ObjID& skillID);  // 0 when it isn't enhanced

}  // namespace Util
}  // namespace game
