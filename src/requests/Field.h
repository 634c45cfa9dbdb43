// Requests about the field map: searches, marches, outposts and sieges.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/FieldCell.h"
#include "core/ObjID.h"

namespace game {
// Declared but not defined, which is enough for the references to vectors below and keeps the
// model headers out of this one. Code that builds such a vector must include the struct's own
// header.
struct FieldPoint;
struct FieldSector;
}  // namespace game

namespace game::SendHandle {

// What is in sight
bool SendGS_FIELD_EYESIGHT_UPDATE_REQ(int serverID, bool on, FieldCell cell, EnumLODType lod,
                                      const std::vector<FieldSector>& objectSectors,
                                      const std::vector<FieldSector>& taskSectors);
// Needs ids alone; use the request below when the positions are known and should go along.
bool SendGS_FIELD_OBJECT_DETAIL_REQ(const std::vector<ObjID>& ids);
bool SendGS_FIELD_OBJECT_DATA_REQ(const std::vector<FieldPoint>& points);

// Searches. The search by position also moves the view there.
struct FieldSearch {
    // The braces set the enum to its zero value, so a FieldSearch that is only partly filled never
    // holds a random category.
    EnumCategory category{};
    // Both are 64-bit here, and both are copied unchanged into the two search requests.
    std::int64_t kind = 0, level = 0;
    // Goes out as StartObjID. Left alone, it is a default-constructed ObjID.
    ObjID startObjID;
    bool includeAlly = false;
    std::uint32_t layer = 0;
    // False unless the caller sets it, so a fresh search has to be marked as such explicitly.
    bool isNewSearch = false;
};
// Takes the same struct as the debug search, so one FieldSearch can be passed to either.
bool SendGS_FIELD_SEARCH_REQ(const FieldSearch& search);
bool SendGS_FIELD_DEBUG_SEARCH_REQ(const FieldSearch& search);
bool SendGS_USER_FIND_FIELD_OBJECT_REQ();  // for the target that is selected in the radar
bool SendGS_FIELD_POS_SEARCH_REQ(FieldCell cell, EnumFieldObjectFindType findType);

// Marches
struct Departure {
    // `startID` goes out as BaseCampID, and `targetID` also serves as the key under which the
    // squads are stored for later marches.
    ObjID startID, targetID;
    // Goes out as Type. The zero value is a default and not a choice, so set it for each march.
    EnumFieldTaskKind kind{};
    std::int32_t troopSkinKIND = 0;
    // Used twice when the march is created: stored in SquadAutoRegist and sent as Squads.
    std::vector<ObjID> squadIDs;
    EnumFieldTaskRally rally{};
    std::int32_t relayActionKIND = 0;  // a row of RELAYATTACK, for several attacks; 0: one
    // Goes out as RallyWaitTime, without being turned into a length of time here.
    std::int32_t rallyWaitTimeType = 0;
    bool rallyAutoStart = false;
};
// Stores the squads as well as sending the request, so calling it has an effect on the client even
// when it returns false.
bool SendGS_FIELD_TASK_CREATE_REQ(const Departure& departure);
// Three ObjIDs stand in a row: the leader's march, then the start, then the target. Swapping two
// of them still compiles.
bool SendGS_FIELD_TASK_RALLY_JOIN_REQ(const ObjID& leaderTaskID, const ObjID& startID, const ObjID& targetID,
                                      std::int32_t troopSkinKIND, const std::vector<ObjID>& squadIDs);
bool SendGS_FIELD_TASK_MEMBER_SQUAD_RETURN_REQ(const ObjID& startID, const ObjID& targetID, std::int32_t troopSkinKIND,
                                               const std::vector<ObjID>& squadIDs);
bool SendGS_FIELD_TASK_ISLE_MOVE_REQ(FieldCell target, const ObjID& itemID, std::int64_t gold,
                                     EnumFieldIsleMoveType type);  // paid with the item or, without one, with gold
// Pass the ids as they are held; the function sets their third word to 0 itself.
bool SendGS_FIELD_TASK_CHANGE_COMBAT_ORDER_REQ(const ObjID& firstTaskID, const ObjID& secondTaskID);
bool SendGS_FIELD_TASK_RELAY_ACTION_CANCEL_REQ(const ObjID& taskID);

// Attacks and path forecasts with the target's position
bool SendGS_FIELD_ATTACK_RESOURCE_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                      const std::vector<ObjID>& squadIDs);
bool SendGS_FIELD_ATTACK_USER_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                  const std::vector<ObjID>& squadIDs);
bool SendGS_FIELD_JOINT_DEFENSE_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                    const std::vector<ObjID>& squadIDs);
bool SendGS_FIELD_JOIN_ATTACK_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                  const std::vector<ObjID>& squadIDs);
// The start comes before the target, and the position belongs to the target.
bool SendGS_FIELD_SCOUT_PATH_FORECAST_REQ(const ObjID& startObjID, const ObjID& targetObjID, std::int32_t targetPosX,
                                          std::int32_t targetPosY);
bool SendGS_FIELD_PATH_FORECAST_REQ(const ObjID& startObjID, const ObjID& targetObjID, std::int32_t targetPosX,
                                    std::int32_t targetPosY);

bool SendGS_EXPLORE_MONSTER_DESTROY_REQ(const ObjID& id);
bool SendGS_FIELD_ATTACK_MONSTER_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                     const std::vector<ObjID>& squadIDs);
// `interval` comes last, after the squads, and is the one difference from the signature of the
// monster attack above.
bool SendGS_FIELD_JOINT_ATTACK_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                   const std::vector<ObjID>& squadIDs, std::int32_t interval);
// Same signature as the scout's path forecast: start, target, then the target's position. A call
// to the wrong one of the two still compiles.
bool SendGS_FIELD_SCOUT_REQ(const ObjID& startObjID, const ObjID& targetObjID, std::int32_t targetPosX,
                            std::int32_t targetPosY);
bool SendGS_FIELD_TASK_UPDATE_REQ(const ObjID& taskID);
bool SendGS_FIELD_TASK_CANCEL_REQ(const ObjID& fieldTaskID);
bool SendGS_FIELD_TASK_RALLY_MEMBER_CANCEL_REQ(const ObjID& fieldTaskID);
bool SendGS_FIELD_TASK_RALLY_INFO_REQ(const ObjID& fieldTaskID);
bool SendGS_FIELD_TASK_RALLY_START_REQ(const ObjID& fieldTaskID);
// Unlike the requests around it, this one wants the field object's id and not a march's.
bool SendGS_FIELD_TASK_DEFENSE_SUPPORT_INFO_REQ(const ObjID& fieldObjectID);
// Pass the id of the march; it is sent as FieldTaskID.
bool SendGS_FIELD_TASK_CITY_DEFENSE_RETURN_REQ(const ObjID& id);
bool SendGS_FIELD_TASK_INFO_REQ(const ObjID& fieldTaskID);
bool SendGS_FIELD_USER_OUTPOST_UPGRADE_REQ(const ObjID& id);
bool SendGS_FIELD_OUTPOST_DESTROY_REQ(const ObjID& outpostID);
bool SendGS_FIELD_OUTPOST_CHANGE_NAME_REQ(const ObjID& outpostID, std::string_view name);
bool SendGS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ(const ObjID& cityID);
bool SendGS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ(const ObjID& cityID);
bool SendGS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ();
// Sends nothing unless the tower's city is under siege.
bool SendGS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_REQ(const ObjID& cityTowerID, EnumCityTowerSkill skill);
// `name` and `nameNum` are both sent, so fill both with values that agree.
bool SendGS_FIELD_CREATE_OUTPOST_REQ(std::int32_t targetPosX, std::int32_t targetPosY, std::string_view name,
                                     std::int32_t nameNum);
bool SendGS_FIELD_INVASION_SIEGEWAR_INFO_REQ();
// Takes several cities at once; the cancel request below has the same signature and undoes nothing
// by itself on the client.
bool SendGS_FIELD_CITY_SIEGEWAR_RESERVE_REQ(const std::vector<ObjID>& cityObjIDs);
bool SendGS_FIELD_CITY_SIEGEWAR_CANCEL_REQ(const std::vector<ObjID>& cityObjIDs);
bool SendGS_FIELD_CITY_SIEGEWAR_RESERVE_NEWMARK_REQ();
bool SendGS_FIELD_WORLDWAR_CITY_SIEGEWAR_INFO_REQ();
// Returns false without sending when the march's id is empty or `itemKind` is 0.
bool SendGS_FIELD_TASK_ACCELERATION_REQ(const ObjID& fieldTask, std::int64_t itemKind);

}  // namespace game::SendHandle
