// Whether the player can have a hero, and raise one he has.
//     if (Util::CanRecruitHero(kind) == 0) ...
#pragma once
#include <cstdint>

#include "core/ObjID.h"
#include "model/heroes/HeroContainer.h"

namespace game::Util {

// Why not; 0 when he can. Without `checkAll` the first reason is enough.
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
    CanCombine = 512,  // pieces are lacking, but others can take their place
    Chronicle = 1024,  // this server's time for it hasn't come
};
}
std::int64_t CanUpgradeHero(const ObjID& hero, bool checkAll = false,
                            const HeroStep& target = {});  // {}: his next step
bool CanUpgradeHero(std::int64_t kind);

HeroStep HeroMaxGrade(std::int64_t kind);               // of the table
HeroStep HeroMaxGradeByRequirement(std::int64_t kind);  // the next one if he may take it, else the hero's own

// Whether it is of use to get a hero that he hasn't, or to raise one that he has.
bool IsRelatedWith_RecruitHero(const ObjID& content);
bool IsRelatedWith_HeroUpgrade(const ObjID& content);

}  // namespace game::Util
