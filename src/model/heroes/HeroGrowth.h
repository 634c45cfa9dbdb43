// How far heroes can rise in level, grade and skills with what the player has.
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
std::int64_t GetValue_MaxEXP(const HeroObj& hero);  // experience that the current level takes; buffs lower it
std::int64_t GetMissingEXP(const HeroObj& hero);    // experience still lacking for the next level; 0 or less: none
ObjID GetLevelUpLack(const HeroObj& hero);          // first unmet requirement of the next level; empty: all are met
bool CanRise(const HeroObj& hero);                  // whether the hero can level up, given enough experience
bool CanLevelUpHero(const ObjID& hero);
enum class BestHero { OfAll, WhoCanRise };
Ptr<const HeroObj> GetBestLvHeroObj(BestHero of);                           // null without any
bool CanBestLvHeroLevelUp(int minCastleLevel = 0, int maxCastleLevel = 0);  // 0: any castle level
bool IsHQLevelForGemLevelUp();

// What an item that gives levels does for a hero: how many levels he gains, and why not all of them.
struct LevelsByItem {
    enum Limit { None, Grade, Highest };  // Grade: it is too low; Highest: the item or the hero is at its limit
    std::int64_t levels = 0;
    Limit limit = None;
    ObjID grade;  // required by the levels, or by those that aren't gained; empty: none
};
struct ItemLevels {
    std::int64_t gain = 0, highest = 0;  // `highest`: level up to which the item can be used
};
ItemLevels LevelsOf(const ItemRow& item);
LevelsByItem GetLevelsByItem(const HeroObj& hero, const ItemLevels& item);

// What a level-up adds to a hero's CP, BaseDamage, Defense or MaxLife, in words; empty when it adds nothing.
std::string GetLevelUpStatDescText(EnumBuffCategory stat);
std::string GetLevelUpStatValueText(const HeroObj& hero, std::int64_t prevLevel, std::int64_t level,
                                    EnumBuffCategory stat);

// Grades
bool CanAnyHeroGradeUp();
bool IsHeroLimitGrade(std::int32_t grade, std::int32_t piece);  // beyond the usual grades
ObjID GetHeroConsumptionPiece(std::int64_t kind, std::int64_t nextGrade, std::int64_t nextPiece);  // empty: none

// Skills. The limit of enhancement at the hero's present grade, or of the skill itself.
enum class SkillLimit { OfGrade, OfSkill };
std::int64_t GetMaxEnhance(const ObjID& skill, const HeroObj& hero, SkillLimit limit);
bool CanSkillEnhance(const HeroObj& hero, const ObjID& skill);
bool CanSkillEnhance(const HeroObj& hero);  // any of his skills

}  // namespace Util
}  // namespace game
