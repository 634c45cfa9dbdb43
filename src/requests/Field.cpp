/*
 * Turns calls about the field map into request structs and hands each to Send, whose bool goes
 * straight back to the caller. Arguments are copied into named fields, sometimes under another
 * name, and nothing is kept here between calls. A few functions do more: creating a march first
 * stores its squads in SquadAutoRegist, the radar search reads its input from the User model, and
 * the tower skill and acceleration requests test their input and may return false without sending.
 * A server's answer does not come back through these functions.
 */
#include "requests/Field.h"

#include "model/User.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/FieldPoint.h"
#include "model/field/FieldSector.h"
#include "model/field/RaderSearchContainer.h"
#include "model/troops/DepartureMemory.h"
#include "net/NetGame.h"
#include "net/request/GS_EXPLORE.h"
#include "net/request/GS_FIELD.h"
#include "net/request/GS_USER.h"

namespace game {

// What is in sight

static std::vector<std::int64_t> IDsOf(const std::vector<FieldSector>& sectors) {
    // Keeps the order and any duplicates of the sectors. An empty list gives an empty list of ids.
    std::vector<std::int64_t> ids;
    for (const FieldSector sector : sectors) ids.push_back(static_cast<std::int64_t>(sector.ID));
    return ids;
}
// Objects and marches have separate sector lists, so the two areas can differ. Both are reduced to
// bare ids by IDsOf, and the cell is split into its two coordinates.
bool SendHandle::SendGS_FIELD_EYESIGHT_UPDATE_REQ(int serverID, bool on, FieldCell cell, EnumLODType lod,
                                                  const std::vector<FieldSector>& objectSectors,
                                                  const std::vector<FieldSector>& taskSectors) {
    return Send(request::GS_FIELD_EYESIGHT_UPDATE_REQ{.ServerID = serverID,
                                                      .OnOff = on,
                                                      .PosX = cell.x,
                                                      .PosY = cell.y,
                                                      .EyesightLOD = lod,
                                                      .FieldObjectSectorIDs = IDsOf(objectSectors),
                                                      .FieldTaskSectorIDs = IDsOf(taskSectors)});
}
// Asks by id alone, whereas SendGS_FIELD_OBJECT_DATA_REQ also sends each object's position. An
// empty list is not filtered out here.
bool SendHandle::SendGS_FIELD_OBJECT_DETAIL_REQ(const std::vector<ObjID>& ids) {
    return Send(request::GS_FIELD_OBJECT_DETAIL_REQ{.GameObjIDs = ids});
}
// The request is a named object rather than a temporary as elsewhere, because its list has to be
// filled point by point before sending.
bool SendHandle::SendGS_FIELD_OBJECT_DATA_REQ(const std::vector<FieldPoint>& points) {
    request::GS_FIELD_OBJECT_DATA_REQ request;
    for (const FieldPoint& point : points) {
        // Takes just the id and the position from each point; whatever else a FieldPoint holds
        // stays behind. The entries keep the order of `points`.
        request.FieldPoints.push_back({.ObjectID = point.GameObjID, .PosX = point.PosX, .PosY = point.PosY});
    }
    return Send(request);
}

// Searches

template <class Request>
static bool Search(const SendHandle::FieldSearch& search) {
    // Shared by the normal and the debug search, so both fill their request in the same way. Each
    // `Request` type must have all these fields, declared in this order: C++ rejects designated
    // initializers that are out of order. A field added to FieldSearch reaches the server only
    // once it is copied here too.
    return Send(Request{.Category = search.category,
                        .Kind = search.kind,
                        .Level = search.level,
                        .Layer = search.layer,
                        .IsNewSearch = search.isNewSearch,
                        .StartObjID = search.startObjID,
                        .IncludeAlly = search.includeAlly});
}
// The message type is the template argument; the copying itself is done in Search.
bool SendHandle::SendGS_FIELD_SEARCH_REQ(const FieldSearch& search) {
    return Search<request::GS_FIELD_SEARCH_REQ>(search);
}
bool SendHandle::SendGS_FIELD_DEBUG_SEARCH_REQ(const FieldSearch& search) {
    return Search<request::GS_FIELD_DEBUG_SEARCH_REQ>(search);
}
// Takes no arguments: the target is whatever the radar's `selected` holds at the moment of the
// call. The selection must therefore be complete before this runs, and a change made afterwards
// has no effect on the request.
bool SendHandle::SendGS_USER_FIND_FIELD_OBJECT_REQ() {
    // Bound by reference to read the five values without copying the whole selection.
    const auto& selected = User::RaderSearchContainer().selected;
    return Send(request::GS_USER_FIND_FIELD_OBJECT_REQ{.SearchOption = selected.option,
                                                       .Category = selected.category,
                                                       .KIND = selected.kind,
                                                       .LV = static_cast<std::int32_t>(selected.level),
                                                       .IncludeAlly = selected.includeAlly});
}
// Takes a cell and a find type instead of a FieldSearch, so no category, kind or level limits it.
bool SendHandle::SendGS_FIELD_POS_SEARCH_REQ(FieldCell cell, EnumFieldObjectFindType findType) {
    return Send(request::GS_FIELD_POS_SEARCH_REQ{.PosX = cell.x, .PosY = cell.y, .FindType = findType});
}

// Marches

bool SendHandle::SendGS_FIELD_TASK_CREATE_REQ(const Departure& departure) {
    // This runs before Send and doesn't depend on its result, so the squads are stored even when
    // the march request returns false.
    SquadAutoRegist::SetSquads(departure.targetID, departure.squadIDs);  // for the next march to such a target
    // Some names change on the way: `startID` goes out as BaseCampID, `kind` as Type and
    // `rallyWaitTimeType` as RallyWaitTime. The rally and relay fields are copied for every kind
    // of march, with the defaults of Departure when the caller leaves them alone.
    return Send(request::GS_FIELD_TASK_CREATE_REQ{.BaseCampID = departure.startID,
                                                  .TargetObjID = departure.targetID,
                                                  .Type = departure.kind,
                                                  .RallyType = departure.rally,
                                                  .TroopSkinKIND = departure.troopSkinKIND,
                                                  .Squads = departure.squadIDs,
                                                  .RelayActionKIND = departure.relayActionKIND,
                                                  .RallyWaitTime = departure.rallyWaitTimeType,
                                                  .RallyAutoStart = departure.rallyAutoStart});
}
// Refers to the leader's march by `leaderTaskID` and to the player's own start by `startID`.
// Unlike SendGS_FIELD_TASK_CREATE_REQ, it doesn't store the squads in SquadAutoRegist.
bool SendHandle::SendGS_FIELD_TASK_RALLY_JOIN_REQ(const ObjID& leaderTaskID, const ObjID& startID,
                                                  const ObjID& targetID, std::int32_t troopSkinKIND,
                                                  const std::vector<ObjID>& squadIDs) {
    return Send(request::GS_FIELD_TASK_RALLY_JOIN_REQ{.LeaderFieldTaskID = leaderTaskID,
                                                      .BaseCampID = startID,
                                                      .TargetObjID = targetID,
                                                      .TroopSkinKIND = troopSkinKIND,
                                                      .Squads = squadIDs});
}
// The same data as joining a rally, but without the leader's march id: the start, the target and
// the squads have to identify what returns.
bool SendHandle::SendGS_FIELD_TASK_MEMBER_SQUAD_RETURN_REQ(const ObjID& startID, const ObjID& targetID,
                                                           std::int32_t troopSkinKIND,
                                                           const std::vector<ObjID>& squadIDs) {
    return Send(request::GS_FIELD_TASK_MEMBER_SQUAD_RETURN_REQ{
        .BaseCampID = startID, .TargetObjID = targetID, .TroopSkinKIND = troopSkinKIND, .Squads = squadIDs});
}
bool SendHandle::SendGS_FIELD_TASK_ISLE_MOVE_REQ(FieldCell target, const ObjID& itemID, std::int64_t gold,
                                                 EnumFieldIsleMoveType type) {
    // The gold amount is copied even when an item is given, so the caller decides what it should
    // be in that case.
    request::GS_FIELD_TASK_ISLE_MOVE_REQ request{
        .TargetX = target.x, .TargetY = target.y, .ConsumeGold = gold, .IsleMoveType = type};
    // An empty id means that no item is used, and the list then stays as the request creates it.
    // Otherwise it gets one entry with a count of 1, so a move uses up one item and not a stack.
    if (!itemID.IsEmpty()) request.ConsumeItem.push_back({.ItemID = itemID, .Count = 1});
    return Send(request);
}
// In these two requests, the third word of a march's id must be 0.
bool SendHandle::SendGS_FIELD_TASK_CHANGE_COMBAT_ORDER_REQ(const ObjID& firstTaskID, const ObjID& secondTaskID) {
    // Both ids are const, so the changed id is the result of ModValue2 and the caller's own ids
    // stay as they were. An id whose third word is 7 goes out with 0 there. Without this step, the
    // ids would break the rule above.
    return Send(request::GS_FIELD_TASK_CHANGE_COMBAT_ORDER_REQ{.FirstTaskID = firstTaskID.ModValue2(0),
                                                               .SecondTaskID = secondTaskID.ModValue2(0)});
}
// Follows the same rule for the third word as the change of combat order, so callers can pass the
// march's id as they hold it.
bool SendHandle::SendGS_FIELD_TASK_RELAY_ACTION_CANCEL_REQ(const ObjID& taskID) {
    return Send(request::GS_FIELD_TASK_RELAY_ACTION_CANCEL_REQ{.FieldTaskID = taskID.ModValue2(0)});
}

// Attacks and path forecasts with the target's position

bool SendHandle::SendGS_FIELD_ATTACK_RESOURCE_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                                  const std::vector<ObjID>& squadIDs) {
    // The position goes along with the id. Nothing here checks that the two belong together, so
    // the caller must take both from the same target.
    return Send(request::GS_FIELD_ATTACK_RESOURCE_REQ{
        .TargetObjID = id, .TargetX = targetPosX, .TargetY = targetPosY, .Squads = squadIDs});
}
// Has the same arguments and fields as the attack on a resource; the request type alone says what
// kind of target is meant.
bool SendHandle::SendGS_FIELD_ATTACK_USER_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                              const std::vector<ObjID>& squadIDs) {
    return Send(request::GS_FIELD_ATTACK_USER_REQ{
        .TargetObjID = id, .TargetX = targetPosX, .TargetY = targetPosY, .Squads = squadIDs});
}
// Laid out like the attacks around it, with the defended object in TargetObjID.
bool SendHandle::SendGS_FIELD_JOINT_DEFENSE_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                                const std::vector<ObjID>& squadIDs) {
    return Send(request::GS_FIELD_JOINT_DEFENSE_REQ{
        .TargetObjID = id, .TargetX = targetPosX, .TargetY = targetPosY, .Squads = squadIDs});
}
// Takes no id of another player's march, unlike SendGS_FIELD_TASK_RALLY_JOIN_REQ; the target and
// its position are all it has to go by.
bool SendHandle::SendGS_FIELD_JOIN_ATTACK_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                              const std::vector<ObjID>& squadIDs) {
    return Send(request::GS_FIELD_JOIN_ATTACK_REQ{
        .TargetObjID = id, .TargetX = targetPosX, .TargetY = targetPosY, .Squads = squadIDs});
}
// A forecast names a start and a target but no squads, so it can be asked before any are chosen.
bool SendHandle::SendGS_FIELD_SCOUT_PATH_FORECAST_REQ(const ObjID& startObjID, const ObjID& targetObjID,
                                                      std::int32_t targetPosX, std::int32_t targetPosY) {
    return Send(request::GS_FIELD_SCOUT_PATH_FORECAST_REQ{
        .StartObjID = startObjID, .TargetObjID = targetObjID, .TargetX = targetPosX, .TargetY = targetPosY});
}
// Fills the same four fields as the scout's forecast, under its own request type.
bool SendHandle::SendGS_FIELD_PATH_FORECAST_REQ(const ObjID& startObjID, const ObjID& targetObjID,
                                                std::int32_t targetPosX, std::int32_t targetPosY) {
    return Send(request::GS_FIELD_PATH_FORECAST_REQ{
        .StartObjID = startObjID, .TargetObjID = targetObjID, .TargetX = targetPosX, .TargetY = targetPosY});
}

// Needs just the id: neither a position nor squads are sent, in contrast to
// SendGS_FIELD_ATTACK_MONSTER_REQ.
bool SendHandle::SendGS_EXPLORE_MONSTER_DESTROY_REQ(const ObjID& id) {
    return Send(request::GS_EXPLORE_MONSTER_DESTROY_REQ{.ID = id});
}
bool SendHandle::SendGS_FIELD_ATTACK_MONSTER_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                                 const std::vector<ObjID>& squadIDs) {
    return Send(request::GS_FIELD_ATTACK_MONSTER_REQ{
        .TargetObjID = id, .TargetX = targetPosX, .TargetY = targetPosY, .Squads = squadIDs});
}
// Adds `interval` to the fields of a plain attack. The number is passed on as it comes, with no
// range check or change of unit.
bool SendHandle::SendGS_FIELD_JOINT_ATTACK_REQ(const ObjID& id, std::int32_t targetPosX, std::int32_t targetPosY,
                                               const std::vector<ObjID>& squadIDs, std::int32_t interval) {
    return Send(request::GS_FIELD_JOINT_ATTACK_REQ{
        .TargetObjID = id, .TargetX = targetPosX, .TargetY = targetPosY, .Squads = squadIDs, .Interval = interval});
}
// Takes the same four arguments as SendGS_FIELD_SCOUT_PATH_FORECAST_REQ, so the values used for
// the forecast can be reused for the scouting itself.
bool SendHandle::SendGS_FIELD_SCOUT_REQ(const ObjID& startObjID, const ObjID& targetObjID, std::int32_t targetPosX,
                                        std::int32_t targetPosY) {
    return Send(request::GS_FIELD_SCOUT_REQ{
        .StartObjID = startObjID, .TargetObjID = targetObjID, .TargetX = targetPosX, .TargetY = targetPosY});
}
// The march's id travels in a field called GameObjID here, not FieldTaskID as in the requests
// below.
bool SendHandle::SendGS_FIELD_TASK_UPDATE_REQ(const ObjID& taskID) {
    return Send(request::GS_FIELD_TASK_UPDATE_REQ{.GameObjID = taskID});
}
// The id goes out as given, without the ModValue2(0) step of the relay cancel request.
bool SendHandle::SendGS_FIELD_TASK_CANCEL_REQ(const ObjID& fieldTaskID) {
    return Send(request::GS_FIELD_TASK_CANCEL_REQ{.FieldTaskID = fieldTaskID});
}
bool SendHandle::SendGS_FIELD_TASK_RALLY_MEMBER_CANCEL_REQ(const ObjID& fieldTaskID) {
    return Send(request::GS_FIELD_TASK_RALLY_MEMBER_CANCEL_REQ{.FieldTaskID = fieldTaskID});
}
bool SendHandle::SendGS_FIELD_TASK_RALLY_INFO_REQ(const ObjID& fieldTaskID) {
    return Send(request::GS_FIELD_TASK_RALLY_INFO_REQ{.FieldTaskID = fieldTaskID});
}
bool SendHandle::SendGS_FIELD_TASK_RALLY_START_REQ(const ObjID& fieldTaskID) {
    return Send(request::GS_FIELD_TASK_RALLY_START_REQ{.FieldTaskID = fieldTaskID});
}
// Expects the id of an object on the field, while its neighbours expect the id of a march. Both
// are ObjIDs, so the compiler won't notice a mix-up.
bool SendHandle::SendGS_FIELD_TASK_DEFENSE_SUPPORT_INFO_REQ(const ObjID& fieldObjectID) {
    return Send(request::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_REQ{.GameObjID = fieldObjectID});
}
// `id` is a march's id, as the field it fills shows, and not the id of the city.
bool SendHandle::SendGS_FIELD_TASK_CITY_DEFENSE_RETURN_REQ(const ObjID& id) {
    return Send(request::GS_FIELD_TASK_CITY_DEFENSE_RETURN_REQ{.FieldTaskID = id});
}
bool SendHandle::SendGS_FIELD_TASK_INFO_REQ(const ObjID& fieldTaskID) {
    return Send(request::GS_FIELD_TASK_INFO_REQ{.FieldTaskID = fieldTaskID});
}
// The target is wrapped in an INFO_FIELD_POINT with just its ObjectID set; the other members keep
// their defaults, so no position is given.
bool SendHandle::SendGS_FIELD_USER_OUTPOST_UPGRADE_REQ(const ObjID& id) {
    return Send(request::GS_FIELD_USER_OUTPOST_UPGRADE_REQ{.TargetID = request::INFO_FIELD_POINT{.ObjectID = id}});
}
bool SendHandle::SendGS_FIELD_OUTPOST_DESTROY_REQ(const ObjID& outpostID) {
    return Send(request::GS_FIELD_OUTPOST_DESTROY_REQ{.OutpostID = outpostID});
}
// `name` is a view, so the caller's text must stay alive until this call returns. Its length and
// content are not checked here.
bool SendHandle::SendGS_FIELD_OUTPOST_CHANGE_NAME_REQ(const ObjID& outpostID, std::string_view name) {
    return Send(request::GS_FIELD_OUTPOST_CHANGE_NAME_REQ{.OutpostID = outpostID, .Name = name});
}
bool SendHandle::SendGS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ(const ObjID& cityID) {
    return Send(request::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ{.GameObjID = cityID});
}
bool SendHandle::SendGS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ(const ObjID& cityID) {
    return Send(request::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ{.GameObjID = cityID});
}
bool SendHandle::SendGS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ() {
    return Send(request::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ{});
}
bool SendHandle::SendGS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_REQ(const ObjID& cityTowerID, EnumCityTowerSkill skill) {
    // The tower's id is enough to find its city, so callers needn't look the city up themselves.
    const auto city = Util::FindCity(cityTowerID);
    // The order matters: `city` is tested before it is used, and && stops at the first false, so
    // Send runs only during a siege war. A false result can mean no city, no siege war or a failed
    // Send, and the caller can't tell which.
    return city && city->IsDuringSiegeWar() &&
           Send(request::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_REQ{.GameObjID = cityTowerID, .UseSkill = skill});
}
// Both the name and its number are sent, and nothing here chooses between them. The field's
// spelling, DefalutNameNum, has to match the request struct.
bool SendHandle::SendGS_FIELD_CREATE_OUTPOST_REQ(std::int32_t targetPosX, std::int32_t targetPosY,
                                                 std::string_view name, std::int32_t nameNum) {
    return Send(request::GS_FIELD_CREATE_OUTPOST_REQ{
        .PosX = targetPosX, .PosY = targetPosY, .Name = name, .DefalutNameNum = nameNum});
}
bool SendHandle::SendGS_FIELD_INVASION_SIEGEWAR_INFO_REQ() {
    return Send(request::GS_FIELD_INVASION_SIEGEWAR_INFO_REQ{});
}
// The whole list goes out in one request. An empty list is passed on as well.
bool SendHandle::SendGS_FIELD_CITY_SIEGEWAR_RESERVE_REQ(const std::vector<ObjID>& cityObjIDs) {
    return Send(request::GS_FIELD_CITY_SIEGEWAR_RESERVE_REQ{.CityList = cityObjIDs});
}
// Mirrors the reservation: the same list of cities under a different request type.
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
    // An empty march id or an item kind of 0 can't name anything to speed up, so the function
    // returns false and no message goes out.
    if (fieldTask.IsEmpty() || itemKind == 0) return false;
    return Send(request::GS_FIELD_TASK_ACCELERATION_REQ{.FieldTaskID = fieldTask, .ItemKind = itemKind});
}

}  // namespace game
