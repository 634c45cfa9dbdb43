/*
 * Decides whether heroes can gain levels, grades and skill enhancements, and what that would bring
 * or cost. For levels, CanRise checks the hero's state, level limit and requirements, HasEXPFor
 * checks the experience, and CanLevelUpHero and CanBestLvHeroLevelUp combine the two.
 * GetLevelsByItem is a separate path for items that give levels outright, and doesn't look at
 * experience. The functions read the tables and the player's containers and change nothing.
 */
#include "model/heroes/HeroGrowth.h"

#include <algorithm>

#include "core/content/ObjIDAnalyzer.h"
#include "data/rows/HeroSkills.h"
#include "data/shown/BuffText.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_SKILL_INFO.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroRules.h"
#include "model/player/Requirements.h"
#include "model/player/ResourcePointContainer.h"

namespace game::Util {

// Levels

std::int64_t GetValue_MaxEXP(const HeroObj& hero) {
    const HeroLevelRow* const row = hero.GetQDTTABLE();
    constexpr auto kEffect = BuffContents::EffectID(EnumBuffCategory::ConsumeResource, EnumCategory::Hero);
    return row ? BuffContents::Unit().GetBuffedQuantity(kEffect, row->EXPMAX) : 0;
}
// The table's own figure, without the buffs that GetValue_MaxEXP applies. The row isn't checked
// here, so callers must first make sure that GetQDTTABLE isn't null.
static std::int64_t MissingEXP(const HeroObj& hero) {
    return hero.GetQDTTABLE()->EXPMAX - hero.Exp;
}
// Counts the player's stock of experience points as if it were already spent on this hero. With
// 1000 needed, 300 gained and 500 in stock, 200 are missing; with 900 in stock the result is -200.
std::int64_t GetMissingEXP(const HeroObj& hero) {
    return GetValue_MaxEXP(hero) - hero.Exp -
           User::ResourcePointContainer().GetAmount(EnumResourcePoint::CommanderOfficerExpPoint);
}
ObjID GetLevelUpLack(const HeroObj& hero) {
    const HeroLevelRow* const next = hero.GetNextQDTTABLE();
    // At the end of the table the answer is empty too, so an empty result alone doesn't mean that
    // the hero can rise.
    if (!next) return {};
    const auto lack = std::ranges::find_if(
        next->Requirements, [&](const ObjID& requirement) { return !VerifyRequirement(requirement, hero.MyObjID); });
    return lack == next->Requirements.end() ? ObjID() : *lack;
}
bool CanRise(const HeroObj& hero) {
    if (hero.HeroState == EnumHeroState::Imprisoned || hero.HeroState == EnumHeroState::Wounded) return false;
    // The level limit has to be checked as well, since GetLevelUpLack finds nothing lacking where
    // there is no next level.
    return hero.Level < COMMON_HERO_INFO::Instance().GetHeroMaxLevel(hero.Kind()) && GetLevelUpLack(hero).IsEmpty();
}
static bool HasEXPFor(const HeroObj& hero) {
    return hero.GetQDTTABLE() &&
           User::ResourcePointContainer().GetAmount(EnumResourcePoint::CommanderOfficerExpPoint) >= MissingEXP(hero);
}
bool CanLevelUpHero(const ObjID& id) {
    const auto hero = User::HeroContainer().GetData(id);
    return hero && CanRise(*hero) && HasEXPFor(*hero);
}
Ptr<const HeroObj> GetBestLvHeroObj(BestHero of) {
    Ptr<const HeroObj> best;
    for (const auto& [id, hero] : User::HeroContainer().Repository()) {
        if (best && hero->Level < best->Level) continue;  // first, as this saves most of the table lookups
        if (of == BestHero::WhoCanRise && !CanRise(*hero)) continue;
        // MissingEXP needs the level rows of both heroes, so without them the hero found first
        // stays.
        const bool isEven = best && best->Level == hero->Level && best->GetQDTTABLE() && hero->GetQDTTABLE();
        // Between heroes of the same level the one who lacks more experience wins: of two at level
        // 20 that lack 300 and 500, the second is chosen. On a full tie the first one found stays.
        if (!best || hero->Level > best->Level || (isEven && MissingEXP(*hero) > MissingEXP(*best))) best = hero;
    }
    return best;
}
bool CanBestLvHeroLevelUp(int minCastleLevel, int maxCastleLevel) {
    const int level = User::CastleLevel();
    if (level < minCastleLevel || (maxCastleLevel > 0 && level > maxCastleLevel)) return false;
    const auto best = GetBestLvHeroObj(BestHero::WhoCanRise);
    // Only the chosen hero's experience is checked; another hero who could afford his level isn't
    // considered.
    return best && HasEXPFor(*best);
}
bool IsHQLevelForGemLevelUp() {
    return User::CastleLevel() >= COMMON_CONST_INFO::HERO_GEM_LEVEL_UP_MIN_HQ_LEVEL;
}

// The item's HeroLevelUp property holds the gain in Value1 and the highest level in Value2. An
// item without it yields zeros, for which GetLevelsByItem grants no levels.
ItemLevels LevelsOf(const ItemRow& item) {
    const auto gain = std::ranges::find(item.Properties, EnumCategory::HeroLevelUp, &ObjID::Category<EnumCategory>);
    return gain == item.Properties.end() ? ItemLevels() : ItemLevels{gain->Value1(), gain->Value2()};
}
// Finds the most levels that the hero can gain at once. One level may require a grade that the levels after it don't.
LevelsByItem GetLevelsByItem(const HeroObj& hero, const ItemLevels& item) {
    const auto& heroes = COMMON_HERO_INFO::Instance();
    struct Try {
        LevelsByItem::Limit limit = LevelsByItem::Highest;
        ObjID grade;
    };
    const auto attempt = [&](std::int64_t levels) {
        const HeroLevelRow* const row = heroes.GetTABLE(hero.Kind(), hero.Level + levels);
        // A default Try has the limit Highest, so a level beyond the table counts as the hero's
        // own limit.
        if (!row) return Try();
        const auto grade = std::ranges::find(row->Requirements, EnumCategory::Awaken, &ObjID::Category<EnumCategory>);
        Try result{LevelsByItem::None, grade == row->Requirements.end() ? ObjID() : *grade};
        if (hero.Level + levels > item.highest) result.limit = LevelsByItem::Highest;
        // Tested last, so a grade that is too low takes precedence over the item's limit when both
        // apply.
        if (!VerifyRequirement(result.grade, hero.MyObjID)) result.limit = LevelsByItem::Grade;
        return result;
    };
    const std::int64_t room = std::max<std::int64_t>(item.highest - hero.Level, 0);
    // Without room the hero is already at or above the item's highest level. An item that gives no
    // levels is no limit, hence None.
    if (item.gain < 1 || room < 1) return {.limit = room < 1 ? LevelsByItem::Highest : LevelsByItem::None};
    const Try all = attempt(item.gain);
    Try last = all;
    std::int64_t levels = item.gain;
    // Goes down from the full gain until a target level is allowed. It can't stop at the first
    // refusal, as a lower level may need a grade that the hero has. For a hero at level 18, an
    // item with a gain of 5 and a highest level of 20 fails at 23, then skips straight to a gain
    // of 2, since `room` rules out all above it.
    while (last.limit != LevelsByItem::None && levels > 0) {
        levels = std::min(levels - 1, room);
        if (levels > 0) last = attempt(levels);
    }
    // If some levels are gained, the limit tells why the full gain failed; if none are, it tells
    // why even a single level failed. The grade comes from the full attempt when that one lacked
    // it, otherwise from the last attempt.
    return {levels, levels > 0 ? all.limit : last.limit, all.limit == LevelsByItem::Grade ? all.grade : last.grade};
}

std::string GetLevelUpStatDescText(EnumBuffCategory stat) {
    switch (stat) {
        case EnumBuffCategory::BaseDamage:
            return Text("BATTLE_STAT_INFORMATION_032");
        case EnumBuffCategory::Defense:
            return Text("BATTLE_STAT_INFORMATION_033");
        case EnumBuffCategory::MaxLife:
            return Text("BATTLE_STAT_INFORMATION_031");
        case EnumBuffCategory::CP:
            return Text("BATTLE_STAT_INFORMATION_001");
        default:
            return {};
    }
}
static ObjID PropertyOf(const BuffProperties& properties, EnumBuffCategory stat) {
    const auto property = std::ranges::find(properties, stat, &ObjID::Category<EnumBuffCategory>);
    return property == properties.end() ? ObjID() : *property;
}
// Command points include what the hero's equipment and grade add. Other stats are just what the level itself adds, and
// 0 unless the hero's grade changes the stat with the same operator.
static std::int64_t StatAt(const HeroObj& hero, const HeroLevelRow& row, EnumBuffCategory stat) {
    const ObjID property = PropertyOf(row.Properties, stat);
    if (property.IsEmpty()) return 0;
    if (stat != EnumBuffCategory::CP) {
        const HeroGradeRow* const grade = hero.GetQDTGRADE();
        const EnumBuffOperator how = property.GetOperator();
        // Without a grade row there is nothing to compare with, and the level's value counts.
        const bool counts = !grade || PropertyOf(grade->Properties, stat).GetOperator() == how;
        return counts && how != EnumBuffOperator::BASE ? property.GetValue() : 0;
    }
    const std::uint64_t effect = property.ContentID();
    const auto base = static_cast<double>(ObjIDAnalyzer::FindBaseValueInBuffProperties(row.Properties, effect));
    // The buffs work on the whole base, so the difference between two levels includes their share.
    // If they added half, bases of 1000 and 1100 would become 1500 and 1650, a gain of 150 instead
    // of 100.
    return BuffValue::Modify(BuffValue::eModifier::CEIL, BuffContents::GetHeroBuffValue(hero, effect).Buff(base));
}
std::string GetLevelUpStatValueText(const HeroObj& hero, std::int64_t prevLevel, std::int64_t level,
                                    EnumBuffCategory stat) {
    const HeroLevelRow* const before = COMMON_HERO_INFO::Instance().GetTABLE(hero.Kind(), prevLevel);
    const HeroLevelRow* const now = COMMON_HERO_INFO::Instance().GetTABLE(hero.Kind(), level);
    // The two levels needn't be neighbours, as each value stands for its level as a whole. If
    // either row is missing the gain is 0 and the text stays empty.
    const std::int64_t gain = before && now ? StatAt(hero, *now, stat) - StatAt(hero, *before, stat) : 0;
    if (gain <= 0) return {};
    return stat == EnumBuffCategory::CP ? BattleStatValueToString(static_cast<double>(gain))
                                        : BuffValueToString(BuffContents::EffectID(stat), gain, EnumBuffOperator::NONE);
}

// Grades

bool CanAnyHeroGradeUp() {
    return User::HeroContainer().Exists([](const HeroObj& hero) {
        const std::int64_t reasons = CanUpgradeHero(hero.MyObjID);
        // Compares the whole result, so CanCombine is accepted just when it is the sole reason.
        return reasons == 0 || reasons == UpgradeHero::CanCombine;
    });
}
bool IsHeroLimitGrade(std::int32_t grade, std::int32_t piece) {
    const std::int64_t usual = COMMON_HERO_GRADE_INFO::DEFAULT_GRADE_LEVEL;
    // The default grade itself is split by piece: with defaults of 5 and 0, 5/0 would still be
    // usual, while 5/1 and 6/0 would be beyond.
    return grade > usual || (grade == usual && piece > COMMON_HERO_GRADE_INFO::DEFAULT_GRADE_PIECE);
}
ObjID GetHeroConsumptionPiece(std::int64_t kind, std::int64_t nextGrade, std::int64_t nextPiece) {
    const HeroGradeRow* const row = COMMON_HERO_INFO::Instance().GetGRADE(kind, nextGrade, nextPiece);
    if (!row) return {};
    const auto piece = std::ranges::find_if(row->Consumptions, [](const ObjID& price) {
        // The category is tested before the lookup, because the KIND of another sort of price
        // doesn't name a row of the item table.
        const ItemRow* const item =
            price.Category() == EnumCategory::Item ? COMMON_ITEM_INFO::Instance().GetTABLE(price.KIND()) : nullptr;
        return item && item->Type == EnumItemType::PIECE;
    });
    return piece == row->Consumptions.end() ? ObjID() : *piece;
}

// Skills

static std::int64_t MaxEnhanceOf(const ObjID& skill) {
    // The limit lies in a different place for each sort of skill: a battle skill has it in its
    // row, an indexed buff has as many levels as its index is deep, and a plain buff can't be
    // enhanced. The remaining sorts share one default.
    switch (skill.Category()) {
        case EnumCategory::BattleSkill: {
            const auto* const row =
                COMMON_BATTLE_SKILL_INFO::Instance().GetTABLE(static_cast<std::int64_t>(skill.KIND()));
            return row ? row->MaxEnhance : 0;
        }
        case EnumCategory::Buff:
            return 0;
        case EnumCategory::IndexBuff: {
            const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(skill);
            return buff && buff->GetRef() ? buff->GetRef()->GetIndexDepth() : 0;
        }
        default:
            return COMMON_SKILL_INFO::DEFAULT_SKILL_ENHANCE_LEVEL;
    }
}
std::int64_t GetMaxEnhance(const ObjID& skill, const HeroObj& hero, SkillLimit limit) {
    // The skill is converted first, as the category of the result decides where MaxEnhanceOf
    // looks.
    const std::int64_t most = MaxEnhanceOf(ConvertHeroSkill(skill, EnumSkillType::None));
    const HeroGradeRow* const grade = limit == SkillLimit::OfGrade ? hero.GetQDTGRADE() : nullptr;
    // A MaxSkillLevel of 0 means that the grade sets no cap. For a skill that allows 10, a cap of
    // 5 gives 5 and a cap of 0 gives 10; a hero without a grade row also gets the skill's own
    // limit.
    return grade && grade->MaxSkillLevel != 0 ? std::min<std::int64_t>(grade->MaxSkillLevel, most) : most;
}
bool CanSkillEnhance(const HeroObj& hero, const ObjID& skill) {
    return hero.GetSkillEnhance(skill) < GetMaxEnhance(skill, hero, SkillLimit::OfGrade);
}
// The skills come from the row of the hero's grade, so without that row the answer is no.
bool CanSkillEnhance(const HeroObj& hero) {
    const HeroGradeRow* const grade = hero.GetQDTGRADE();
    return grade &&
           std::ranges::any_of(grade->Skills, [&](const ObjID& skill) { return CanSkillEnhance(hero, skill); });
}

}  // namespace game::Util
