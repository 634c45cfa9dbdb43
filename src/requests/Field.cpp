#include "requests/Field.h"

#include "net/NetGame.h"
#include "net/request/GS_EXPLORE.h"
#include "net/request/GS_FIELD.h"

namespace game {

bool SendHandle::SendGS_EXPLORE_MONSTER_DESTROY_REQ(const ObjID& id) {
    return Send(request::GS_EXPLORE_MONSTER_DESTROY_REQ{.ID = id});
}
bool SendHandle::GS_FIELD_ATTACK_MONSTER_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                             const std::vector<ObjID>& squadIDs) {
    return Send(request::GS_FIELD_ATTACK_MONSTER_REQ{
        .TargetObjID = id, .TargetX = targetPosX, .TargetY = targetPosY, .Squads = squadIDs});
}
bool SendHandle::GS_FIELD_JOINT_ATTACK_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                           const std::vector<ObjID>& squadIDs, std::int32_t interval) {
    return Send(request::GS_FIELD_JOINT_ATTACK_REQ{
        .TargetObjID = id, .TargetX = targetPosX, .TargetY = targetPosY, .Squads = squadIDs, .Interval = interval});
}
bool SendHandle::GS_FIELD_SCOUT_REQ(const ObjID& startObjID, const ObjID& targetObjID, std::int32_t targetPosX,
                                    std::int32_t targetPosY) {
    return Send(request::GS_FIELD_SCOUT_REQ{
        .StartObjID = startObjID, .TargetObjID = targetObjID, .TargetX = targetPosX, .TargetY = targetPosY});
}
bool SendHandle::SendGS_FIELD_TASK_UPDATE_REQ(const ObjID& taskID) {
    return Send(request::GS_FIELD_TASK_UPDATE_REQ{.GameObjID = taskID});
}
bool SendHandle::SendGS_FIELD_TASK_CANCEL_REQ(const ObjID& fieldTaskID) {
    return Send(request::GS_FIELD_TASK_CANCEL_REQ{.FieldTaskID = fieldTaskID});
}
bool SendHandle::SendGS_FIELD_TASK_RALLY_MEMBER_CANCEL_REQ(const ObjID& fieldTaskID) {
    return Send(request::GS_FIELD_TASK_RALLY_MEMBER_CANCEL_REQ{.FieldTaskID = fieldTaskID});
}
bool SendHandle::SendGS_FIELD_TASK_RALLY_INFO_REQ(const ObjID& fieldTaskID) {
    return Send(request::GS_FIELD_TASK_RALLY_INFO_REQ{.FieldTaskID = fieldTaskID});
}
bool SendHandle::GS_FIELD_TASK_RALLY_START_REQ(const ObjID& fieldTaskID) {
    return Send(request::GS_FIELD_TASK_RALLY_START_REQ{.FieldTaskID = fieldTaskID});
}
bool SendHandle::SendGS_FIELD_TASK_DEFENSE_SUPPORT_INFO_REQ(const ObjID& fieldObjectID) {
    return Send(request::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_REQ{.GameObjID = fieldObjectID});
}
bool SendHandle::SendGS_FIELD_TASK_CITY_DEFENSE_RETURN_REQ(const ObjID& id) {
    return Send(request::GS_FIELD_TASK_CITY_DEFENSE_RETURN_REQ{.FieldTaskID = id});
}
bool SendHandle::SendGS_FIELD_TASK_INFO_REQ(const ObjID& fieldTaskID) {
    return Send(request::GS_FIELD_TASK_INFO_REQ{.FieldTaskID = fieldTaskID});
}
bool SendHandle::GS_FIELD_OUTPOST_DESTROY_REQ(const ObjID& outpostID) {
    return Send(request::GS_FIELD_OUTPOST_DESTROY_REQ{.OutpostID = outpostID});
}
bool SendHandle::GS_FIELD_OUTPOST_CHANGE_NAME_REQ(const ObjID& outpostID, std::string_view name) {
    return Send(request::GS_FIELD_OUTPOST_CHANGE_NAME_REQ{.OutpostID = outpostID, .Name = name});
}
bool SendHandle::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ(const ObjID& cityID) {
    return Send(request::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ{.GameObjID = cityID});
}
bool SendHandle::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ(const ObjID& cityID) {
    return Send(request::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ{.GameObjID = cityID});
}
bool SendHandle::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ() {
    return Send(request::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ{});
}
bool SendHandle::GS_FIELD_CREATE_OUTPOST_REQ(std::int32_t targetPosX, std::int32_t targetPosY, std::string_view name,
                                             std::int32_t nameNum) {
    return Send(request::GS_FIELD_CREATE_OUTPOST_REQ{
        .PosX = targetPosX, .PosY = targetPosY, .Name = name, .DefalutNameNum = nameNum});
}
bool SendHandle::GS_FIELD_INVASION_SIEGEWAR_INFO_REQ() {
    return Send(request::GS_FIELD_INVASION_SIEGEWAR_INFO_REQ{});
}
bool SendHandle::SendGS_FIELD_CITY_SIEGEWAR_RESERVE_REQ(const std::vector<ObjID>& cityObjIDs) {
    return Send(request::GS_FIELD_CITY_SIEGEWAR_RESERVE_REQ{.CityList = cityObjIDs});
}
bool SendHandle::SendGS_FIELD_CITY_SIEGEWAR_CANCEL_REQ(const std::vector<ObjID>& cityObjIDs) {
    return Send(request::GS_FIELD_CITY_SIEGEWAR_CANCEL_REQ{.CityList = cityObjIDs});
}
bool SendHandle::SendGS_FIELD_CITY_SIEGEWAR_RESERVE_NEWMARK_REQ() {
    return Send(request::GS_FIELD_CITY_SIEGEWAR_RESERVE_NEWMARK_REQ{});
}
bool SendHandle::SendGS_FIELD_WORLDWAR_CITY_SIEGEWAR_INFO_REQ() {
    return Send(request::GS_FIELD_WORLDWAR_CITY_SIEGEWAR_INFO_REQ{});
}
bool SendHandle::SendGS_FIELD_TASK_ACCELERATION_REQ(const ObjID& fieldTask, std::int64_t itemKind) {
    if (fieldTask.IsEmpty() || itemKind == 0) return false;
    return Send(request::GS_FIELD_TASK_ACCELERATION_REQ{.FieldTaskID = fieldTask, .ItemKind = itemKind});
}

}  // namespace game
