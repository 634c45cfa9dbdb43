/*
 * Turns the table row of a guild building into lines of title, value and change. There are two
 * ways in: GuildBuildingLines looks up the building's present level and describes that one row,
 * while GuildBuildingChanges takes the rows of two neighbouring levels and also shows what is
 * gained between them. Both fill a Lines object, whose m_next is null in the first case and so
 * chooses between plain values and differences. The order of the Add calls is the order of the
 * lines on screen.
 */
#include "ui/guild/GuildBuildingLines.h"

#include "core/content/GuildBuildingKind.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/Amount.h"
#include "data/shown/BuffText.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "model/buffs/BuffContents.h"
#include "model/field/FODGuildBuilding.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildBuildingRules.h"
#include "model/guild/MyGuild.h"

namespace game {
namespace {

using enum EnumGuildBuildingKind;
using Kind = EnumGuildBuildingKind;
using Buff = EnumBuffCategory;
using Thing = EnumCategory;
using Row = COMMON_GUILD_BUILDING_INFO::tagTABLE;
using BuffContents::EffectID;

std::string Whole(double amount) {
    return Util::MakeAmountString(static_cast<std::int64_t>(amount), {.fullset = true});
}
// The cast cuts the fraction off, so 12.9 becomes 12%.
std::string Percent(double rate) {  // without decimals
    return *Format("{0}%", static_cast<std::int64_t>(rate));
}
std::string Decimal(double number) {
    return *Format("{0:#,0.#}", number);
}

// A number in a row's Properties and how to show it. The text function also settles the rounding:
// AddFigure keeps fractions for Decimal and cuts them for the others.
struct Figure {
    Kind kind;
    std::uint64_t effect;
    std::string_view key;
    double unit = 1;  // the tables' value is divided by this
    std::string (*text)(double) = Whole;
};
// A turret's Harm of 1250 is divided by 100 and cut to 12%, while a RangeBuff of 15'000 divided by
// 10'000 stays 1.5.
constexpr Figure kFigures[] = {
    {Headquarters, EffectID(Buff::CapacityJoinDefense, Thing::GuildMember), "GUILD_BUILDING_DESC_15"},
    {Headquarters, EffectID(Buff::FieldAreaBuff, Thing::Guild), "GUILD_BUILDING_DESC_16"},
    {ControlTower, EffectID(Buff::CapacityJoinDefense, Thing::GuildMember), "GUILD_BUILDING_DESC_15"},
    {ControlTower, EffectID(Buff::FieldAreaBuff, Thing::Guild), "GUILD_BUILDING_DESC_16"},
    {Turret, EffectID(Buff::Harm, Thing::Missile), "GUILD_BUILDING_DESC_13", 100, Percent},
    {Turret, EffectID(Buff::RangeBuff, Thing::Missile), "GUILD_BUILDING_DESC_14", 10'000, Decimal},
};
// These are used for level changes only. GuildBuildingLines shows the remaining and total amount
// instead.
constexpr struct {
    Kind kind;
    std::uint64_t effect;
} kVolumes[] = {{ResourceFood, EffectID(Buff::MaxVolumeIsleResource, Thing::Food)},
                {ResourceOil, EffectID(Buff::MaxVolumeIsleResource, Thing::Oil)},
                {ResourceIron, EffectID(Buff::MaxVolumeIsleResource, Thing::Iron)},
                {ResourceDollar, EffectID(Buff::MaxVolumeIsleResource, Thing::Dollar)}};

// Accepts a null buff and gives a default BuffValue for it, so a skill without buff data needs no
// check of its own. AddBuffChange also relies on this when the present level lacks the buff.
BuffValue ValueOf(const IQDTBuff* buff, std::uint64_t effect) {
    return buff ? ObjIDAnalyzer::FindBuffValueInBuffProperties(buff->GetProperties(), effect) : BuffValue();
}

// Collects the lines for one kind. It refers to the rows without owning them, so they must outlive
// it.
class Lines {
public:
    Lines(Kind kind, const Row& now, const Row* next) : m_kind(kind), m_now(now), m_next(next) {}

    void Add(std::string_view key, std::string value, std::string change = {}) {
        // An empty key means a line without a title, and no text is looked up for it.
        all.push_back({key.empty() ? "" : Util::Text(key), std::move(value), std::move(change)});
    }
    void AddFigure(const Figure& figure) {
        // Rounding comes before the subtraction, so that the change fits the two numbers a player
        // sees. With unit 100, 1290 and 1310 are shown as 12 and 13 with a change of 1, although
        // they differ by only 0.2.
        const auto amount = [&](const Row& row) {
            const auto base = ObjIDAnalyzer::FindBaseValueInBuffProperties(row.Properties, figure.effect);
            const double exact = static_cast<double>(base) / figure.unit;
            return figure.text == Decimal ? exact : std::trunc(exact);
        };
        const double change = m_next ? amount(*m_next) - amount(m_now) : 0;
        Add(figure.key, figure.text(amount(m_now)), change == 0 ? "" : Gain(figure.text(change)));
    }
    void AddBuffs(std::uint64_t effect) {
        // A comparison takes one buff of each level, whereas the loop below lists every matching
        // buff, unique skills included.
        if (m_next) return AddBuffChange(effect);
        for (const auto& skills : {m_now.Skills, m_now.UniqueSkills}) {
            for (const ObjID& skill : skills) {
                const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(skill);
                if (ValueOf(buff, effect).IsEmpty()) continue;
                all.push_back({.title = Util::BuffTitleString(buff), .value = Util::BuffValueToString(buff)});
            }
        }
    }
    // What both ways in have in common. It comes last, so these lines follow those for HP,
    // resources and buffs.
    void AddOthers() {
        for (const Figure& figure : kFigures) {
            if (figure.kind == m_kind) AddFigure(figure);
        }
        if (Util::HasRegion(m_kind)) AddBuffs(EffectID(Buff::ProfitPerTime, Thing::Mine));
        // This depends on the kind alone, not on the level, so it is given without a change even
        // when two levels are compared.
        const std::int64_t repaired = GuildManager::GetHPBuildingRegenHP(m_kind);
        if (repaired > 0) Add("GUILD_UI_STRING_33", Whole(static_cast<double>(repaired)));
        if (m_kind == RaidDevice && !m_next) Add("GUILD_BUILDING_DESC_13_2", "");
    }
    std::vector<BuildingLine> all;

private:
    static std::string Gain(const std::string& text) {
        return Util::MakeLabelColorBBCodeText("+ " + text, FONT_COLOR::GREEN_1);
    }
    // Finds the first match and looks in Skills only. Null means that the level has no such buff.
    static const IQDTBuff* FindBuff(const Row& row, std::uint64_t effect) {
        for (const ObjID& skill : row.Skills) {
            const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(skill);
            if (!ValueOf(buff, effect).IsEmpty()) return buff;
        }
        return nullptr;
    }
    void AddBuffChange(std::uint64_t effect) {
        const IQDTBuff *const now = FindBuff(m_now, effect), *const next = FindBuff(*m_next, effect);
        if (!next) return;
        // If the buff first appears at the next level, now is null and the whole new value counts
        // as the change. The value column is then empty.
        const BuffValue change = ValueOf(next, effect) - ValueOf(now, effect);
        constexpr auto kLook = eBuffString::COLORED | eBuffString::DEFAULT;
        all.push_back({Util::BuffTitleString(next), now ? Util::BuffValueToString(now) : "",
                       change.IsEmpty() ? "" : Util::BuffValueToString(effect, change, kLook)});
    }

    const Kind m_kind;
    const Row& m_now;
    const Row* const m_next;
};

const Row* RowOf(Kind kind, std::int64_t level) {
    return COMMON_GUILD_BUILDING_INFO::Instance().GetTABLE(static_cast<std::int64_t>(kind), level);
}

// For buildings of the player's own guild these are the newest numbers, for others what the field map shows.
struct Standing {
    std::int64_t level = 0, hp = 0, maxHP = 0, left = 0, total = 0;
};
// An id that neither container knows gives zeros throughout, and the row is then looked up for
// level 0.
Standing StandingOf(const ObjID& id) {
    if (const auto own = MyGuild::GuildBuildingContainer().GetData(id)) {
        return {own->Level, own->outpostInfo.HP, own->outpostInfo.HPMAX, own->resourceInfo.Remain(),
                own->resourceInfo.Total};
    }
    const auto seen = Field::FieldObjectContainer().GetData<FODGuildBuilding>(id);
    if (!seen) return {};
    return {seen->Level, seen->HP, seen->HPMAX, seen->FieldResourceAmount - seen->FieldResourceCollected,
            seen->FieldResourceAmount};
}

}  // namespace

// Every kind except ArmyHall gets BaseDamage, even one without buffs, so callers first make sure
// that they have a buff building.
std::uint64_t EffectOf(EnumGuildBuildingKind buffBuilding) {
    return buffBuilding == ArmyHall ? EffectID(Buff::Experience, Thing::Commander) : EffectID(Buff::BaseDamage);
}

std::vector<BuildingLine> GuildBuildingLines(const ObjID& building) {
    const auto kind = static_cast<Kind>(building.KIND());
    const Standing stands = StandingOf(building);
    const Row* const row = RowOf(kind, stands.level);
    if (!row) return {};
    Lines lines(kind, *row, nullptr);
    const auto of = [](std::int64_t part, std::int64_t whole) {
        return Whole(static_cast<double>(part)) + " / " + Whole(static_cast<double>(whole));
    };
    if (Util::IsHPBuilding(kind)) lines.Add("GUILD_UI_STRING_32", of(stands.hp, stands.maxHP));
    if (Util::IsResourceBuilding(kind)) lines.Add("", of(stands.left, stands.total));
    if (Util::IsBuffBuilding(kind)) lines.AddBuffs(EffectOf(kind));
    lines.AddOthers();
    // A member is not moved out by a plain return, so without std::move the vector would be
    // copied.
    return std::move(lines.all);
}
std::vector<BuildingLine> GuildBuildingChanges(Kind kind, std::int64_t nextLevel) {
    // Both levels need a row. Past the highest level in the table there is no next one, and the
    // list stays empty.
    const Row *const now = RowOf(kind, nextLevel - 1), *const next = RowOf(kind, nextLevel);
    if (!now || !next) return {};
    Lines lines(kind, *now, next);
    if (Util::IsHPBuilding(kind)) {
        // Here the HP come from the durability in Properties, not from a standing building, since
        // the comparison is between levels.
        lines.AddFigure({kind, EffectID(Buff::Durability, Thing::GuildBuilding), "GUILD_UI_STRING_32"});
    }
    for (const auto& volume : kVolumes) {
        if (volume.kind == kind) lines.AddFigure({kind, volume.effect, ""});
    }
    if (Util::IsBuffBuilding(kind)) lines.AddBuffs(EffectOf(kind));
    lines.AddOthers();
    return std::move(lines.all);
}

}  // namespace game
