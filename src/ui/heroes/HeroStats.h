// A hero's stats as windows show them: four for the squad that he leads, six for battles in which he fights himself.
//     for (std::size_t i = 0; i < stats.size(); ++i) stats[i].Show(kHeroStats[i], kind, level);
//     const HeroStatParts life = PartsOf(EnumBuffCategory::MaxLife, *hero);  // for one of the player's heroes
//     explore->Show(*hero->GetQDTGRADE(), hero->Level);
#pragma once
#include "ui/controls/Controls.h"

namespace game {
struct HeroGradeRow;
struct HeroObj;

std::string HeroStatValue(EnumBuffCategory stat, std::int64_t heroKind, std::int64_t level);

struct HeroStatParts {
    std::string whole, ofLevel, ofRest;  // ofRest: from the hero's grade and equipment
};
HeroStatParts PartsOf(EnumBuffCategory stat, const HeroObj& hero);

struct HeroStat {
    Bound<Label> lblTitle{"lblTitle"}, lblValue{"lblValue"};
    Bound<Sprite> sprIcon{"sprIcon"};
    void Show(EnumBuffCategory stat, std::int64_t heroKind, std::int64_t level) const;
};

struct ExploreStats {
    Bound<Label> BaseDamage{"BaseDamage"}, Defense{"Defense"}, MaxLife{"MaxLife"};
    Bound<Label> CriticalRate{"CriticalRate"}, AttackSpeed{"AttackSpeed"}, AttackRange{"AttackRange"};
    void Show(const HeroGradeRow& grade, std::int64_t level) const;
};

}  // namespace game
