/*
 * Picks out the hero skills whose passive buff has one of the wanted effects. The overload for a
 * hero kind finds the skills of the player's hero by his grade and hands them to the overload for
 * a list, which does the filtering.
 */
#include "model/heroes/ModeHero.h"

#include <algorithm>

#include "data/rows/HeroSkills.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"

namespace game {

std::string ModeSkill::Name() const {
    // Needs buff to be set, as it is in the entries that GetModeSkills returns.
    return Util::Text(buff->GetName());
}

std::vector<ModeSkill> Util::GetModeSkills(List<ObjID> skills, std::span<const EnumBuffCategory> effects) {
    std::vector<ModeSkill> helping;
    for (const ObjID& skill : skills) {
        const ObjID buffID = ConvertHeroSkill(skill, EnumSkillType::PassiveBuff);
        const IQDTBuff* const buff = buffID.IsEmpty() ? nullptr : COMMON_BUFF_INFO::Instance().GetQDTBuffData(buffID);
        if (!buff) continue;
        const BuffProperties& properties = buff->GetProperties();
        // Takes the first matching property only, so a skill whose buff has two wanted effects is
        // still listed once.
        const auto property = std::ranges::find_if(properties, [&](const ObjID& id) {
            return std::ranges::find(effects, id.Category<EnumBuffCategory>()) != effects.end();
        });
        if (property == properties.end()) continue;
        // A skill listed without a level counts as level 1.
        helping.push_back({skill, std::max<std::int64_t>(skill.Value1(), 1), buff, *property});
    }
    return helping;
}
std::vector<ModeSkill> Util::GetModeSkills(std::int64_t heroKind, std::span<const EnumBuffCategory> effects) {
    const auto hero = User::HeroContainer().FindHeroByKind(heroKind);
    const HeroGradeRow* const grade =
        hero ? COMMON_HERO_INFO::Instance().GetGRADE(heroKind, hero->GradeLevel, 0) : nullptr;
    return grade ? GetModeSkills(grade->Skills, effects) : std::vector<ModeSkill>();
}

}  // namespace game
