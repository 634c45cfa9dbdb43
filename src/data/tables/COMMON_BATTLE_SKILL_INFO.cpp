/*
 * Checks one skill against its tooltip row and logs the first problem found; it changes nothing.
 */
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"

#include "core/Enums.h"
#include "core/QDebug.h"
#include "data/tables/CLIENT_SKILL_TOOLTIP_INFO.h"

namespace game {

void COMMON_BATTLE_SKILL_INFO::VerifyEnhanceTooltipType(const tagTABLE& skill) {
    if (skill.EnhanceType == EnumSkillReferenceType::none || skill.Desc.empty()) return;
    // Places count from 1, so 0 means that none was given.
    if (skill.TooltipTypeOrder < 1) {
        QDebug::LogError("common_Battle_skill_info.qdt | TooltipTypeOrder is Empty! KIND : {0}", skill.KIND);
        return;
    }
    const auto* const tooltip = CLIENT_SKILL_TOOLTIP_INFO::Instance().GetTABLE(skill.Desc);
    if (!tooltip) {
        QDebug::LogError("common_Battle_skill_info.qdt | Could not be found Key! KIND : {0}, KEY : {1}", skill.KIND,
                         skill.Desc);
        return;
    }
    // Only the first type is compared, because GetTooltipValueToString also looks at that one
    // alone when it decides whether to apply the enhancement.
    const List<EnumSkillReferenceType> types = tooltip->GetReference(skill.TooltipTypeOrder).types;
    if (!types.empty() && types.front() == skill.EnhanceType) return;
    QDebug::LogError("common_Battle_skill_info.qdt | The EnhanceType does not match! KIND : {0}", skill.KIND);
}

}  // namespace game
