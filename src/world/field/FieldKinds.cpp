/*
 * Maps each category of field object to the function that gives its model a view and the one that
 * names its asset. Callers find the row by category and pass the object to its asset function,
 * which looks in the data tables by kind and, for some categories, by level or skin. An asset
 * function whose table has no row mostly answers with an empty name, while base camps fall back to
 * a name made from the level. The sizes of objects are found separately, by ID.
 */
#include "world/field/FieldKinds.h"

#include <algorithm>

#include "core/text/Format.h"
#include "data/loading/QdtManager.h"
#include "data/tables/COMMON_BUILDING_CASTLE_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/field/FODIsle.h"
#include "model/field/GuildAreas.h"
#include "world/field/WOFViewCity.h"
#include "world/field/WOFViewGemMine.h"
#include "world/field/WOFViewGuildBuilding.h"
#include "world/field/WOFViewMonster.h"
#include "world/field/WOFViewOutpost.h"
#include "world/field/WOFViewResource.h"
#include "world/field/WOFViewUser.h"

namespace game {

std::string BaseCampAsset(int level, int skin) {
    level = std::max(level, 1);
    const auto* const look = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(skin);
    // A skin other than the default one wins over the level, provided that its row names an asset.
    // Otherwise the castle's level decides.
    if (look && skin != COMMON_CUSTOMIZING_INFO::DEFAULT_ISLE_SKIN_KIND && !look->AssetName.empty()) {
        return std::string(look->AssetName);
    }
    const auto* const castle = COMMON_BUILDING_CASTLE_INFO::Instance().GetTABLE(level);
    // Without a row, level 7 gives fov_basecamp_07. Levels below 1 were raised to 1 above, so the
    // name never has a 0 or a negative number.
    return castle ? std::string(castle->AssetName) : *Format("fov_basecamp_{0:00}", level);
}
std::string HeroAsset(const ObjID& hero) {
    static constexpr std::pair<EnumCategory, const char*> kUnits[] = {
        {EnumCategory::Soldier, "fo_etc_displayunit_deltaforce"},
        {EnumCategory::Vehicle, "fo_etc_displayunit_tank"},
        {EnumCategory::Aircraft, "fo_etc_displayunit_aircraft"},
    };
    const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(hero.KIND()));
    // A hero without a row, or with a unit type that isn't listed, gets an empty name.
    for (const auto& [led, asset] : kUnits) {
        if (row && row->UnitType == led) return asset;
    }
    return {};
}
static std::string UserAsset(const FieldObjectData& object) {
    // The cast isn't checked at run time. It relies on kFieldKinds, where this function stands in
    // the row of IsleUser alone, so the object has to be a FODIsleUser.
    return BaseCampAsset(object.Level, static_cast<const FODIsleUser&>(object).IsleSkin);
}

static std::string MonsterAsset(const FieldObjectData& object) {
    const auto* const row = COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(object.MyObjID.KIND()));
    return row ? std::string(row->AssetName) : "";
}
static std::string ResourceAsset(const FieldObjectData& object) {
    constexpr const char* kAssets[] = {"", "fov_st_food", "fov_st_oil", "fov_st_iron", "fov_st_money"};
    const std::uint64_t kind = object.MyObjID.KIND();
    // Kinds 1 to 4 pick their name from the list and kind 0 gets an empty one. From 5 on, the
    // object is a gold mine named by its level, which counts as at least 1.
    return kind < std::size(kAssets) ? kAssets[kind] : *Format("fov_st_goldmine_{0:00}", std::max(object.Level, 1));
}

static std::string OutpostAsset(const FieldObjectData& object) {
    const auto kind = static_cast<std::int64_t>(object.MyObjID.KIND());
    // The row depends on kind and level together, so an outpost can look different at each level.
    const auto* const row = COMMON_FIELD_BUILDING_INFO::Instance().GetTABLE(kind, object.Level);
    return row ? std::string(row->AssetName) : "";
}
static std::string MineAsset(const FieldObjectData& object) {
    const auto* const row = FIELD_CASE_JAM_MINE_INFO::GetTABLE(static_cast<std::int64_t>(object.MyObjID.KIND()));
    return row ? std::string(row->AssetName) : "";
}

static std::string GuildBuildingAsset(const FieldObjectData& object) {
    // Walls have to be sorted out first, since their name comes from a model number and not from
    // the table.
    if (WOFViewGuildBuilding::IsWall(object.MyObjID)) {
        return *Format("fov_gd_wall_{0:00}", WOFViewGuildBuilding::WallModelOf(object));
    }
    // The row of level 1 serves for all levels of a building.
    const auto* const row =
        COMMON_GUILD_BUILDING_INFO::Instance().GetTABLE(static_cast<std::int64_t>(object.MyObjID.KIND()), 1);
    return row ? std::string(row->AssetName) : "";
}
static std::string CityAsset(const FieldObjectData& object) {
    const ObjID& id = object.MyObjID;
    // Cities and their towers share this function; the category passed along tells them apart.
    const auto* const row = QdtManager::GetQDTSiege<IQDTSiegeInfo>(id.Category(), static_cast<std::int64_t>(id.KIND()));
    return row ? std::string(row->GetAssetName()) : "";
}

template <class View>
static WOViewField& AddView(engine::SceneObject& model) {
    // If the model already has a view, View is ignored and nothing is added, so that one object
    // doesn't get two views.
    auto* const own = model.get<WOViewField>();  // a template may bring its own view
    return own ? *own : model.add<View>();
}
// A category needs a row here to be found by FindFieldKind, which returns null for all others. The
// first match counts, so each category should appear once.
static constexpr FieldKind kFieldKinds[] = {
    {EnumCategory::IsleUser, &AddView<WOFViewUser>, &UserAsset},
    {EnumCategory::Monster, &AddView<WOFViewMonster>, &MonsterAsset},
    {EnumCategory::IsleResource, &AddView<WOFViewResource>, &ResourceAsset},
    {EnumCategory::IsleOutpost, &AddView<WOFViewOutpost>, &OutpostAsset},
    {EnumCategory::Mine, &AddView<WOFViewGemMine>, &MineAsset},
    {EnumCategory::GuildBuilding, &AddView<WOFViewGuildBuilding>, &GuildBuildingAsset},
    {EnumCategory::City, &AddView<WOFViewCity>, &CityAsset},
    {EnumCategory::CityTower, &AddView<WOFViewCityTower>, &CityAsset},
};

// Game rules only use the sizes in the tables. A view takes up room even without one.
int VolumeOf(const ObjID& id) {
    using enum EnumCategory;
    constexpr std::pair<EnumCategory, int> kUsual[] = {{User, 2},        {IsleUserAssault, 2}, {Mine, 2},
                                                       {IsleOutpost, 2}, {City, 10},           {CityTower, 3}};
    // A positive size from the tables comes first. Without one, a Mine takes 2 from the list, and
    // a Monster, which isn't listed, takes 1.
    if (const int known = Util::GetVolume(id.ContentID()); known > 0) return known;
    const auto* const usual = std::ranges::find(kUsual, id.Category(), &std::pair<EnumCategory, int>::first);
    return usual == std::end(kUsual) ? 1 : usual->second;
}

std::span<const FieldKind> FieldKinds() {
    return kFieldKinds;
}
const FieldKind* FindFieldKind(EnumCategory category) {
    const auto* const found = std::ranges::find(kFieldKinds, category, &FieldKind::category);
    return found == std::end(kFieldKinds) ? nullptr : found;
}

}  // namespace game
