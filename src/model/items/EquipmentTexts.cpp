/*
 * Turns the stats and skills of equipment into pairs of a name and a value. A hero's piece is
 * described by the Properties of its row, in a fixed choice of stats, and a commander's by its
 * skills, which are resolved to buffs and then to text. GetAwakenOptionText works on two lists of
 * skills and matches them by the style of their buffs, so that a change appears in the line of the
 * skill it affects. Where a row is missing or the player doesn't hold the piece, the functions
 * leave lines out or return none.
 */
#include "model/items/EquipmentTexts.h"

#include <algorithm>
#include <span>

#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/InventoryContainer.h"

namespace game::Util {

using Lines = std::vector<BuffLine>;

static constexpr eBuffString kLook = eBuffString::SHOWALLSIGN | eBuffString::DECIMAL_1;

static std::string Green(const std::string& text) {
    return MakeLabelColorBBCodeText(text, FONT_COLOR::GREEN_1);
}

static void Append(Lines& lines, Lines&& more) {
    std::ranges::move(more, std::back_inserter(lines));
}
static void AppendSkills(Lines& lines, std::span<const ObjID> skills) {
    for (const ObjID& skill : skills) {
        Append(lines, BuffAllToString(COMMON_BUFF_INFO::Instance().GetQDTBuffData(skill), kLook));
    }
}

Lines GetSkillText(List<ObjID> skills) {
    Lines lines;
    AppendSkills(lines, skills);
    return lines;
}

static Lines HeroLines(const BuffProperties& properties) {
    struct Stat {
        EnumBuffCategory what;
        std::string_view name;
    };
    // The order here is the order of the lines. Properties of other categories aren't shown.
    static constexpr Stat kStats[] = {{EnumBuffCategory::CP, "BATTLE_STAT_INFORMATION_001"},
                                      {EnumBuffCategory::MaxLife, "BATTLE_STAT_INFORMATION_031"},
                                      {EnumBuffCategory::BaseDamage, "BATTLE_STAT_INFORMATION_032"},
                                      {EnumBuffCategory::Defense, "BATTLE_STAT_INFORMATION_033"}};
    Lines lines;
    for (const Stat& stat : kStats) {
        const auto property = std::ranges::find(properties, stat.what, &ObjID::Category<EnumBuffCategory>);
        if (property == properties.end()) continue;
        // CP with the BASE operator is an absolute amount, so it is written as a plain stat value
        // found through its content ID. The other cases go through the buff formatter, which adds
        // the sign.
        const bool isAmount = stat.what == EnumBuffCategory::CP && property->GetOperator() == EnumBuffOperator::BASE;
        const std::string value =
            isAmount ? BattleStatValueToString(static_cast<double>(
                           ObjIDAnalyzer::FindBaseValueInBuffProperties(properties, property->ContentID())))
                     : BuffValueToString(*property, eBuffString::SHOWALLSIGN);
        const std::string name = Text(stat.name);
        // A line is dropped when either half is empty, so no name stands without its value.
        if (!name.empty() && !value.empty()) lines.push_back({name, value});
    }
    return lines;
}

Lines GetEquipmentOptionText(const ObjID& piece) {
    const auto held = User::EquipInventoryContainer().GetData(piece);
    return held ? GetEquipmentOptionText(piece, held->Level) : Lines();
}
// The level needn't be the one the piece has, which allows a look at another level. The piece
// needn't be held either; in that case just the skills of the row are listed.
Lines GetEquipmentOptionText(const ObjID& piece, std::int64_t level) {
    const auto* const row = COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(static_cast<std::int64_t>(piece.KIND()), level);
    if (!row) return {};
    if (!row->IsCommanderEquip()) return HeroLines(row->Properties);
    Lines lines;
    AppendSkills(lines, row->Skills);
    // The piece's own skills follow those of its kind and don't depend on the level asked for.
    if (const auto held = User::EquipInventoryContainer().GetData(piece)) AppendSkills(lines, held->Skills);
    return lines;
}

Lines GetAwakenOptionText(List<ObjID> skills, List<ObjID> awakenSkills, std::int64_t awakenLv, AwakenText text) {
    const auto& table = COMMON_BUFF_INFO::Instance();
    std::vector<const IQDTBuff*> awakened, left;
    for (const ObjID& skill : awakenSkills) {
        // The skills are looked up with awakenLv in place of their own Value1. Those without a
        // buff are left out.
        if (const IQDTBuff* const buff = table.GetQDTBuffData(skill.ModValue1(awakenLv))) awakened.push_back(buff);
    }
    // Starts with all the awakened buffs and loses those that match a skill. What remains is new
    // with the awakening and is listed at the end.
    left = awakened;

    Lines lines;
    for (const ObjID& skill : skills) {
        const IQDTBuff* const base = table.GetQDTBuffData(skill);
        if (!base) continue;
        // The search goes through `awakened`, not `left`, so two skills of the same style can both
        // find the same awakened buff.
        const auto same = std::ranges::find_if(
            awakened, [&](const IQDTBuff* buff) { return BuffContents::IsSameBuffStyle(*base, *buff); });
        if (same == awakened.end()) {
            // Awakening doesn't touch this skill, so it keeps its plain colour in both modes.
            Append(lines, BuffAllToString(base, kLook));
            continue;
        }
        std::erase(left, *same);
        const bool isGain = text == AwakenText::Gain;
        Lines changed = BuffAllToString(isGain ? base : *same, kLook);
        const std::string gain = BuffGapValueToString(base, *same, kLook | eBuffString::SHOWEMPTY);
        // If the skill reads "+5%" and the awakened one "+7%", Gain gives "+5%(+2%)" with the
        // bracket in green, and Result gives "+7%" all in green. A buff with several lines gets
        // the same gain behind each.
        for (BuffLine& line : changed) line.value = isGain ? line.value + Green("(" + gain + ")") : Green(line.value);
        Append(lines, std::move(changed));
    }
    for (const IQDTBuff* const buff : left) {
        for (const auto& [name, value] : BuffAllToString(buff, kLook)) {
            // There is no old value for a new buff, so Gain starts from a fixed "0%": a value of
            // "+3%" becomes "0%(+3%)".
            lines.push_back({name, text == AwakenText::Gain ? "0%" + Green("(" + value + ")") : Green(value)});
        }
    }
    return lines;
}

Lines GetItemPropertyString(std::uint64_t contentID) {
    const bool isHeld =
        ObjID::GetCategory(contentID) == EnumCategory::Item && User::InventoryContainer().GetItem(contentID);
    const ItemRow* const row = isHeld ? COMMON_ITEM_INFO::Instance().GetTABLE(ObjID::GetKIND(contentID)) : nullptr;
    Lines lines;
    if (!row) return lines;
    for (const ObjID& property : row->Properties) {
        // The number is written without a sign, unit or scaling: a Value1 of 1500 is shown as
        // "1500".
        lines.push_back({BuffEffectString(property.ContentID()), std::to_string(property.Value1())});
    }
    return lines;
}

}  // namespace game::Util
