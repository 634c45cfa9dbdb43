// A hero's three cores: one for himself, one for what he wears, one for his skills. Each has a level that the server
// keeps, and is on its way to the next one as he grows.
//     if (Util::IsCoreOpen(hero, EnumCoreType::Skill)) Show(Util::ProgressOf(hero, EnumCoreType::Skill));
#pragma once
#include "core/EnumsFwd.h"

namespace game {
struct HeroObj;

struct CoreProgress {
    int level = 0, percent = 0;  // towards the next level
    bool operator==(const CoreProgress&) const = default;

    static constexpr int kLevelsOfColor = 3, kColors = 4;  // which come again and again
    float Fill() const;                                    // of a gauge that holds the levels of one colour
    int Color() const { return level < 1 ? 0 : level / kLevelsOfColor % kColors; }
};

namespace Util {

bool AreCoresOpen();  // for any of the player's heroes
bool IsCoreOpen(const HeroObj& hero, EnumCoreType core);
CoreProgress ProgressOf(const HeroObj& hero, EnumCoreType core);
int NextCoreLevel(const HeroObj& hero, EnumCoreType core);  // the same at the highest; 0 for a core that he hasn't got

}  // namespace Util
}  // namespace game
