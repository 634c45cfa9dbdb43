// Whether the player can recruit a hero, or raise the grade of one that he has.
//     if (Util::CanRecruitHero(kind) == 0) ...
#pragma once
#include <cstdint>

#include "core/ObjID.h"
#include "model/heroes/HeroContainer.h"

namespace game::Util {

// The reasons against it, as flags; 0: it is possible. Without `checkAll` the check stops at the first reason.
namespace RecruitHero {
enum Reason : std::int64_t { Owned = 2, NoRow = 4, Requirements = 8, Consumptions = 16 };
}
std::int64_t CanRecruitHero(std::uint64_t kind, bool checkAll = false);

namespace UpgradeHero {
enum Reason : std::int64_t {
    NotOwned = 2,
    NoMaxGrade = 4,
    AtMaxGrade = 8,
    Away = 16,  // imprisoned or wounded
    NotHigher = 32,
    NoRow = 64,
    Requirements = 128,
    Consumptions = 256,
    CanCombine = 512,  // pieces are missing, but others can replace them
    Chronicle = 1024,  // the grade isn't open on this server yet
};
}
std::int64_t CanUpgradeHero(const ObjID& hero, bool checkAll = false,
                            const HeroStep& target = {});  // {}: the hero's next step
bool CanUpgradeHero(std::int64_t kind);

HeroStep HeroMaxGrade(std::int64_t kind);               // the last one in the table
HeroStep HeroMaxGradeByRequirement(std::int64_t kind);  // next step if its requirements are met, else the current one

// Whether `content` is needed to recruit a hero that the player doesn't have, or to raise one that he has.
bool IsRelatedWith_RecruitHero(const ObjID& content);
bool IsRelatedWith_HeroUpgrade(const ObjID& content);

}  // namespace game::Util
