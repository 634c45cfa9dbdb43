// How far heroes can rise with what the player has: in level, grade and skills.
//     if (Util::CanLevelUpHero(hero)) ...
#pragma once
#include <cstdint>
#include <string>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "core/Ptr.h"

namespace game {
struct HeroObj;
struct ItemRow;

namespace Util {

// Levels
std::int64_t GetValue_MaxEXP(const HeroObj& hero);  // experience that fills his level, as buffs lower it
std::int64_t GetMissingEXP(const HeroObj& hero);    // that the player still lacks for the next level; 0 or less: none
ObjID GetLevelUpLack(const HeroObj& hero);          // the first requirement that isn't met; empty when all are
bool CanRise(const HeroObj& hero);                  // with enough experience
bool CanLevelUpHero(const ObjID& hero);
enum class BestHero { OfAll, WhoCanRise };
Ptr<const HeroObj> GetBestLvHeroObj(BestHero of);                           // null without any
bool CanBestLvHeroLevelUp(int minCastleLevel = 0, int maxCastleLevel = 0);  // 0: any
bool IsHQLevelForGemLevelUp();

// An item that gives levels: how many a hero gets, and why not all of them.
struct LevelsByItem {
    enum Limit { None, Grade, Highest };  // he needs another grade; the item or he himself goes no further
    std::int64_t levels = 0;
    Limit limit = None;
    ObjID grade;  // that the levels require, or those that he doesn't get; empty when they require none
};
struct ItemLevels {
    std::int64_t gain = 0, highest = 0;  // up to which it can be used
};
ItemLevels LevelsOf(const ItemRow& item);
LevelsByItem GetLevelsByItem(const HeroObj& hero, const ItemLevels& item);

// What another level brings him, in words: of CP, BaseDamage, Defense and MaxLife. Empty when it brings nothing.
std::string GetLevelUpStatDescText(EnumBuffCategory stat);
std::string GetLevelUpStatValueText(const HeroObj& hero, std::int64_t prevLevel, std::int64_t level,
                                    EnumBuffCategory stat);

// Grades
bool CanAnyHeroGradeUp();
bool IsHeroLimitGrade(std::int32_t grade, std::int32_t piece);  // beyond the usual ones
ObjID GetHeroConsumptionPiece(std::int64_t kind, std::int64_t nextGrade, std::int64_t nextPiece);  // empty: none

// Skills. As his grade allows, or at all.
enum class SkillLimit { OfGrade, OfSkill };
std::int64_t GetMaxEnhance(const ObjID& skill, const HeroObj& hero, SkillLimit limit);
bool CanSkillEnhance(const HeroObj& hero, const ObjID& skill);
bool CanSkillEnhance(const HeroObj& hero);  // any

}  // namespace Util
}  // namespace game
