/*
 * Works out which units a march shows and which slot of a grid of 6 rows and 7 columns they take.
 * LineUp gathers the squads and picks a formation; a march without squads or with a skin for the
 * whole troop ends there, as a single unit. Otherwise ArmyOf sums the squads by category and kind,
 * QuotaOf sets the limits of a category, and Add turns counts into units. Place then hands out
 * slots in the order in which units were added, so the army's order decides who stands in front.
 */
#include "world/troops/LineUp.h"

#include <algorithm>
#include <string>
#include <string_view>

#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "world/graphics/GraphicSetting.h"
#include "world/troops/TroopSetting.h"

namespace game {
using enum EnumCategory;
using enum TroopSetting::FormationType;
using Const = COMMON_CONST_INFO;

// Units of a march

static bool ShowsHeroes(const FieldTaskObj& march) {
    using enum GraphicSetting::Custom_QualitySetting;
    const auto quality = GraphicSetting::customQualitySetting;
    // Middle quality shows heroes in the user's own march alone. Marches of the invader event and
    // of users of kind 1 go without them at any quality.
    const bool isOfGame = march.OwnerID.Category() == EnumCategory::IsleInvaderEvent ||
                          (march.OwnerID.Category() == EnumCategory::User && march.OwnerID.KIND() == 1);
    return !isOfGame && (quality == HIGH || (quality == MIDDLE && march.OwnerID == User::ObjID()));
}

static bool ShowsMembers(const FieldTaskObj& march) {
    return march.IsRallyLeader() && !march.IsCombackFinish();
}
static std::vector<FieldBattleSquadInfo> SquadsOf(const FieldTaskObj& march) {
    auto squads = march.AttkSquads;
    if (!ShowsMembers(march)) return squads;
    for (const ObjID& id : march.RallyInfo.MemberIds) {
        // The leader's own id may be among the members; its squads are already in the copy and
        // would count twice. Members whose march isn't found are left out.
        const auto member = id == march.MyObjID ? nullptr : Field::FieldTaskContainer().GetData(id);
        if (member) squads.insert(squads.end(), member->AttkSquads.begin(), member->AttkSquads.end());
    }
    return squads;
}

namespace {
struct UnitKind {
    std::int64_t kind = 0;
    int count = 0;  // how many are in the march
};
struct Branch {
    EnumCategory category{};
    std::vector<UnitKind> kinds = {};
};
using Army = std::vector<Branch>;
}  // namespace

// The reference points into the army's vectors, so use it before the next call, which may move
// them. A missing category or kind is added at the end with a count of 0.
static UnitKind& KindOf(Army& army, EnumCategory category, std::int64_t kind) {
    auto branch = std::ranges::find(army, category, &Branch::category);
    if (branch == army.end()) branch = army.insert(army.end(), {category});
    const auto known = std::ranges::find(branch->kinds, kind, &UnitKind::kind);
    return known == branch->kinds.end() ? branch->kinds.emplace_back(kind) : *known;
}
static Army ArmyOf(const FieldTaskObj& march, const std::vector<FieldBattleSquadInfo>& squads) {
    Army army;
    // Heroes go in first, so that they lead if the army isn't sorted. They come from the march
    // itself, not from rally members, and a hero in two squads still counts as 1.
    for (const auto& squad : march.AttkSquads) {
        if (squad.hero != 0 && ShowsHeroes(march)) KindOf(army, Hero, squad.hero).count = 1;
    }
    for (const auto& squad : squads) KindOf(army, squad.category, squad.kind).count += squad.cnt;
    return army;
}

// How many units are shown

namespace {
struct Quota {  // for one category
    int least = 0, most = 0;
    int each = 1;                              // how many soldiers one shown unit stands for
    bool counts = TroopSetting::scaleByCount;  // false: one unit for each kind
};
}  // namespace

static int Times(int count, float factor) {
    return static_cast<int>(static_cast<float>(count) * factor);
}
// How many soldiers one unit must stand for, so that the largest category just fills its row. Never fewer than `each`.
static int FitRow(int each, const Army& army, int width) {
    const float machines = Const::FIELD_USER_TROOP_MECHANIC_MULTIPLY;
    int most = 0;
    for (const Branch& branch : army) {
        int count = 0;
        for (const UnitKind& kind : branch.kinds) count += kind.count;
        // Soldiers are weighted to compare them with vehicles. Say a unit stands for 100 soldiers,
        // the factor is 0.5 and the width 5: 2000 soldiers weigh 1000, a row holds 50 * 5 = 250,
        // and `each` grows fourfold, to 400 for soldiers, who then fill 5 places. Aircraft don't
        // set the scale.
        if (branch.category == Soldier) count = Times(count, machines);
        if (branch.category != Aircraft) most = std::max(most, count);
    }
    const int row = std::max(Times(Const::FIELD_USER_TROOP_SOLDIER_PER_UNIT, machines), 1) * width;
    return Times(each, std::max(static_cast<float>(most) / static_cast<float>(row), 1.0f));
}
static Quota QuotaOf(EnumCategory category, TroopSetting::FormationType formation, const FieldTaskObj& march,
                     const Army& army) {
    const bool withMembers = ShowsMembers(march), isRally = march.IsRallyType();
    const float members = withMembers ? Const::FIELD_GROUP_MINMAX_MULTIPLY : 1;
    const float machines = category == Soldier ? 1 : Const::FIELD_USER_TROOP_MECHANIC_MULTIPLY;
    // At least 1, since the army holds the category asked about; the limit below is divided by it.
    const int categories = static_cast<int>(army.size());
    Quota quota{.least = Times(Const::FIELD_USER_TROOP_MIN_UNIT, members),
                .most = Times(Const::FIELD_USER_TROOP_MAX_UNIT, members) / categories,
                .each = Times(Const::FIELD_USER_TROOP_SOLDIER_PER_UNIT, machines)};
    if (formation == ByCategoryScale) {
        const int width = withMembers ? 7 : 5;
        // A hero has no least number here, so Add doesn't repeat it to fill up the row.
        return {category == Hero ? 0 : quota.least, width, FitRow(quota.each, army, width), true};
    }
    if (withMembers) quota.each *= Const::FIELD_GROUP_PER_UNIT_MULTIPLY;
    if (!quota.counts) quota.most = TroopUnit::kRows * TroopUnit::kColumns;
    if (formation == ByCategory) quota.most = std::min(quota.most, isRally ? 14 : 7);
    if (formation == ByCategoryLine) {
        // A rally of three categories gets 6 / 3 = 2 rows for each, which makes 2 * 7 = 14 units.
        const int rows = isRally && !TroopSetting::limitCategoryLine3 ? TroopUnit::kRows / categories : 1;
        quota.most = rows * (isRally ? 7 : 5);
    }
    return quota;
}
static int Add(std::vector<TroopUnit>& units, const Branch& branch, const Quota& quota) {
    int added = 0;
    const auto add = [&](const UnitKind& kind, int count) {
        if (count <= 0) return;
        units.insert(units.end(), static_cast<std::size_t>(count), {branch.category, kind.kind});
        added += count;
    };
    const int each = std::max(quota.each, 1);
    for (const UnitKind& kind : branch.kinds) {
        // Rounds up, so that 250 soldiers at 100 a unit show 3, and a single soldier still shows.
        // Once `most` is reached, nothing is left for later kinds.
        add(kind, std::min(quota.counts ? (kind.count + each - 1) / each : 1, quota.most - added));
    }
    // A small category is filled up with its first kind. KindOf adds a category together with a
    // kind, so front() exists.
    if (quota.counts) add(branch.kinds.front(), quota.least - added);
    return added;
}

// Places in the formation. Each digit is the number of units in a row.

static std::string_view RowsOf(std::size_t count) {
    constexpr std::string_view kRows[] = {"1",    "1",    "11",   "3",    "31",   "32",   "38",   "34",   "35",  "54",
                                          "55",   "551",  "552",  "553",  "554",  "555",  "556",  "566",  "576", "577",
                                          "5771", "5772", "5773", "5774", "5775", "5776", "5777", "7776", "7777"};
    // More than 28 units get the last entry, and Place drops those beyond it.
    return kRows[std::min(count, std::size(kRows) - 1)];
}
static void Place(std::vector<TroopUnit>& units, std::string_view rows, bool isScaled) {
    // The columns that a number of units in a row take, in the order in which they fill. 8 stands for three units, too.
    constexpr std::string_view kColumns[] = {"", "3", "24", "324", "2415", "32415", "241506", "3241506", "234"};
    // There is no entry for 8 here: the rows of this formation come from LineUp, whose digits end
    // at 7.
    constexpr std::string_view kScaled[] = {"", "3", "42", "432", "5421", "32415", "241506", "3241506"};
    std::size_t placed = 0;
    for (int row = 0; row < std::min<int>(static_cast<int>(rows.size()), TroopUnit::kRows); ++row) {
        const auto count = static_cast<std::size_t>(rows[static_cast<std::size_t>(row)] - '0');
        for (const char column : isScaled ? kScaled[count] : kColumns[count]) {
            // Four units with rows "31" get slots 3, 2 and 4, and then 1 * 7 + 3 = 10.
            if (placed < units.size()) units[placed++].slot = row * TroopUnit::kColumns + column - '0';
        }
    }
    units.resize(placed);  // there is no room for more
}

std::vector<TroopUnit> LineUp(const FieldTaskObj& march) {
    const auto squads = SquadsOf(march);
    // A skin without a row isn't used; the troop then lines up by tier.
    const bool hasSkin =
        march.IsUseTroopSkin() && COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(march.TroopSkinKIND) != nullptr;
    const std::int64_t skin = hasSkin ? march.TroopSkinKIND : 0;
    if (squads.empty()) {
        return {{FieldTask, static_cast<std::int64_t>(march.FieldTaskKind()), TroopUnit::kCenter, skin}};
    }
    const auto formation = hasSkin ? ByTroopSkin : march.IsUseTroopSkin() ? ByTier : TroopSetting::formation;
    if (formation == ByTroopSkin) return {{squads.front().category, squads.front().kind, TroopUnit::kCenter, skin}};

    std::vector<TroopUnit> units;
    std::string rows;
    if (formation == BySquad) {
        for (const auto& squad : squads) units.push_back({squad.category, squad.kind});
    } else {
        Army army = ArmyOf(march, squads);
        // ByTier keeps the order in which the squads came, behind the heroes. A category is in the
        // army once, so the sort has no ties.
        if (formation != ByTier) std::ranges::sort(army, {}, &Branch::category);
        for (const Branch& branch : army) {
            const Quota quota = QuotaOf(branch.category, formation, march, army);
            const int width = formation == ByCategoryScale ? quota.most : march.IsRallyType() ? 7 : 5;
            // Seven units at a width of 5 add "52".
            for (int left = Add(units, branch, quota); left > 0; left -= width) {  // each begins a row of its own
                rows += static_cast<char>('0' + std::min(left, width));
            }
        }
    }
    if (units.empty()) return {TroopUnit()};  // a drone
    const bool isInRows = formation == ByCategoryLine || formation == ByCategoryScale;
    Place(units, isInRows ? rows : RowsOf(units.size()), formation == ByCategoryScale);
    return units;
}

}  // namespace game
