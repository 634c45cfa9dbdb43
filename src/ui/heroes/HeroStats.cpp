/*
 * Turns hero stats from the tables into text for labels. HeroStatValue needs just a kind and a
 * level and so knows no bonuses, while PartsOf takes a real hero and splits a stat into its whole,
 * the level's share and the rest. ExploreStats works out its numbers from a base and a growth per
 * level. Where a row is missing, the text functions return empty results and ExploreStats leaves
 * its labels as they are.
 */
#include "ui/heroes/HeroStats.h"

#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/Amount.h"
#include "data/shown/BuffText.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_EXPLORE_HERO_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/buffs/BuffContents.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroGrowth.h"

namespace game {

std::string HeroStatValue(EnumBuffCategory stat, std::int64_t heroKind, std::int64_t level) {
    const auto* const row = COMMON_HERO_INFO::Instance().GetTABLE(heroKind, level);
    if (!row) return {};
    // Takes the first property of this category. If the level's row has none, the result is empty.
    const auto property = std::ranges::find(row->Properties, stat, &ObjID::Category<EnumBuffCategory>);
    if (property == row->Properties.end()) return {};
    // Combat power with a base operator is shown as a plain number. Other cases go through the
    // buff text with its sign.
    if (stat == EnumBuffCategory::CP && property->GetOperator() == EnumBuffOperator::BASE) {
        return Util::BattleStatValueToString(
            static_cast<double>(ObjIDAnalyzer::FindBaseValueInBuffProperties(row->Properties, property->ContentID())));
    }
    return Util::BuffValueToString(*property, eBuffString::SHOWALLSIGN);
}

HeroStatParts PartsOf(EnumBuffCategory stat, const HeroObj& hero) {
    const HeroLevelRow* const row = hero.GetQDTTABLE();
    if (!row) return {};
    const auto property = std::ranges::find(row->Properties, stat, &ObjID::Category<EnumBuffCategory>);
    if (property == row->Properties.end()) return {};
    const std::uint64_t effect = property->ContentID();
    const BuffValue whole = BuffContents::GetHeroBuffValue(hero, effect);
    if (stat == EnumBuffCategory::CP) {
        const auto base = static_cast<double>(ObjIDAnalyzer::FindBaseValueInBuffProperties(row->Properties, effect));
        // The base goes through the hero's buffs and is rounded up: a buffed value of 1234.2 shows
        // as 1235. The third part stays empty for this stat.
        const auto points = static_cast<double>(BuffValue::CEIL(whole.Buff(base)));
        return {Util::BattleStatValueToString(points), Util::BattleStatValueToString(base), ""};
    }
    // A row may hold several values for one effect, so they are added up before being taken from
    // the whole. A whole of 30% with 12% and 8% from the level leaves 10% as the rest.
    BuffValue ofLevel;
    for (const ObjID& each : row->Properties.GetValues(effect)) ofLevel += each;
    const EnumBuffOperator how = property->GetOperator();
    const auto text = [&](const BuffValue& value) {
        // An empty value is written out as "0%", so that a part without a bonus still shows
        // something.
        return value.IsEmpty(how) ? "0%" : Util::BuffValueToString(effect, value, how);
    };
    return {text(whole), text(ofLevel), text(whole - ofLevel)};
}

void HeroStat::Show(EnumBuffCategory stat, std::int64_t heroKind, std::int64_t level) const {
    lblTitle->text = Util::GetLevelUpStatDescText(stat);
    lblValue->text = HeroStatValue(stat, heroKind, level);
    Util::SetIcon(sprIcon, stat);
}

void ExploreStats::Show(const HeroGradeRow& grade, std::int64_t level) const {
    const auto* const row = grade.GetExploreLevelInfo(level);
    const auto* const hero = COMMON_EXPLORE_HERO_INFO::Instance().GetHERO(grade.KIND);
    // Both rows are checked before the first label is written, so the labels are never half
    // updated.
    if (!row || !hero) return;
    const auto grown = [&](auto perLevel, auto base) {
        // The sum is made in floating point and cut off at the end: 1.5 per level at level 3 with
        // a base of 10 gives 14.5, shown as 14.
        const double value = perLevel * static_cast<double>(level) + static_cast<double>(base);
        return Util::MakeAmountString(static_cast<std::int64_t>(value), {.fullset = true});
    };
    BaseDamage->text = grown(row->LvATT, row->BaseATT);
    Defense->text = grown(row->LvDEF, row->BaseDEF);
    MaxLife->text = grown(row->LvLIFE, row->BaseLIFE);
    // These three depend on the hero's kind alone and are texts, not numbers that grow with the
    // level.
    CriticalRate->text = Util::Text(hero->Critical_TextKey);
    AttackSpeed->text = Util::Text(hero->AttackSpeed_TextKey);
    AttackRange->text = Util::Text(hero->AttackRange_TextKey);
}

}  // namespace game
