// Heroes in explore battles: what they bring by their level and grade.
#pragma once
#include "data/rows/HeroSkills.h"
#include "data/tables/base/COMMON_EXPLORE_HERO_INFO.h"

namespace game {

class COMMON_EXPLORE_HERO_INFO final : public gen::COMMON_EXPLORE_HERO_INFO {
public:
    SkillNewAddInfo GetNewAddInfo(std::int64_t heroKIND, std::int64_t skillKIND) const {
        return FindNewAddInfo(GetContainerGRADE(heroKIND), &tagGRADE::BattleSkills, skillKIND);
    }
};

}  // namespace game
