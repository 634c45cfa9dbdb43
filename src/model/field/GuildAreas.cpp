/*
 * Works out how many cells an object covers and how far its claim on the surrounding land reaches,
 * mostly from table rows, where a missing row counts as size 0. AreaOf joins both sizes with the
 * owner and the building's state into a FieldArea, or gives nothing when the object claims no
 * land. The placement queries turn a position and a width into a rectangle and put it to
 * Field::AreaMap() together with the player's guild ID.
 */
#include "model/field/GuildAreas.h"

#include "core/Enums.h"
#include "core/content/GuildBuildingKind.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/loading/QdtManager.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/field/Cities.h"
#include "model/field/FODGuildBuilding.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/MyGuild.h"

namespace game {

int Util::GetVolume(std::uint64_t contentID) {
    // Takes the size column as a member pointer, so that one helper serves rows of different types
    // and handles a missing row for all of them.
    const auto sizeOf = [](const auto* row, auto size) { return row ? static_cast<int>(row->*size) : 0; };
    const auto kind = static_cast<std::int64_t>(ObjID::GetKIND(contentID));
    switch (const EnumCategory category = ObjID::GetCategory(contentID)) {
        case EnumCategory::Monster:
            return sizeOf(COMMON_MONSTER_INFO::Instance().GetTABLE(kind), &COMMON_MONSTER_INFO::tagTABLE::Volume);
        case EnumCategory::IsleUser:
        case EnumCategory::IsleResource:
            return 2;
        case EnumCategory::GuildBuilding:
            return sizeOf(COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(kind),
                          &COMMON_GUILD_BUILDING_INFO::tagDEFAULT::Size);
        // Row (1, 1) is used for every outpost, whatever its kind, so outposts share one size.
        case EnumCategory::IsleOutpost:
            return sizeOf(COMMON_FIELD_BUILDING_INFO::Instance().GetTABLE(1, 1),
                          &COMMON_FIELD_BUILDING_INFO::tagTABLE::Size);
        case EnumCategory::City:
        case EnumCategory::CityTower: {
            const auto* const row = QdtManager::GetQDTSiege<IQDTSiegeInfo>(category, kind);
            return row ? row->GetSize() : 0;
        }
        default:
            return 0;
    }
}

// A KIND only has a meaning within its category. Objects that aren't guild buildings become
// Invalid here, so their number can't be mistaken for a building kind by the checks below.
static EnumGuildBuildingKind KindOf(const ObjID& id) {
    const bool isBuilding = id.Category() == EnumCategory::GuildBuilding;
    return isBuilding ? static_cast<EnumGuildBuildingKind>(id.KIND()) : EnumGuildBuildingKind::Invalid;
}
bool Util::IsOutpostGuildBuilding(const ObjID& id) {
    return IsHPBuilding(KindOf(id));
}
bool Util::IsRegionCheckCoverGuildBuilding(const ObjID& id) {
    const EnumGuildBuildingKind kind = KindOf(id);
    // Buildings that claim no land themselves have to stand on the guild's land. RaidDevice is
    // excepted by name, and Invalid keeps objects that aren't guild buildings out.
    return kind != EnumGuildBuildingKind::Invalid && kind != EnumGuildBuildingKind::RaidDevice && !HasRegion(kind);
}
bool Util::IsRegionCheckbNotOtherOverlap(const ObjID& id) {
    return KindOf(id) == EnumGuildBuildingKind::Headquarters;
}
bool Util::IsRegionCheckOverlapGuildBuilding(const ObjID& id) {
    return KindOf(id) == EnumGuildBuildingKind::ControlTower;
}
bool Util::IsRegionCreateObject(const ObjID& id) {
    return id.Category() == EnumCategory::City || HasRegion(KindOf(id));
}

// The reach has no column of its own: it is the value of a FieldAreaBuff among the row's
// Properties. The category in `whose` picks which one, Guild for claimed land and GuildRaidDevice
// for the raid device.
static int AreaByBuff(std::int64_t kind, std::int64_t level, EnumCategory whose) {
    const auto* const row = COMMON_GUILD_BUILDING_INFO::Instance().GetTABLE(kind, level);
    if (!row) return 0;
    return static_cast<int>(ObjIDAnalyzer::FindBaseValueInBuffProperties(
        row->Properties, BuffContents::EffectID(EnumBuffCategory::FieldAreaBuff, whose)));
}
int Util::GetRegionSize(EnumCategory category, std::int64_t KIND, std::int64_t Level) {
    // A city's reach depends on its grade, so two rows are needed, and Level is ignored.
    if (category == EnumCategory::City) {
        const auto* const city = QdtManager::GetQDTCity<IQDTCity>(KIND);
        const auto* const grade = city ? QdtManager::GetQDTCityGrade<IQDTCItyGrade>(KIND, city->GetGrade()) : nullptr;
        return grade ? grade->GetFieldArea() : 0;
    }
    const bool claims = category == EnumCategory::GuildBuilding && HasRegion(static_cast<EnumGuildBuildingKind>(KIND));
    return claims ? AreaByBuff(KIND, Level, EnumCategory::Guild) : 0;
}

// The object on the map comes first, then the player's own guild's list. A building found in
// neither counts as level 1.
static std::int64_t LevelOf(const ObjID& building) {
    if (const auto object = Field::FieldObjectContainer().GetData<FODGuildBuilding>(building)) return object->Level;
    const auto own = MyGuild::GuildBuildingContainer().GetData(building);  // may be out of sight
    return own ? own->Level : 1;
}
int Util::GetRegionSize(const ObjID& id) {
    if (!IsRegionCreateObject(id)) return 0;
    // Cities pass 0 because their level isn't used, which saves the lookup.
    return GetRegionSize(id.Category(), id.KIND(), id.Category() == EnumCategory::City ? 0 : LevelOf(id));
}
int Util::GetRaidDeviceRegionSize(const ObjID& id) {
    constexpr auto kKind = static_cast<std::int64_t>(EnumGuildBuildingKind::RaidDevice);
    if (id.Category() != EnumCategory::GuildBuilding || id.KIND() != kKind) return 0;
    return AreaByBuff(kKind, LevelOf(id), EnumCategory::GuildRaidDevice);
}

std::optional<FieldArea> Util::AreaOf(const FieldObjectData& object) {
    const ObjID& id = object.MyObjID;
    if (!IsRegionCreateObject(id)) return {};
    if (id.Category() == EnumCategory::City) {
        const auto* const row = CityRowOf(id);
        const int size = GetRegionSize(id);
        // A city without a row or a reach yields no area at all, rather than an empty one. Its
        // owner is the city's KIND, while a building's owner is its guild's ID.
        if (!row || size <= 0) return {};
        return FieldArea{.owner = static_cast<std::int64_t>(id.KIND()),
                         .cells = FieldArea::Around({row->GetPosX(), row->GetPosZ()}, row->GetSize(), size)};
    }
    // The static_cast checks nothing. It relies on whatever passes IsRegionCreateObject and isn't
    // a city being a FODGuildBuilding, so another category that claims land would need its own
    // branch above.
    const auto& building = static_cast<const FODGuildBuilding&>(object);
    const auto* const row = COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(id.KIND());
    // The level is read from the object at hand and not through LevelOf, so the result doesn't
    // depend on the object being in the container.
    const int size = GetRegionSize(id.Category(), id.KIND(), building.Level);
    if (!row || size <= 0) return {};
    return FieldArea{.owner = building.GuildID,
                     .cells = FieldArea::Around(building.Cell(), row->Size, size),
                     .complete = building.Status != EnumGuildBuildingStatus::Constructing,
                     .functionOpen = building.AreaFunctionOpen,
                     .priority = static_cast<std::int64_t>(building.DeployedPriority)};
}

// A reach of 0 leaves just the cells the object stands on. Claims are built with the same Around,
// so ground and land are laid out from a position in the same way.
static CellRect Ground(int x, int y, int volume) {
    return FieldArea::Around({x, y}, volume, 0);
}
bool Util::IsCoverAllyGuildArea(int x, int y, int volume, FieldArea::Wanted wanted) {
    return Field::AreaMap().IsCoverArea(User::GuildDBID(), Ground(x, y, volume), wanted);
}
bool Util::IsInEnemyGuildArea(int x, int y, int volume, FieldArea::Wanted wanted) {
    return Field::AreaMap().IsOverlapAreaOther(User::GuildDBID(), Ground(x, y, volume), wanted);
}
std::int64_t Util::GetOverlabEnumyID(int x, int y, int volume, FieldArea::Wanted wanted) {
    return Field::AreaMap().GetOverlabOtherAreaID(User::GuildDBID(), Ground(x, y, volume), wanted);
}

// Others

bool Util::IsOutpostLearnPeriod() {
    const int level = User::CastleLevel();
    // Both ends of the range count. The check for a level above 0 holds even if the table's
    // minimum is 0.
    return level > 0 && COMMON_FIELD_BUILDING_INFO::OUTPOST_LEARN_CASTLE_LEVEL_MIN <= level &&
           level <= COMMON_FIELD_BUILDING_INFO::OUTPOST_LEARN_CASTLE_LEVEL_MAX;
}
// The first source that has a colour wins: the one known from objects on the map unless fully
// transparent, then the table colour of the player's own guild, then kEmpire.
engine::Color Util::GetGuildAreaSymbolColor(std::int64_t guildID) {
    constexpr engine::Color kEmpire{206 / 255.f, 0, 0, 1};
    const auto seen = Field::FieldObjectContainer().GetRenderSymbolColor(guildID);
    if (seen && seen->a > 0) return *seen;
    // Guild 0 is never the player's own, even when User::GuildDBID() is 0 as well.
    const bool isMine = guildID != 0 && guildID == User::GuildDBID();
    const auto* const own =
        isMine ? COMMON_GUILD_INFO::Instance().GetSYMBOLCOLOR(MyGuild::BaseInfo().SymbolColor) : nullptr;
    return own ? own->ColorRGB() : kEmpire;
}

}  // namespace game
