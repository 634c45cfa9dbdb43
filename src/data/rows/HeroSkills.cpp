/*
 * Turns the skills of a hero into battle skills or buffs. Entries of the category HeroSkill are
 * resolved through COMMON_SKILL_INFO, others are only filtered by type. An empty ObjID means no
 * match, and ConvertHeroSkills drops those.
 */
#include "data/rows/HeroSkills.h"

#include "core/content/ObjIDAnalyzer.h"
#include "data/tables/COMMON_SKILL_INFO.h"

namespace game::Util {

std::int64_t GetSkillEnhanceByList(List<ObjID> enhances, const ObjID& skillID) {
    return ObjIDAnalyzer::FindInElements(enhances, skillID.ContentID()).Value2();
}

static bool IsOfType(const ObjID& skill, EnumSkillType skillType) {
    const EnumCategory category = skill.Category();
    switch (skillType) {
        case EnumSkillType::BattleSkill:
            return category == EnumCategory::BattleSkill;
        case EnumSkillType::PassiveBuff:
            return category == EnumCategory::Buff || category == EnumCategory::IndexBuff;
        default:
            return true;
    }
}

ObjID ConvertHeroSkill(const ObjID& skillID, EnumSkillType skillType, const SkillEnhances& enhances) {
    if (skillID.Category() != EnumCategory::HeroSkill) return IsOfType(skillID, skillType) ? skillID : ObjID();
    const auto* const skill = COMMON_SKILL_INFO::Instance().GetTABLE(skillID.KIND());
    if (!skill || (skillType != EnumSkillType::None && skillType != skill->SkillType)) return {};
    // Level 3 reads LinkSkills[2]. The number is unsigned, so level 0 wraps to a huge value and
    // fails the range check below.
    const std::uint64_t place = skillID.DatabaseID() - 1;  // levels count from 1
    if (place >= skill->LinkSkills.size()) return {};
    const ObjID& linked = skill->LinkSkills[place];
    // The enhancement is looked up under the hero's skill, not the linked one. An empty list still
    // replaces Value1, while no list keeps the linked skill as the table has it.
    return enhances ? linked.ModValue1(GetSkillEnhanceByList(*enhances, skillID)) : linked;
}

std::vector<ObjID> ConvertHeroSkills(List<ObjID> skills, EnumSkillType skillType, const SkillEnhances& enhances) {
    std::vector<ObjID> converted;
    for (const ObjID& skillID : skills) {
        const ObjID skill = ConvertHeroSkill(skillID, skillType, enhances);
        if (!skill.IsEmpty()) converted.push_back(skill);
    }
    return converted;
}

}  // namespace game::Util
