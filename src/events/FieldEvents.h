// Events of the field map that aren't changes of its objects: missiles, harvests, a search that found something.
#pragma once
#include <cstdint>
#include <string>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "events/GameEvent.h"

namespace game {

struct FIELD_CITYTOWER_MISSILE_ATTACK {
    static constexpr std::string_view ID = GameEvent::ID::FIELD_CITYTOWER_MISSILE_ATTACK;
    ObjID TowerID;
    std::int64_t Damage = 0;
};

struct FIELD_MISSILE_ATTACK {  // also raised as FIELD_MISSILE_ATTACK_END
    static constexpr std::string_view ID = GameEvent::ID::FIELD_MISSILE_ATTACK;
    ObjID ShooterID;
    std::int64_t OwnerID = 0;
    ObjID FieldTaskID;
    EnumMissileType Type{};
    std::int64_t KIND = 0;
};

struct FIELD_GUILD_GEM_MINE_HARVEST {
    static constexpr std::string_view ID = GameEvent::ID::FIELD_GUILD_GEM_MINE_HARVEST;
    ObjID MineID;
    ObjID GuildHeadQuarterID;  // where the harvest goes
};
struct FIELD_GUILD_GEM_MINE_HARVEST_TARGET_USER {  // the player harvested the mine
    static constexpr std::string_view ID = GameEvent::ID::FIELD_GUILD_GEM_MINE_HARVEST_TARGET_USER;
    ObjID MineID, GuildHeadQuarterID;
    std::int64_t GuildTexAmount = 0;
};

struct FIELD_OBJECT_TARGETING_SHOW {
    static constexpr std::string_view ID = GameEvent::ID::FIELD_OBJECT_TARGETING_SHOW;
    ObjID TargetOID;
    std::string text;  // what the object says; may be empty
};

struct DISPATCH_DATA_BASE_INFO_GUILD_BUILDING_MODIFY_HP {
    static constexpr std::string_view ID = GameEvent::ID::DISPATCH_DATA_BASE_INFO_GUILD_BUILDING_MODIFY_HP;
    ObjID buildingID;
};
struct DISPATCH_DATA_BASE_INFO_GUILD_BUILDING_MODIFY_CONTRIBUTION {
    static constexpr std::string_view ID = GameEvent::ID::DISPATCH_DATA_BASE_INFO_GUILD_BUILDING_MODIFY_CONTRIBUTION;
    ObjID buildingID;
};

}  // namespace game
