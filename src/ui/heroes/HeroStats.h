// One of a hero's four numbers that windows show: MaxLife, BaseDamage, Defense and CP.
//     for (std::size_t i = 0; i < stats.size(); ++i) stats[i].Show(kHeroStats[i], hero, grade);
#pragma once
#include "ui/controls/Controls.h"

namespace game {

std::string_view HeroStatTitleKey(EnumBuffCategory stat);  // empty for any other
std::string HeroStatValue(EnumBuffCategory stat, std::int64_t heroKind, std::int64_t level);

struct HeroStat {
    Bound<Label> lblTitle{"lblTitle"}, lblValue{"lblValue"};
    Bound<Sprite> sprIcon{"sprIcon"};
    void Show(EnumBuffCategory stat, std::int64_t heroKind, std::int64_t level) const;
};

}  // namespace game
