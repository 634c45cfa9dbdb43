// A hero's three cores: one for the hero himself, one for his equipment and one for his skills. The server keeps each
// core's level; the progress towards the next level follows from how far the hero has grown.
//     if (Util::IsCoreOpen(hero, EnumCoreType::Skill)) Show(Util::ProgressOf(hero, EnumCoreType::Skill));
#pragma once
#include "core/EnumsFwd.h"

namespace game {
struct HeroObj;

struct CoreProgress {
    int level = 0, percent = 0;  // towards the next level
    bool operator==(const CoreProgress&) const = default;

    static constexpr int kLevelsOfColor = 3, kColors = 4;  // after the last colour the first one comes again
    float Fill() const;                                    // from 0 to 1, of a gauge for the levels of one colour
    int Color() const { return level < 1 ? 0 : level / kLevelsOfColor % kColors; }
};

namespace Util {

bool AreCoresOpen();  // for any of the player's heroes
bool IsCoreOpen(const HeroObj& hero, EnumCoreType core);
CoreProgress ProgressOf(const HeroObj& hero, EnumCoreType core);
int NextCoreLevel(const HeroObj& hero, EnumCoreType core);  // the current one at the highest level; 0 without that core

}  // namespace Util
}  // namespace game
