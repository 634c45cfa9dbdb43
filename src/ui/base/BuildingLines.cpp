/*
 * Turns rows of the data tables into titled lines of text about a building: its values, how the
 * next step changes them, and what that step adds. Both public functions make one short-lived
 * Lines object, whose constructor looks up the rows to compare and whose Add methods append to one
 * list, so the order of the calls is the order of the lines. BuildingLines compares a step with an
 * optional next one, NewLevelLines a level with the one before. BuildingLineBlock draws one line,
 * and BuildingLineSheet shows the list or a text in its place.
 */
#include "ui/base/BuildingLines.h"

#include <limits>
#include <set>

#include "core/content/ObjIDAnalyzer.h"
#include "data/rows/CBuffHelper.h"
#include "data/shown/Amount.h"
#include "data/shown/BuffText.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_BUILDING_CASTLE_INFO.h"
#include "data/tables/COMMON_BUILDING_DEPOT_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_BUILDING_MARKET_INFO.h"
#include "data/tables/COMMON_BUILDING_OPERATIONCENTER_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_MISSILE_PRODUCT_INFO.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "data/tables/COMMON_UNIT_MISSION_INFO.h"
#include "model/buffs/BuffContents.h"

namespace game {

using enum eBuildingKind;
using Buff = EnumBuffCategory;
using Thing = EnumCategory;
using BuffContents::EffectID;

// Titles for properties of a building's rows, and for buffs among its skills.
enum class ToldOf { Any, Steps, NewLevel };  // which functions tell a line: both, BuildingLines, or NewLevelLines
struct PropertyLine {
    eBuildingKind kind;
    Buff category;
    Thing of;  // NoneCategory: whatever the buff is about
    std::string_view key;
    ToldOf told = ToldOf::Any;
};
// AddProperties matches these against the row's properties, so the order here doesn't set the
// order of the lines. HEROCAMP's two CP entries are for BuildingLines alone; NewLevelLines tells
// CP through kBuffs.
static constexpr PropertyLine kProperties[] = {
    {EMBASSY, Buff::CapacityJoinAttack, Thing::GuildMember, "BASE_UI_EMBASSY_DETAIL_DESC_01"},
    {EMBASSY, Buff::CapacityJoinDefense, Thing::GuildMember, "BASE_UI_EMBASSY_DETAIL_DESC_02"},
    {EMBASSY, Buff::MaxVolumeSupport, Thing::GuildMember, "BASE_UI_EMBASSY_DETAIL_DESC_04"},
    {MISSILE_CENTER, Buff::Capacity, Thing::Missile, "BASE_UI_DEFENSE_BASE_DETAIL_DESC_02"},
    {MISSILE_CENTER, Buff::Harm, Thing::Missile, "BASE_UI_DEFENSE_BASE_DETAIL_DESC_01"},
    {MISSILE_CENTER, Buff::SalvoFire, Thing::Missile, "BASE_UI_DEFENSE_BASE_DETAIL_DESC_19"},
    {SECRETSAFE, Buff::LimitLevel, Thing::Treasure, "BASE_UI_SECRET_SAFE_DETAIL_DESC_01"},
    {HEROCAMP, Buff::CapacityJoinDefense, Thing::NoneCategory, "BASE_UI_HERO_CAMP_DETAIL_DESC_02"},
    {HEROCAMP, Buff::CP, Thing::Bionic, "COMMON_BUILDING_HEROCAMP_BIONIC_CP", ToldOf::Steps},
    {HEROCAMP, Buff::CP, Thing::Mechanic, "COMMON_BUILDING_HEROCAMP_MECHANIC_CP", ToldOf::Steps},
    {POWCAMP, Buff::Capacity, Thing::NoneCategory, "BASE_UI_POWCAMP_DETAIL_DESC_01"},
    {BARRACK, Buff::QuantityProduct, Thing::NoneCategory, "BASE_UI_BARRACK_DETAIL_DESC_41"},
    {VEHICLE_FACTORY, Buff::QuantityProduct, Thing::NoneCategory, "BASE_UI_VEHICLE_FACTORY_DETAIL_DESC_29"},
    {AIRCRAFT_FACTORY, Buff::QuantityProduct, Thing::NoneCategory, "BASE_UI_AIRCRAFT_FACTORY_DETAIL_DESC_29"},
    {INN, Buff::Capacity, Thing::NoneCategory, "BASE_UI_INN_DETAIL_DESC_13"},
    {VEHICLE_GARAGE, Buff::Capacity, Thing::NoneCategory, "BASE_UI_VEHICLE_GARAGE_DETAIL_DESC_13"},
    {AIRCRAFT_GARAGE, Buff::Capacity, Thing::NoneCategory, "BASE_UI_AIRCRAFT_GARAGE_DETAIL_DESC_13"},
};
// AddBuffs walks these in order and adds a line for every entry told. RADARBASE and MISSILE_CENTER
// are kept to new levels because BuildingLines lists their skills through AddSkills.
static constexpr PropertyLine kBuffs[] = {
    {LAB, Buff::TimeUpgrade, Thing::Lab, "BASE_BUFF_LABORATORY"},
    {SECRETSAFE, Buff::TimeCool, Thing::Treasure, "BASE_UI_SECRET_SAFE_DETAIL_DESC_03"},
    {SECRETSAFE, Buff::Experience, Thing::Treasure, "BASE_UI_SECRET_SAFE_DETAIL_DESC_02"},
    {SECRETSAFE, Buff::TimeActivate, Thing::Treasure, "BASE_BUFF_SECRETWEAPON"},
    {EQUIPMENT_FACTORY, Buff::ConsumeResourceProduct, Thing::Craft, "BASE_BUFF_WORKSHOP"},
    {POWCAMP, Buff::CollectResource, Thing::Prisoner, "BASE_BUFF_PRISON"},
    {BARRACK, Buff::BaseDamage, Thing::NoneCategory, "BASE_BUFF_BARRACK"},
    {VEHICLE_FACTORY, Buff::BaseDamage, Thing::NoneCategory, "BASE_BUFF_VEHICLE_FACTORY"},
    {AIRCRAFT_FACTORY, Buff::BaseDamage, Thing::NoneCategory, "BASE_BUFF_AIRCRAFT_FACTORY"},
    {INN, Buff::MaxLife, Thing::NoneCategory, "BASE_BUFF_INN"},
    {VEHICLE_GARAGE, Buff::MaxLife, Thing::NoneCategory, "BASE_BUFF_VEHICLE_GARAGE"},
    {AIRCRAFT_GARAGE, Buff::MaxLife, Thing::NoneCategory, "BASE_BUFF_AIRCRAFT_GARAGE"},
    {RADARBASE, Buff::FieldSpeed, Thing::ToScoutOutTarget, "BASE_BUFF_RADARBASE", ToldOf::NewLevel},
    {MISSILE_CENTER, Buff::TimeProduct, Thing::Missile, "BASE_BUFF_DEFENSEBASE", ToldOf::NewLevel},
    {HEROCAMP, Buff::CP, Thing::NoneCategory, "BASE_BUFF_HEROCAMP", ToldOf::NewLevel},
};

struct KeyOf {
    eBuildingKind kind;
    std::string_view key, other = {};
};
static constexpr KeyOf kNewUnits[] = {{BARRACK, "BASE_UI_BARRACK_DETAIL_DESC_01"},
                                      {VEHICLE_FACTORY, "BASE_UI_VEHICLE_FACTORY_DETAIL_DESC_01"},
                                      {AIRCRAFT_FACTORY, "BASE_UI_AIRCRAFT_FACTORY_DETAIL_DESC_01"}};
static constexpr KeyOf kOutput[] = {
    // titles for what a building makes, and for how much of that it can hold
    {FARM, "BASE_UI_RESOURCE_COMMON_DETAIL_DESC_16", "BASE_UI_RESOURCE_COMMON_DETAIL_DESC_20"},
    {OILREFINERY, "BASE_UI_RESOURCE_COMMON_DETAIL_DESC_17", "BASE_UI_RESOURCE_COMMON_DETAIL_DESC_21"},
    {IRONWORKS, "BASE_UI_RESOURCE_COMMON_DETAIL_DESC_18", "BASE_UI_RESOURCE_COMMON_DETAIL_DESC_22"},
    {BANK, "BASE_UI_RESOURCE_COMMON_DETAIL_DESC_19", "BASE_UI_RESOURCE_COMMON_DETAIL_DESC_24"}};
// Null means that the kind has no titles here, which the callers take as a sign to add nothing.
static const KeyOf* Find(List<KeyOf> keys, eBuildingKind kind) {
    const auto found = std::ranges::find(keys, kind, &KeyOf::kind);
    return found == keys.end() ? nullptr : &*found;
}

static std::string Short(std::int64_t amount) {
    return Util::MakeAmountString(amount);
}

// The first skill with a value for the effect wins; values of several skills aren't added up. An
// empty result means that no skill has it.
static BuffValue FindBuff(const BuildingRow& row, std::uint64_t effect) {
    for (const ObjID& skill : row.Skills) {
        const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(skill);
        const BuffValue value = buff ? CBuffHelper::GetBuffValue(buff->GetProperties(), effect) : BuffValue();
        if (!value.IsEmpty()) return value;
    }
    return {};
}
static const IQDTBuff* BuffOf(const ObjID& skill) {
    return COMMON_BUFF_INFO::Instance().GetBuffTable(static_cast<std::int64_t>(skill.KIND()));
}
// Only the first property is asked, so a skill with several effects is known by its first.
static std::uint64_t ShownEffect(const ObjID& skill) {  // 0 for a buff that changes nothing
    const IQDTBuff* const buff = BuffOf(skill);
    return buff && !buff->GetProperties().empty() ? buff->GetProperties().begin()->ContentID() : 0;
}

namespace {

// Collects the lines for one building and one step. Made as a temporary and used once: All and
// OfNewLevel can be called only on an rvalue, because they move m_lines out.
class Lines {
public:
    // Looks up all rows once. With a next step, from level 5 to 6 say, m_now and m_old are the row
    // of 5, and m_next and m_new that of 6. Without one, m_new is the present row and m_old that
    // of the level below.
    Lines(eBuildingKind kind, const ExLV& step, const std::optional<ExLV>& next) : m_kind(kind), m_step(step) {
        m_now = Row(step);
        m_next = next ? Row(*next) : nullptr;
        // Tells a missing step from a step whose row isn't in the table. In the second case All
        // and OfNewLevel return no lines, so the Add methods may take a null m_next to mean that
        // there is no next step.
        m_compares = next.has_value();
        // What is new is in the row m_new and not in m_old.
        m_new = next ? m_next : m_now;
        // Level 1 has none below it, so max keeps the level at 1 and the row is compared with the
        // default sub-level of its own level.
        m_old = next ? m_now : Row({std::max(step.LV - 1, 1), COMMON_BUILDING_INFO::DEFAULT_SUBLEVEL});
        m_nextLevel = next ? next->LV : step.LV;
    }

    // Needs the present row and, if a next step was asked for, its row too. AddProperties,
    // AddOwnTable, AddOutput and AddBuffs read m_now without a check.
    std::vector<BuildingLine> All() && {
        if (!m_now || !m_new) return {};
        AddNewUnits();
        AddNewMissiles();
        AddProperties();
        AddOwnTable();
        AddOutput();
        AddBuffs();
        AddNewSets();
        AddNewTreasures();
        AddSkills();
        AddNewCrafts();
        AddProtection();
        return std::move(m_lines);
    }
    std::vector<BuildingLine> OfNewLevel() && {
        if (!m_new) return {};
        // Must come before the first Add method, since Tells, the unit title and the craft texts
        // read it.
        m_told = ToldOf::NewLevel;
        if (!m_now) {  // it has just been built
            // These two don't touch m_now. m_old is null as well, so NewProducts takes every
            // product that isn't empty.
            AddNewSets();
            AddNewUnits();
            return std::move(m_lines);
        }
        AddProperties();
        AddOwnTable();
        AddOutput();
        AddProtection();
        AddBuffs();
        AddNewSets();
        AddNewTreasures();
        AddNewCrafts();
        AddNewUnits();
        AddNewMissiles();
        // For this kind the only line comes from AddOwnTable, since AddNewCrafts skips a market
        // that compares; it goes if the count of refreshes stays the same.
        if (m_kind == MARKET) std::erase_if(m_lines, [](const BuildingLine& line) { return line.change.empty(); });
        return std::move(m_lines);
    }

private:
    const BuildingRow* Row(const ExLV& step) const {
        return COMMON_BUILDING_INFO::Instance().GetTABLE(static_cast<std::int64_t>(m_kind), step.LV, step.SubLV);
    }
    bool Tells(const PropertyLine& line) const {
        return line.kind == m_kind && (line.told == ToldOf::Any || line.told == m_told);
    }
    void Add(std::string_view key, std::string value, std::string change = {}, std::string after = {}) {
        m_lines.push_back({Util::Text(key), std::move(value), std::move(change), std::move(after)});
    }
    void AddNew(std::string_view key, std::string value) {
        m_lines.push_back({.title = Util::Text(key), .value = std::move(value), .isNew = true});
    }
    // Tells a value as it is now, and by how much the next step changes it.
    void AddNumber(std::string_view key, std::int64_t now, std::int64_t next,
                   std::string (*text)(std::int64_t) = Util::WholeAmount) {
        // Without a next step the change is 0 whatever `next` holds. From 5 to 8 it is 3 and gives
        // (+3); from 8 to 5 it is -3, negated so that the sign is written once, (-3). An equal
        // value gives no change text. The change is a whole amount even where `text` shortens the
        // values.
        const std::int64_t change = m_compares ? next - now : 0;
        Add(key, text(now),
            change > 0   ? "(+" + Util::WholeAmount(change) + ")"
            : change < 0 ? "(-" + Util::WholeAmount(-change) + ")"
                         : "",
            text(next));
    }

    void AddNewUnits() {
        const KeyOf* const keys = Find(kNewUnits, m_kind);
        if (!keys) return;
        for (const ObjID& product : NewProducts())
            AddNew(m_told == ToldOf::Steps ? keys->key : "COMMON_UI_NEW_UNIT", Util::GetNameFrom(product));
    }
    // Products of m_new that m_old lacks, in the order of the row; units and crafts both start
    // from this. It compares rows, so it also works between two steps of one level and needs no
    // StaysAtLevel.
    std::vector<ObjID> NewProducts() const {
        std::vector<ObjID> products;
        for (const ObjID& product : m_new->Products) {
            const bool isOld = m_old && std::ranges::find(m_old->Products, product) != m_old->Products.end();
            if (!product.IsEmpty() && !isOld) products.push_back(product);
        }
        return products;
    }

    // From the first to the second step of level 5 this is true. Without a next step it is false,
    // so what the present level brought is listed.
    bool StaysAtLevel() const { return m_compares && m_nextLevel == m_step.LV; }  // an earlier step told what is new

    void AddNewMissiles() {
        if (m_kind != MISSILE_CENTER || StaysAtLevel()) return;
        for (const auto& missile : COMMON_MISSILE_PRODUCT_INFO::Instance().GetTABLE()) {
            // The level must match exactly: a missile whose one requirement is level 7 is told at
            // 7 and not again at 8.
            if (std::ranges::find(missile.Requirements, m_nextLevel, &ObjID::Value1) != missile.Requirements.end()) {
                AddNew("BASE_UI_DEFENSE_BASE_DETAIL_DESC_21", Util::Text(missile.Name));
            }
        }
    }

    void AddProperties() {
        for (const ObjID& property : m_now->Properties) {
            for (const PropertyLine& line : kProperties) {
                const bool fits =
                    line.of == Thing::NoneCategory || property.KIND() == static_cast<std::uint64_t>(line.of);
                if (!Tells(line) || line.category != property.Category<Buff>() || !fits) continue;
                const std::int64_t now = ObjIDAnalyzer::GetPropertyValue(property);
                // Matched by ContentID, and the first match counts. Where the next row lacks the
                // property, or there is no next row, the value counts as unchanged.
                const auto later = m_next ? m_next->Properties.GetValues(property.ContentID()) : List<ObjID>();
                AddNumber(line.key, now, later.empty() ? now : ObjIDAnalyzer::GetPropertyValue(later.front()));
            }
        }
    }
    void AddBuffs() {
        for (const PropertyLine& line : kBuffs) {
            if (!Tells(line)) continue;
            const std::uint64_t effect = EffectID(line.category, line.of);
            // An effect that no skill has leaves its text empty but not its line, which then shows
            // the title alone.
            const BuffValue now = FindBuff(*m_now, effect), next = m_next ? FindBuff(*m_next, effect) : BuffValue();
            const auto signs = m_kind == MISSILE_CENTER ? eBuffString::HIDEALLSIGN : eBuffString::SHOWEMPTY;
            const auto text = [&](const BuffValue& value) {
                return value.IsEmpty() ? "" : Util::BuffValueToString(effect, value, signs);
            };
            const std::string change = now.IsEmpty() || next.IsEmpty() ? "" : text(next - now);
            Add(line.key, text(now), change.empty() ? "" : "(" + change + ")", text(next));
        }
    }

    // Values from tables that belong to one kind of building.
    void AddOwnTable() {
        using namespace BuffContents;
        if (m_kind == HEAD_QUARTER) {
            const auto& castles = COMMON_BUILDING_CASTLE_INFO::Instance();
            // Rows here go by level alone, so two steps of the same level read the same row and
            // show no change.
            const auto* const now = castles.GetTABLE(m_step.LV);
            const auto* const next = castles.GetTABLE(m_nextLevel);
            if (!now || !next) return;
            AddNumber("BASE_UI_HEADQUARTER_DETAIL_DESC_06", now->MaxHP, next->MaxHP);
            AddNumber("BASE_UI_HEADQUARTER_DETAIL_DESC_07", castles.GetRecoveryPerMinute(*now),
                      castles.GetRecoveryPerMinute(*next));
        } else if (m_kind == MARKET) {
            const auto refreshes = [](int level) {
                const auto* const row = COMMON_BUILDING_MARKET_INFO::Instance().GetTABLE(level);
                return Building.GetBuffedQuantity(EffectID(Buff::MaxVolumeRefresh, Thing::Market),
                                                  row ? row->FreeMaxCount : 0);
            };
            AddNumber("BASE_UI_MARKET_DETAIL_DESC_01", refreshes(m_step.LV), refreshes(m_nextLevel));
        } else if (m_kind == RADARBASE) {
            // Reads the row without a check; All and OfNewLevel have both made sure of m_now and
            // m_new before this runs.
            const auto searches = [](const BuildingRow* row) {
                return Building.GetBuffedQuantity(EffectID(Buff::MaxVolumeFieldSearch), row->Properties);
            };
            AddNumber("BASE_UI_RADAR_DETAIL_DESC_02", searches(m_now), searches(m_new));
        } else if (m_kind == OPERATIONCENTER) {
            const auto now = MissionLevels(m_step.LV), next = MissionLevels(m_nextLevel);
            if (!now || !next) return;
            AddNumber("BASE_UI_OPERATION_CENTER_DETAIL_DESC_28", now->first, next->first);
            AddNumber("BASE_UI_OPERATION_CENTER_DETAIL_DESC_29", now->second, next->second);
        }
    }
    // Levels of the lowest and the highest mission that the operation center offers. Empty: it offers none.
    static std::optional<std::pair<std::int64_t, std::int64_t>> MissionLevels(int level) {
        const auto* const row = COMMON_BUILDING_OPERATIONCENTER_INFO::Instance().GetTABLE(level);
        // The set sorts the levels: missions of 20, 5 and 10 give 5 and 20, and a single mission
        // gives its level twice. It must not be empty when its ends are read.
        std::set<std::int64_t> levels;
        for (const ObjID& id : row ? row->UnitMissions : List<ObjID>()) {
            const auto* const mission =
                COMMON_UNIT_MISSION_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
            if (mission) levels.insert(mission->BuildLV);
        }
        if (levels.empty()) return {};
        return std::pair(*levels.begin(), *levels.rbegin());
    }

    void AddOutput() {
        const KeyOf* const keys = Find(kOutput, m_kind);
        // The first product alone decides the resource. Its kind counts from 1 and is moved into
        // EnumCategory, where the four must follow each other in the same order: kind 1 gives
        // Food, kind 3 the second category after it.
        if (!keys || m_now->Products.empty() || m_now->Products.front().Category() != Thing::Resource) return;
        // Food, oil, iron and dollars also have categories of their own.
        const auto resource =
            static_cast<Thing>(static_cast<std::uint64_t>(Thing::Food) - 1 + m_now->Products.front().KIND());
        const auto amount = [&](Buff what, const BuildingRow* row) {
            return BuffContents::Building.GetBuffedQuantity(EffectID(what, resource), row->Properties);
        };
        AddNumber(keys->key, amount(Buff::OutTurnPerTime, m_now), amount(Buff::OutTurnPerTime, m_new), Short);
        AddNumber(keys->other, amount(Buff::Capacity, m_now), amount(Buff::Capacity, m_new), Short);
    }

    void AddNewSets() {
        if (m_kind != EQUIPMENT_FACTORY || StaysAtLevel()) return;
        // Asked by level, not by comparing rows, hence the check of StaysAtLevel above: a second
        // step of the level would list the same sets again.
        const auto sets = COMMON_ITEM_CRAFT_INFO::Instance().GetBuildingLevelSetGroup(m_nextLevel);
        for (auto set = sets.rbegin(); set != sets.rend(); ++set) {  // the best first
            const auto* const row = COMMON_ITEM_EQUIP_SET_INFO::Instance().GetDEFAULT(set->SetGroup, set->Tier);
            if (row) AddNew("BASE_UI_WORKSHOP_DETAIL_LINE_TITLE", Util::Text(row->Name));
        }
    }
    void AddNewTreasures() {
        if (m_kind != SECRETSAFE || StaysAtLevel()) return;
        const auto& treasures = COMMON_TREASURE_INFO::Instance();
        std::set<std::int64_t> known;
        for (const auto& row : treasures.GetTABLE()) {
            const bool fits =
                std::ranges::find(row.Requirements, m_nextLevel, &ObjID::Value1) != row.Requirements.end();
            // The order of the tests matters: only a row that fits marks its kind as known. If one
            // kind has rows for levels 3 and 5, level 5 passes over the first without using the
            // kind up, and takes the second.
            const auto* const look =
                fits && known.insert(row.KIND).second ? treasures.GetTREASUREDEFAULT(row.KIND) : nullptr;
            if (look) AddNew("BASE_UI_SECRET_SAFE_DETAIL_DESC_93", Util::Text(look->Name));
        }
    }

    void AddSkills() {
        const bool isCastle = m_kind == HEAD_QUARTER;
        if (!isCastle && m_kind != RADARBASE && m_kind != MISSILE_CENTER) return;
        for (const ObjID& skill : m_new->Skills) {
            const IQDTBuff* const buff = BuffOf(skill);
            if (!buff || (!isCastle && !ShownEffect(skill))) continue;
            // A radar's skill grows with its level, so the same effect is nothing new.
            const bool isNew = !m_old || std::ranges::none_of(m_old->Skills, [&](const ObjID& old) {
                // Castle skills are compared by id, so a changed id counts as new; for the others
                // only the effect counts, whatever its amount.
                return isCastle ? old == skill : ShownEffect(old) == ShownEffect(skill);
            });
            // With a next step a castle lists just what that step adds; without one it lists all
            // its skills and marks the new ones.
            if (isCastle && m_compares && !isNew) continue;
            m_lines.push_back({.title = Util::BuffTitleString(buff),
                               .value = Util::BuffValueToString(buff),
                               .isSpecial = isCastle,
                               .isNew = isNew});
        }
    }

    void AddNewCrafts() {
        // A market takes part only without a next step, which also keeps it out of NewLevelLines.
        const bool makes = m_kind == HEAD_QUARTER || m_kind == EQUIPMENT_FACTORY || m_kind == DEPOT ||
                           (m_kind == MARKET && !m_compares);
        if (!makes) return;
        // The mark is left off in one case: a HEAD_QUARTER compared with its next step by
        // BuildingLines.
        const bool isMarked = m_kind != HEAD_QUARTER || !m_compares || m_told == ToldOf::NewLevel;
        std::set<std::uint64_t> known;
        for (const ObjID& product : NewProducts()) {
            const auto* const craft =
                COMMON_ITEM_CRAFT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(product.KIND()));
            if (!craft || !known.insert(product.KIND()).second) continue;
            for (const ObjID& id : craft->Product) {
                const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
                if (id.Category() != Thing::Item || !item) continue;
                m_lines.push_back({.title = Util::Text("BASE_UI_COMMON_CRAFT_NEW_ITEM"),
                                   .value = CraftText(*item, product.Value1()),
                                   .isNew = isMarked});
            }
        }
    }
    std::string CraftText(const ItemRow& item, std::int64_t count) const {
        const std::string name = Util::Text(item.Name) + " ";
        const std::string times = Util::TextFormat("COMMON_BUFF_DISPLAY_AMOUNT", count);
        const bool isPlain = item.Properties.empty() || item.Properties.front().IsEmpty() ||
                             item.Properties.front().Category() == Thing::Accelerator;  // its name tells the time
        if (isPlain) return name + (m_kind == DEPOT && m_told == ToldOf::Steps ? times : std::to_string(count));
        // For a first property of 500 and a count of 5: the name, 500, then the text for an amount
        // of 5.
        return name + Util::WholeAmount(item.Properties.front().Value1()) + " " + times;
    }

    void AddProtection() {
        if (m_kind != DEPOT) return;
        // Indexed by resource kind less 1, which is why 03 stands before 02: kind 2 is oil and
        // takes the second key.
        static constexpr std::string_view kKeys[] = {"BASE_UI_DEPOT_DETAIL_DESC_01", "BASE_UI_DEPOT_DETAIL_DESC_03",
                                                     "BASE_UI_DEPOT_DETAIL_DESC_02", "BASE_UI_DEPOT_DETAIL_DESC_04"};
        const auto& depots = COMMON_BUILDING_DEPOT_INFO::Instance();
        const auto* const now = depots.GetTABLE(static_cast<std::int64_t>(m_kind), m_step.LV);
        const auto* const next = depots.GetTABLE(static_cast<std::int64_t>(m_kind), m_nextLevel);
        if (!now || !next) return;
        const bool isNewLevel = m_told == ToldOf::NewLevel;
        // A new level walks its own row, so a resource first protected there is told too;
        // otherwise the present row is walked.
        for (const ObjID& resource : (isNewLevel ? next : now)->Protection) {
            // Unsigned, so kind 0 wraps to a huge number and fails the range test below.
            const std::uint64_t place = resource.KIND() - 1;
            if (resource.Category() != Thing::Resource || place >= std::size(kKeys)) continue;
            const auto amount = [&](const auto* row) {
                const ObjID kept = ObjIDAnalyzer::FindInElements(row->Protection, resource.ContentID());
                return kept.IsEmpty() && !isNewLevel ? resource.Value1() : kept.Value1();
            };
            AddNumber(kKeys[place], amount(now), amount(next));
        }
    }

    eBuildingKind m_kind;
    ExLV m_step;
    const BuildingRow *m_now, *m_next;  // with the values now, and with those of the next step
    const BuildingRow *m_new, *m_old;
    int m_nextLevel;
    bool m_compares;
    ToldOf m_told = ToldOf::Steps;
    std::vector<BuildingLine> m_lines;
};

}  // namespace

std::vector<BuildingLine> BuildingLines(eBuildingKind kind, const ExLV& step, const std::optional<ExLV>& next) {
    return Lines(kind, step, next).All();
}
// Compares default sub-levels: for level 6, that of 5 with that of 6. For level 1 it asks for
// level 0; if the table has no such row, the building counts as just built.
std::vector<BuildingLine> NewLevelLines(eBuildingKind kind, int level) {
    const int step = COMMON_BUILDING_INFO::DEFAULT_SUBLEVEL;
    return Lines(kind, {level - 1, step}, ExLV(level, step)).OfNewLevel();
}

void BuildingLineBlock::OnUpdatedBlock(const BuildingLine& line) {
    // A title alone is a description and goes to its own label. A line with a change but no value
    // still counts as a value line.
    const bool isDescription = !line.title.empty() && line.value.empty() && line.change.empty();
    // Special lines are wrapped in a colour code, which title and value share; the change and
    // lblDesc stay plain.
    const auto text = [&](const std::string& plain) {
        return line.isSpecial ? Util::MakeColoredBBCodeText(plain, Util::MakeColor(166, 207, 69)) : plain;
    };
    lblDesc->text = line.title;
    lblTitle->text = text(line.title);
    lblValue->text = text(line.value);
    lblAfterValue->text = line.change;
    Show(lblDesc, isDescription);
    Show(lblTitle, !isDescription);
    Show(lblValue, !isDescription);
    Show(lblAfterValue, !line.change.empty());
    Show(sprStar, line.isSpecial);
    Show(lblNew, line.isNew);
}

void BuildingLineSheet::Show(std::vector<BuildingLine> lines, const std::string& otherwise) const {
    text->text = otherwise;
    // Both objects are switched each time, so one sheet can go from lines to the text and back.
    // The list must be asked before the move below gives it away.
    text->object().setActive(lines.empty());
    sheet->object().setActive(!lines.empty());
    sheet->SetItems<BuildingLineBlock>(std::move(lines));
    sheet->SetViewPositionToItemAt(0);
}

}  // namespace game
