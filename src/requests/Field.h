// Requests about the field map and what is under way on it.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

bool SendGS_EXPLORE_MONSTER_DESTROY_REQ(const ObjID& id);
bool GS_FIELD_ATTACK_MONSTER_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                 const std::vector<ObjID>& squadIDs);
bool GS_FIELD_JOINT_ATTACK_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                               const std::vector<ObjID>& squadIDs, std::int32_t interval);
bool GS_FIELD_SCOUT_REQ(const ObjID& startObjID, const ObjID& targetObjID, std::int32_t targetPosX,
                        std::int32_t targetPosY);
bool SendGS_FIELD_TASK_UPDATE_REQ(const ObjID& taskID);
bool SendGS_FIELD_TASK_CANCEL_REQ(const ObjID& fieldTaskID);
bool SendGS_FIELD_TASK_RALLY_MEMBER_CANCEL_REQ(const ObjID& fieldTaskID);
bool SendGS_FIELD_TASK_RALLY_INFO_REQ(const ObjID& fieldTaskID);
bool GS_FIELD_TASK_RALLY_START_REQ(const ObjID& fieldTaskID);
bool SendGS_FIELD_TASK_DEFENSE_SUPPORT_INFO_REQ(const ObjID& fieldObjectID);
bool SendGS_FIELD_TASK_CITY_DEFENSE_RETURN_REQ(const ObjID& id);
bool SendGS_FIELD_TASK_INFO_REQ(const ObjID& fieldTaskID);
bool GS_FIELD_OUTPOST_DESTROY_REQ(const ObjID& outpostID);
bool GS_FIELD_OUTPOST_CHANGE_NAME_REQ(const ObjID& outpostID, std::string_view name);
bool GS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ(const ObjID& cityID);
bool GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ(const ObjID& cityID);
bool GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ();
bool GS_FIELD_CREATE_OUTPOST_REQ(std::int32_t targetPosX, std::int32_t targetPosY, std::string_view name,
                                 std::int32_t nameNum);
bool GS_FIELD_INVASION_SIEGEWAR_INFO_REQ();
bool SendGS_FIELD_CITY_SIEGEWAR_RESERVE_REQ(const std::vector<ObjID>& cityObjIDs);
bool SendGS_FIELD_CITY_SIEGEWAR_CANCEL_REQ(const std::vector<ObjID>& cityObjIDs);
bool SendGS_FIELD_CITY_SIEGEWAR_RESERVE_NEWMARK_REQ();
bool SendGS_FIELD_WORLDWAR_CITY_SIEGEWAR_INFO_REQ();
bool SendGS_FIELD_TASK_ACCELERATION_REQ(const ObjID& fieldTask, std::int64_t itemKind);

}  // namespace game::SendHandle
