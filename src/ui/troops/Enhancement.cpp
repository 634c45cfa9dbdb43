/*
 * Works out what raising one stat of a unit by a grade changes and costs, and fills rows of
 * widgets with it. A unit and stat become a list of targets, each target gives a key into
 * COMMON_UNIT_BUFF_INFO, and each key is read at the present grade and the one after. The
 * constructor merges these steps into lines, costs and a rate. ShowLines only places finished
 * lines and reads no tables.
 */
#include "ui/troops/Enhancement.h"

#include <algorithm>

#include "data/loading/QdtManager.h"
#include "data/shown/Amount.h"
#include "data/shown/BuffText.h"
#include "data/shown/ContentLook.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_UNIT_BUFF_INFO.h"
#include "model/User.h"
#include "model/troops/UnitStatContainer.h"

namespace game {

using enum EnumBuffCategory;
using Step = COMMON_UNIT_BUFF_INFO::tagTABLE;

// What a stat belongs to: for damage the unit's attacks, otherwise the unit itself.
static std::vector<std::uint64_t> TargetsOf(const ObjID& unit, EnumBuffCategory stat) {
    // Stats other than the two damage ones give exactly one target. The attack list can be empty,
    // with no row or only empty attack ids, so callers check before they index.
    if (stat != BaseDamage && stat != CriticalDamage) return {unit.ContentID()};
    const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(unit);
    std::vector<std::uint64_t> attacks;
    for (const ObjID& attack : row ? row->GetAttacks() : List<ObjID>()) {
        if (!attack.IsEmpty()) attacks.push_back(attack.ContentID());
    }
    return attacks;
}
static std::int64_t KeyOf(std::uint64_t target, EnumBuffCategory stat) {
    return COMMON_UNIT_BUFF_INFO::Instance().GetKey(target, stat);
}
static const Step* StepOf(std::uint64_t target, EnumBuffCategory stat, std::uint32_t grade) {
    return COMMON_UNIT_BUFF_INFO::Instance().GetTABLE(KeyOf(target, stat), grade);
}

std::uint32_t Enhancement::GradeOf(const ObjID& unit, EnumBuffCategory stat) {
    const auto targets = TargetsOf(unit, stat);
    if (targets.empty()) return 0;
    // One target is enough to ask, as the stats of a unit rise together. The id is built just like
    // the entries of `stats`.
    return User::UnitStatContainer().GetEnhanceLv(
        ObjID::MakeContentID(EnumCategory::UnitStat, KeyOf(targets.back(), stat)));
}

static std::string_view NameOf(std::uint64_t target, EnumBuffCategory stat, EnumCategory units) {
    if (stat == CriticalDamage) return "BATTLE_STAT_INFORMATION_034";
    if (stat == Defense) return "BATTLE_STAT_INFORMATION_006";
    if (stat == MaxLife) return "BATTLE_STAT_INFORMATION_005";
    // Only aircraft damage is named by weapon, which tells the lines of different attacks apart;
    // other units use one name for all.
    if (units != EnumCategory::Aircraft) return "BATTLE_STAT_INFORMATION_035";
    const auto* const attack =
        COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(static_cast<std::int64_t>(ObjID::GetKIND(target)));
    const WeaponTypes weapon = attack ? attack->WeaponType() : WeaponTypes();
    return weapon == WeaponTypes::WEAPON_SHOOTING  ? "BATTLE_STAT_INFORMATION_037"
           : weapon == WeaponTypes::WEAPON_MISSILE ? "BATTLE_STAT_INFORMATION_036"
                                                   : "";
}
static std::string TitleOf(const ObjID& unit, EnumBuffCategory stat) {
    const std::string_view key = stat == BaseDamage       ? "COMMON_UNIT_UPGRADE_NAME_DAMAGE"
                                 : stat == CriticalDamage ? "COMMON_UNIT_UPGRADE_NAME_PENTRATION"
                                 : stat == Defense        ? "COMMON_UNIT_UPGRADE_NAME_DEFENSE"
                                                          : "COMMON_UNIT_UPGRADE_NAME_LIFE";
    return Util::TextFormat("COMMON_UNIT_UPGRADE_POPUP_TITLE", Util::TextFormat(key, Util::GetNameFrom(unit)));
}

static std::string OrNothing(std::uint32_t value) {
    return value ? Util::WholeAmount(value) : Util::Text("COMMON_UI_EMPTY");
}

using Buffs = std::vector<std::pair<std::string, std::string>>;  // names with values
static Buffs BuffsOf(const Step* step) {
    Buffs buffs;
    for (const ObjID& id : step ? step->GroupBuffs : List<ObjID>()) {
        const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(id);
        if (buff) buffs.emplace_back(Util::BuffTitleString(buff), Util::BuffValueToString(buff));
    }
    return buffs;
}
static std::vector<Enhancement::Line> GroupLines(const Step* now, const Step* next) {
    const Buffs had = BuffsOf(now);
    std::vector<Enhancement::Line> lines;
    // The next step decides which buffs are listed, and titles match them to the present ones. If
    // `now` has A 5% and `next` has A 8% and B 2%, A goes from 5% to 8%, while B starts from the
    // empty text with `kept` empty. A buff found only in `now` gets no line. Without a next step
    // the present buffs are listed, with the same value on both sides.
    for (const auto& [name, value] : next ? BuffsOf(next) : had) {
        const auto before = std::ranges::find(had, name, &Buffs::value_type::first);
        const std::string kept = before == had.end() ? std::string() : before->second;
        lines.push_back({name,
                         Util::TextFormat("COMMON_UNIT_UPGRADE_ARM_PRESENT_BUFF_VALUE",
                                          kept.empty() ? Util::Text("COMMON_UI_EMPTY") : kept),
                         Util::TextFormat("COMMON_UNIT_UPGRADE_ARM_NEXT_BUFF_VALUE", value), kept});
    }
    return lines;
}

Enhancement::Enhancement(const ObjID& unit, EnumBuffCategory stat, std::uint32_t grade)
    : grade(grade), title(TitleOf(unit, stat)) {
    const auto targets = TargetsOf(unit, stat);
    // Without targets only grade and title are set; the rest keeps its defaults, so isHighest
    // stays false.
    if (targets.empty()) return;
    isHighest = grade >= COMMON_UNIT_BUFF_INFO::Instance().GetMaxLevel(targets[0], stat);
    for (const std::uint64_t target : targets) {
        stats.push_back(ObjID::MakeContentID(EnumCategory::UnitStat, KeyOf(target, stat)));
        const Step* const now = StepOf(target, stat, grade);
        const Step* const next = StepOf(target, stat, grade + 1);
        for (const ObjID& cost : next ? next->Consumptions : List<ObjID>()) {
            // Costs of the same content are added up over the targets: attacks asking 100 and 50
            // of one material leave one entry of 150.
            const auto same = std::ranges::find(costs, cost.ContentID(), &ObjID::ContentID);
            if (same == costs.end()) {
                costs.emplace_back(cost.ContentID(), cost.Value1());
            } else {
                same->SetValue1(same->Value1() + cost.Value1());
            }
        }
        // Critical damage has one name for all attacks, so for aircraft the first attack with a
        // present step stands for the others. The skip comes after `stats` and `costs` are filled,
        // because those still cover each attack.
        const bool isOneForAll = stat == CriticalDamage && unit.Category() == EnumCategory::Aircraft;
        if (!now || (isOneForAll && !figures.empty())) continue;
        const std::uint32_t then = next ? next->EnhanceValue : 0;
        figures.push_back(
            {Util::Text(NameOf(target, stat, unit.Category())),
             Util::TextFormat("COMMON_UNIT_UPGRADE_PRESENT_BUFF_VALUE", OrNothing(now->EnhanceValue)),
             Util::TextFormat("COMMON_UNIT_UPGRADE_NEXT_BUFF_VALUE", OrNothing(then)),
             Util::TextFormat("COMMON_UNIT_UPGRADE_PRESENT_BUFF_VALUE", Util::WholeAmount(now->EnhanceValue))});
    }
    // Rate and group buffs come from the first target alone, unlike the summed costs. Without a
    // next step the rate is 0.
    const Step* const next = StepOf(targets[0], stat, grade + 1);
    rate = next ? next->Rate : 0;
    groupBuffs = GroupLines(StepOf(targets[0], stat, grade), next);
}

void ShowLines(const BoundGroups<EnhancementLine>& places, const std::vector<Enhancement::Line>& lines, bool changes) {
    std::size_t shown = 0;
    for (const Enhancement::Line& line : lines) {
        if (shown == places.size()) break;
        // A skipped line takes no place, so no gaps appear: three lines, one with an empty `kept`,
        // fill places 0 and 1, and the last loop hides the rest.
        if (!changes && line.kept.empty()) continue;
        const EnhancementLine& place = places[shown];
        places.objectAt(shown++).setActive(true);
        place.lbl_buffName->text = line.name;
        place.lbl_buffCurrentValue->text = line.now;
        // Without changes this label carries the present value, since the current-value label sits
        // under go_BuffLeftValue and is hidden with it.
        place.lbl_buffNextValue->text = changes ? line.next : line.kept;
        place.go_BuffArrow->setActive(changes);
        place.go_BuffLeftValue->setActive(changes);
    }
    for (; shown < places.size(); ++shown) places.objectAt(shown).setActive(false);
}

}  // namespace game
