// Reports of what happened on the field map while the player was away, the last one of each kind.
// FirstContentsContainer keeps them.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"

namespace game {
namespace proto {
struct INFO_COLLECT_REPORT_DESC;
struct INFO_GUILD_BUILDING_REPORT_DESC;
struct INFO_GUILD_TURRET_REPORT_DESC;
struct INFO_MISSILE_ATTACK;
struct INFO_MISSILE_REPORT_DESC;
}  // namespace proto

struct CollectReportInfo {  // troops collected a resource
    void SetInfo(const proto::INFO_COLLECT_REPORT_DESC& record);
    bool Expired() const { return eResourceType == EnumResourcePoint::NonePoint; }

    EnumResourcePoint eResourceType{};
    std::string Name;
    std::int32_t Level = 0;
    std::int64_t Time = 0, Collectd = 0;
    std::int32_t PosX = 0, PosY = 0;
};

struct GuildBuildingReportInfo {  // troops attacked a guild's building
    void SetInfo(const proto::INFO_GUILD_BUILDING_REPORT_DESC& record);
    bool Expired() const { return TargetContentID == 0; }

    std::uint64_t TargetContentID = 0;
    std::int64_t Time = 0;
    std::int32_t Level = 0;
    std::string GuildName, GuildNick;
    std::int32_t PosX = 0, PosY = 0;
    std::int64_t Damage = 0, CurBuildingHP = 0, MaxBuildingHP = 0;
};

struct GuildTurretReportInfo {  // a guild's turret fired
    void SetInfo(const proto::INFO_GUILD_TURRET_REPORT_DESC& record);
    bool Expired() const { return Time < 1; }

    std::int64_t Time = 0;  // game time, milliseconds
    std::uint64_t TargetUserID = 0, ImageID = 0;
    std::int32_t Level = 0;
    std::string Name, GuildName, GuildNick;
    std::int32_t PosX = 0, PosY = 0;
    std::int64_t Damage = 0;
    std::uint64_t DamagedHeroContentID = 0;
    std::vector<ObjID> DamagedUnits;
};

struct MissileAttack {
    void SetInfo(const proto::INFO_MISSILE_ATTACK& record);

    std::int64_t KIND = 0, Damage = 0;
    std::uint64_t nDamagedHeroContentID = 0;
    std::vector<ObjID> DamagedUnits;  // each with the number lost in Value1
};
struct MissileReportInfo {
    void SetInfo(const proto::INFO_MISSILE_REPORT_DESC& record);
    bool Expired() const { return TargetUserID == 0; }

    std::uint64_t TargetUserID = 0, ImageID = 0;
    std::int32_t Level = 0;
    std::int64_t Time = 0;  // game time, milliseconds
    std::string GuildNick, Name;
    std::vector<MissileAttack> MissileAttacks;
};

}  // namespace game
