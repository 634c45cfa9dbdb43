// The lookups of QdtManager: which category is in which table.
#include "core/QDebug.h"
#include "data/loading/QdtManager.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "data/tables/COMMON_MAGIC_OBJECT_INFO.h"
#include "data/tables/COMMON_MISSILE_PRODUCT_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "data/tables/COMMON_SIEGE_WORLDWAR_INFO.h"
#include "data/tables/COMMON_STRUCTURE_INFO.h"
#include "data/tables/COMMON_UNIT_AIRCRAFT_INFO.h"
#include "data/tables/COMMON_UNIT_ARTILLERY_INFO.h"
#include "data/tables/COMMON_UNIT_BOSS_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "data/tables/COMMON_UNIT_VEHICLE_INFO.h"

namespace game {

namespace {

using Reload = QdtManager::Reload;

// Reloads before fetching the instance, so that the lookup sees the new rows. Just the table T is
// reloaded, not others that belong to it.
template <class T>
const T& Get(Reload reload = Reload::No) {
    if (reload == Reload::Yes) T::Reload();
    return T::Instance();
}

enum class Field { None, Normal, WorldWar };
// The number alone decides the field. 0, negative numbers, 999, 1000 and anything from 1999 on
// belong to neither.
Field FieldOf(std::int64_t kind) {  // of a city or a tower
    if (kind >= 1 && kind <= 998) return Field::Normal;
    return kind >= 1001 && kind <= 1998 ? Field::WorldWar : Field::None;
}

// `find` is a generic callable because the two tables are different types. It is called once, with
// the table that `kind` selects. For a number in neither range the result is null, and no table is
// fetched or reloaded.
template <class Find>
const IQDTSiegeInfo* FindSiege(std::int64_t kind, Reload reload, Find find) {
    switch (FieldOf(kind)) {
        case Field::Normal:
            return find(Get<COMMON_SIEGE_INFO>(reload));
        case Field::WorldWar:
            return find(Get<COMMON_SIEGE_WORLDWAR_INFO>(reload));
        default:
            return nullptr;
    }
}

}  // namespace

// How much of the key counts depends on the category. Building uses all three numbers, while
// outposts, labs, equipment and heroes use kind and level. For the rest `level` and `sublevel` are
// ignored, so a wrong one goes unnoticed. Boss, Artillery, Structure and MagicObject are handled
// by FindUnit and end in the error here.
const IQDTKeyBase* QdtManager::FindQDT(EnumCategory category, std::int64_t kind, std::int64_t level,
                                       std::int64_t sublevel) {
    switch (category) {
        case EnumCategory::IsleOutpost:
            return Get<COMMON_FIELD_BUILDING_INFO>().GetTABLE(kind, level);
        case EnumCategory::Building:
            return Get<COMMON_BUILDING_INFO>().GetTABLE(kind, level, sublevel);
        case EnumCategory::Lab:
            return Get<COMMON_LAB_INFO>().GetTABLE(kind, level);
        case EnumCategory::Equipment:
            return Get<COMMON_ITEM_EQUIP_INFO>().GetTABLE(kind, level);
        case EnumCategory::Missile:
            return Get<COMMON_MISSILE_PRODUCT_INFO>().GetTABLE(kind);
        case EnumCategory::Craft:
            return Get<COMMON_ITEM_CRAFT_INFO>().GetTABLE(kind);
        case EnumCategory::Hero:
            return Get<COMMON_HERO_INFO>().GetTABLE(kind, level);
        case EnumCategory::Soldier:
            return Get<COMMON_UNIT_SOLDIER_INFO>().GetTABLE(kind);
        case EnumCategory::Vehicle:
            return Get<COMMON_UNIT_VEHICLE_INFO>().GetTABLE(kind);
        case EnumCategory::Aircraft:
            return Get<COMMON_UNIT_AIRCRAFT_INFO>().GetTABLE(kind);
        // No category is an ordinary input and gives null silently, unlike a category without a
        // case.
        case EnumCategory::NoneCategory:
            return nullptr;
        default:
            QDebug::LogError("Can't find a Catetory: {0}, Kind: {1}", category, kind);
            return nullptr;
    }
}

// `grade` matters for heroes only; other units are found by kind. `reload` affects just the table
// of the given category, and nothing is reloaded when the category has none.
const IQDTKeyBase* QdtManager::FindUnit(EnumCategory category, std::int64_t kind, std::int64_t grade, Reload reload) {
    switch (category) {
        case EnumCategory::Hero:
            // Heroes are looked up by grade here, but by level in FindQDT, so the same numbers can
            // lead to different rows.
            return Get<COMMON_HERO_INFO>(reload).GetGRADE(kind, grade, COMMON_HERO_GRADE_INFO::BATTLE_DEFAULT_PIECE);
        case EnumCategory::Soldier:
            return Get<COMMON_UNIT_SOLDIER_INFO>(reload).GetTABLE(kind);
        case EnumCategory::Vehicle:
            return Get<COMMON_UNIT_VEHICLE_INFO>(reload).GetTABLE(kind);
        case EnumCategory::Aircraft:
            return Get<COMMON_UNIT_AIRCRAFT_INFO>(reload).GetTABLE(kind);
        case EnumCategory::Boss:
            return Get<COMMON_UNIT_BOSS_INFO>(reload).GetTABLE(kind);
        case EnumCategory::Artillery:
            return Get<COMMON_UNIT_ARTILLERY_INFO>(reload).GetTABLE(kind);
        case EnumCategory::Structure:
            return Get<COMMON_STRUCTURE_INFO>(reload).GetTABLE(kind);
        case EnumCategory::MagicObject:
            return Get<COMMON_MAGIC_OBJECT_INFO>(reload).GetTABLE(kind);
        case EnumCategory::NoneCategory:
            return nullptr;
        default:
            QDebug::LogError("Can't find a Catetory: {0}, Kind: {1}", category, kind);
            return nullptr;
    }
}

// Covers the same categories as FindUnit; a new kind of unit needs a case in both. True means that
// the category has a table of units, not that the callback was called.
bool QdtManager::ForEachUnit(EnumCategory category, const ForEachUnitCallback& callback, Reload reload) {
    switch (category) {
        case EnumCategory::Hero:
            Get<COMMON_HERO_INFO>(reload).ForEachUnit(callback);
            return true;
        case EnumCategory::Soldier:
            Get<COMMON_UNIT_SOLDIER_INFO>(reload).ForEachUnit(callback);
            return true;
        case EnumCategory::Vehicle:
            Get<COMMON_UNIT_VEHICLE_INFO>(reload).ForEachUnit(callback);
            return true;
        case EnumCategory::Aircraft:
            Get<COMMON_UNIT_AIRCRAFT_INFO>(reload).ForEachUnit(callback);
            return true;
        case EnumCategory::Boss:
            Get<COMMON_UNIT_BOSS_INFO>(reload).ForEachUnit(callback);
            return true;
        case EnumCategory::Artillery:
            Get<COMMON_UNIT_ARTILLERY_INFO>(reload).ForEachUnit(callback);
            return true;
        case EnumCategory::Structure:
            Get<COMMON_STRUCTURE_INFO>(reload).ForEachUnit(callback);
            return true;
        case EnumCategory::MagicObject:
            Get<COMMON_MAGIC_OBJECT_INFO>(reload).ForEachUnit(callback);
            return true;
        case EnumCategory::NoneCategory:
            return false;
        default:
            QDebug::LogError("Can't find a Catetory: {0}", category);
            return false;
    }
}

const IQDTSiegeInfo* QdtManager::FindCity(std::int64_t cityKind, Reload reload) {
    return FindSiege(cityKind, reload,
                     [&](const auto& table) -> const IQDTSiegeInfo* { return table.GetTABLE(cityKind); });
}
// The city's number selects the table and the grade's number the row in it. City 1200 with grade 3
// looks up grade 3 in the world war table, although 3 by itself would fall in the normal range.
const IQDTSiegeInfo* QdtManager::FindCityGrade(std::int64_t cityKind, std::int64_t gradeKind, Reload reload) {
    return FindSiege(cityKind, reload,
                     [&](const auto& table) -> const IQDTSiegeInfo* { return table.GetCITYGRADE(gradeKind); });
}
// Towers are numbered in the same two ranges as cities, so the tower's own number selects the
// table.
const IQDTSiegeInfo* QdtManager::FindTower(std::int64_t towerKind, Reload reload) {
    return FindSiege(towerKind, reload,
                     [&](const auto& table) -> const IQDTSiegeInfo* { return table.GetTOWER(towerKind); });
}
// Finds a tower by the city it is linked to and its position there. The cast serves the range
// check: a number too large for the signed type turns negative and gives null. The table itself
// gets the unsigned number.
const IQDTSiegeInfo* QdtManager::FindTower(std::uint64_t linkCityKind, EnumCityTowerPos pos, Reload reload) {
    return FindSiege(static_cast<std::int64_t>(linkCityKind), reload,
                     [&](const auto& table) -> const IQDTSiegeInfo* { return table.GetTOWER(linkCityKind, pos); });
}
// City and tower must belong to the same field: city 5 with tower 1005 gives the zero vector
// before any table is touched. A caller can't tell this result from a real position at the origin.
engine::Vec3 QdtManager::GetCityTowerPosition(std::int64_t cityKind, std::int64_t towerKind, Reload reload) {
    const Field field = FieldOf(cityKind);
    if (field == Field::None || field != FieldOf(towerKind)) return engine::Vec3(0);
    return field == Field::Normal ? Get<COMMON_SIEGE_INFO>(reload).GetCityTowerPosition(cityKind, towerKind)
                                  : Get<COMMON_SIEGE_WORLDWAR_INFO>(reload).GetCityTowerPosition(cityKind, towerKind);
}

}  // namespace game
