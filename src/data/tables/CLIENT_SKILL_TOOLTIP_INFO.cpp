/*
 * Turns a row of skill texts into the text a player reads. GetSkillDesc fills its format with four
 * values, each fetched by GetReferenceValue, which first decides whether the enhancement belongs
 * to that place. GetTooltipValueToString then either asks the buff table for a finished text, or
 * multiplies the numbers that GetTooltipValue finds through kSources and has ToText format them.
 * For a list of levels, GetLevelLine repeats this for each row of the skill's group. Nothing is
 * cached: each call reads the other tables again through their instances.
 */
#include "data/tables/CLIENT_SKILL_TOOLTIP_INFO.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <vector>

#include "core/text/Number.h"
#include "data/rows/CBuffHelper.h"
#include "data/shown/Amount.h"
#include "data/shown/BuffText.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_MAGIC_OBJECT_INFO.h"
#include "data/tables/COMMON_PROJECTILE_INFO.h"
#include "data/tables/COMMON_UNIT_AIRCRAFT_INFO.h"
#include "data/tables/COMMON_UNIT_ARTILLERY_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "data/tables/COMMON_UNIT_VEHICLE_INFO.h"

namespace game {

struct SkillValue {
    // Not explicit, so that a reader in kSources can return a bare number, which then counts as
    // not revised.
    template <class T>
    SkillValue(T value, bool isRevised = false) : value(static_cast<float>(value)), isRevised(isRevised) {}
    float value;
    bool isRevised;  // whether the factor of the hero's level applies
};

// The reader is a template argument, not a parameter, so each use becomes a plain function whose
// address fits SkillValueSource::read.
template <class Table, auto read>
static SkillValue Read(std::int64_t kind) {
    const auto* const row = Table::Instance().GetTABLE(kind);
    // A missing row gives 0, which also makes the whole product 0 if the value is one of several
    // factors.
    return row ? SkillValue(read(*row)) : 0;
}

using Skills = COMMON_BATTLE_SKILL_INFO;
using Attacks = COMMON_BATTLE_ATTACK_INFO;
using MagicObjects = COMMON_MAGIC_OBJECT_INFO;
using Projectiles = COMMON_PROJECTILE_INFO;

static constexpr auto kMaxLife = [](const auto& unit) { return unit.MaxLife; };
static constexpr auto kContentValue2 = [](const auto& skill) {
    return SkillValue(skill.ContentID.Value2(), skill.ReviseContentValue2);
};
// A projectile that emits nothing in flight has a count of 0.
static constexpr auto kUnitCount = [](const auto& projectile) {
    const auto& emitted = projectile.EmittedInFlight;
    return emitted ? SkillValue(emitted->UnitCount, emitted->ReviseUnitCount != 0) : SkillValue(0);
};

struct SkillValueSource {
    EnumSkillReferenceType type;
    SkillValue (*read)(std::int64_t kind);
};
using enum EnumSkillReferenceType;
// Buff types are missing here on purpose of the flow: GetTooltipValueToString sends them to
// GetBuffValue when they come first. A new type needs an entry, or its value is 0.
static constexpr SkillValueSource kSources[] = {
    {battle_skill_BaseDamage, Read<Skills, [](auto& s) { return SkillValue(s.BaseDamage, s.BaseDamageRevise); }>},
    {battle_skill_Repeat, Read<Skills, [](auto& s) { return s.Repeat; }>},
    {battle_skill_ContentsLifeSpan, Read<Skills, [](auto& s) { return s.ContentsLifeSpan; }>},
    {battle_skill_CoolTime, Read<Skills, [](auto& s) { return s.CoolTime; }>},
    {battle_skill_ContentsMaxSpawnedCount, Read<Skills, [](auto& s) { return s.ContentsMaxSpawnedCount; }>},
    {battle_skill_ContentID_value1,
     Read<Skills, [](auto& s) { return SkillValue(s.ContentID.Value1(), s.ReviseContentValue1); }>},
    {battle_skill_ContentID_value2, Read<Skills, kContentValue2>},
    {battle_skill_ContentID_value2_ActiveBuff, Read<Skills, kContentValue2>},
    {battle_attack_CoolTime, Read<Attacks, [](auto& a) { return a.CoolTime(); }>},
    {battle_attack_BaseDamage, Read<Attacks, [](auto& a) { return a.BaseDamage; }>},
    {magic_object_MaxLife, Read<MagicObjects, [](auto& m) { return SkillValue(m.MaxLife, m.MaxLifeRevise); }>},
    {magic_object_LifeTime, Read<MagicObjects, [](auto& m) { return m.LifeTime; }>},
    {projectile_LifeTime, Read<Projectiles, [](auto& p) { return p.LifeTime; }>},
    {projectile_EmittInFlight_MaxSpawn,
     Read<Projectiles, [](auto& p) { return p.EmittedInFlight ? p.EmittedInFlight->MaxSpawn : 0; }>},
    {projectile_EmittInFlight_UnitCount, Read<Projectiles, kUnitCount>},
    {artillery_MaxLife, Read<COMMON_UNIT_ARTILLERY_INFO, kMaxLife>},
    {artillery_Damage, Read<COMMON_UNIT_ARTILLERY_INFO, [](auto& unit) { return unit.Damage; }>},
    {vehicle_MaxLife, Read<COMMON_UNIT_VEHICLE_INFO, kMaxLife>},
    {soldier_MaxLife, Read<COMMON_UNIT_SOLDIER_INFO, kMaxLife>},
    {aircraft_MaxLife, Read<COMMON_UNIT_AIRCRAFT_INFO, kMaxLife>},
};

// A revised value of 40 with a skillRevise of 1.5 gives 60, while one that isn't revised stays 40.
static float GetTooltipValue(EnumSkillReferenceType type, std::int64_t kind, float skillRevise) {
    const auto* const source = std::ranges::find(kSources, type, &SkillValueSource::type);
    if (source == std::end(kSources)) return 0;
    const SkillValue found = source->read(kind);
    return found.isRevised ? found.value * skillRevise : found.value;
}

static bool IsBuff(EnumSkillReferenceType type) {
    return type == buff_Properties_Mul || type == buff_Properties_Add || type == buff_Properties_Dis;
}

// Step 0 is the buff itself; higher steps are index buffs, whose KIND is made from the buff's KIND
// and the step. An unknown buff gives an empty text.
static std::string GetBuffValue(std::int64_t kind, int enhance) {
    const auto* const buff = COMMON_BUFF_INFO::Instance().GetBuffTable(
        enhance == 0 ? kind : static_cast<std::int64_t>(CBuffHelper::MakeIndexBuffKIND(kind, enhance)));
    return buff ? Util::BuffValueToString(buff, eBuffString::SHOWEMPTY) : std::string();
}

// Rounds to the seven digits that a float can hold. With more digits, 0.7 would be 0.69999999 and shown as 0.6.
static double InSevenDigits(float value) {
    char text[32];
    // to_chars writes no terminating zero, so the end it returns has to bound the text that is
    // parsed.
    const auto end = std::to_chars(text, std::end(text), value, std::chars_format::general, 7).ptr;
    return ParseNumber<double>({text, end}).value_or(0);
}

static std::string ToText(float value, EnumSkillReferenceType type) {
    const auto* const option = CLIENT_SKILL_TOOLTIP_INFO::Instance().GetREFERENCEVIEWOPTION(type);
    if (!option) return Util::MakeAmountStringF(InSevenDigits(value), {.showSeparator = false, .showDecimal = false});
    // A Multiplier of 0 means that the value isn't scaled. Rounding comes after scaling, since the
    // multiplication can bring back digits beyond the seventh.
    const double shown = InSevenDigits(option->Multiplier == 0 ? value : value * option->Multiplier);
    // ForcePlus drops the sign: -0.2 with a Multiplier of 100 becomes -20 and is shown as 20,
    // followed by AddSymbol.
    return Util::MakeAmountStringF(option->ForcePlus ? std::abs(shown) : shown,
                                   {.showSeparator = false, .showDecimal = option->UseDecimal}) +
           std::string(option->AddSymbol);
}

static std::string GetTooltipValueToString(const SkillTooltipRow::Reference& reference, const SkillState& state) {
    if (reference.types.empty()) return {};
    // The list of kinds may be shorter than that of types; the types left over look up kind 0.
    const auto kind = [&](std::size_t i) { return i < reference.kinds.size() ? reference.kinds[i] : 0; };
    const EnumSkillReferenceType first = reference.types.front();
    const auto* const skill = state.qdtBattleSkill;
    bool isEnhanced = state.enhance > 0;
    std::string text;
    // Only the first type decides. If it is a buff, further types are ignored, because the buff's
    // value is already a text and can't be multiplied.
    if (IsBuff(first)) {
        text = GetBuffValue(kind(0), state.enhance);
    } else {
        // Other values grow only if the skill names this very type as the one it enhances, so
        // without a skill they stay as they are.
        isEnhanced = isEnhanced && skill && skill->EnhanceType == first;
        float value = GetTooltipValue(first, kind(0), state.skillRevise);
        // EnhanceValue counts ten-thousandths per step. With an EnhanceValue of 500 and 2 steps,
        // 100 gains 100 * 2 * 0.05 and becomes 110.
        if (isEnhanced) value += value * state.enhance * (skill->EnhanceValue * 0.0001f);
        for (std::size_t i = 1; i < reference.types.size(); ++i) {
            value *= GetTooltipValue(reference.types[i], kind(i), state.skillRevise);
        }
        // The first type also picks the view option for the whole product, so the order of the
        // types matters.
        text = ToText(value, first);
    }
    return isEnhanced ? "[E88011]" + text + "[-]" : text;
}

// A line such as "Damage : 10/ 15/ 20"; empty if the first level has the same value as the last one.
static std::string GetLevelLine(const SkillTooltipRow& current, int place, float skillRevise) {
    const Rows<SkillTooltipRow> levels = CLIENT_SKILL_TOOLTIP_INFO::Instance().GetSkillGroup(current.Group);
    const SkillTooltipRow::Reference first = levels[0].GetReference(place);
    // The first level decides for the whole group whether the place has a line, and also gives its
    // label.
    if (first.kinds.empty()) return {};
    std::vector<std::string> values;
    for (const SkillTooltipRow& level : levels) {
        // Only skillRevise is passed on, so the levels are compared without enhancement and carry
        // no colour tags of their own.
        values.push_back(GetTooltipValueToString(level.GetReference(place), {.skillRevise = skillRevise}));
    }
    if (values.front() == values.back()) return {};
    std::string line = "\n" + Util::Text(first.textKey) + " : ";
    for (std::size_t i = 0; i < values.size(); ++i) {
        if (i > 0) line += "/ ";
        // Rows are compared by address, so the current level is marked only if GetSkillDesc was
        // called on the table's own row and not on a copy.
        line += &levels[i] == &current ? Util::MakeLabelColorBBCodeText(values[i], FONT_COLOR::GREEN_1) : values[i];
    }
    return line;
}

SkillTooltipRow::Reference SkillTooltipRow::GetReference(int place) const {
    switch (place) {
        case 1:
            return {Reference_TooltipType1, Reference_Kind1, TextKey1};
        case 2:
            return {Reference_TooltipType2, Reference_Kind2, TextKey2};
        case 3:
            return {Reference_TooltipType3, Reference_Kind3, TextKey3};
        case 4:
            return {Reference_TooltipType4, Reference_Kind4, TextKey4};
        default:
            return {};
    }
}

// Each level line begins with its own line break, so the one added here leaves an empty line below
// the description.
std::string SkillTooltipRow::GetSkillDesc(const SkillState& state, SkillLevels levels) const {
    std::string text = Util::TextFormat(Desc, GetReferenceValue(1, state), GetReferenceValue(2, state),
                                        GetReferenceValue(3, state), GetReferenceValue(4, state));
    if (levels == SkillLevels::Hidden) return text;
    text += '\n';
    for (int place = 1; place <= 4; ++place) text += GetLevelLine(*this, place, state.skillRevise);
    return text;
}

// Only the place that TooltipTypeOrder names keeps the enhancement. With an order of 2, places 1,
// 3 and 4 show their plain values even if they have the same type. Without a skill, each place
// keeps it, and GetTooltipValueToString applies it to buffs alone.
std::string SkillTooltipRow::GetReferenceValue(int place, const SkillState& state) const {
    SkillState here = state;
    if (state.qdtBattleSkill && state.qdtBattleSkill->TooltipTypeOrder != place) here.enhance = 0;
    return GetTooltipValueToString(GetReference(place), here);
}

}  // namespace game
