/*
 * Turns player actions around buildings, production, timed tasks and prisoners into request
 * structures and passes them to Send. The bool a caller gets is what Send reported, or false where
 * a guard refused the arguments first; the server's answer isn't handled here. Buildings are named
 * through BuildingContainer::IDOf, and products through a content ID made of category and kind.
 * Most methods only fill fields, but production also writes funnel logs and can change the hero
 * container, and finishing hero treatment first looks up tasks and heroes in the user's data.
 */
#include "requests/Base.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/SquadRules.h"
#include "net/NetGame.h"
#include "net/request/GS_ANIMAL.h"
#include "net/request/GS_BOMB.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_FORGOTTENLAB.h"
#include "net/request/GS_PLUNDER.h"
#include "net/request/GS_TIMEDTASK.h"
#include "requests/FunnelLog.h"

namespace game {

// The ID is passed on unchecked, so an empty one is sent too; only the prison requests further
// down test for that.
bool SendHandle::SendGS_ANIMAL_REWARD_REQ(const ObjID& id) {
    return Send(request::GS_ANIMAL_REWARD_REQ{.ObjID = id});
}
bool SendHandle::SendGS_ANIMAL_SHOT_REQ(const ObjID& id) {
    return Send(request::GS_ANIMAL_SHOT_REQ{.ObjID = id});
}
bool SendHandle::SendGS_BOMB_REMOVAL_RESULT_REQ(const ObjID& id) {
    return Send(request::GS_BOMB_REMOVAL_RESULT_REQ{.ObjID = id});
}
// The request field has 32 bits, so the kind is narrowed. Values above 2,147,483,647 don't fit.
bool SendHandle::SendGS_FORGOTTENLAB_FIRST_REWARD_REQ(std::int64_t stageKind) {
    return Send(request::GS_FORGOTTENLAB_FIRST_REWARD_REQ{.KIND = static_cast<std::int32_t>(stageKind)});
}
bool SendHandle::SendGS_FORGOTTENLAB_DAILY_REWARD_REQ() {
    return Send(request::GS_FORGOTTENLAB_DAILY_REWARD_REQ{});
}
bool SendHandle::SendGS_FORGOTTENLAB_BUILDING_INFO_REQ() {
    return Send(request::GS_FORGOTTENLAB_BUILDING_INFO_REQ{});
}
// Unlike the first reward above, this kind stays 64 bits wide all the way into the request.
bool SendHandle::SendGS_FORGOTTENLAB_POINT_REWARD_REQ(std::int64_t kind) {
    return Send(request::GS_FORGOTTENLAB_POINT_REWARD_REQ{.RewardKIND = kind});
}
// The item list and `rightNow` are independent here: the list goes out as given, even when it is
// empty or when the work is to be done at once.
bool SendHandle::SendGS_BUILDING_LEARN_REQ(std::int32_t learnKind, std::int32_t learnLevel,
                                           const std::vector<ObjID>& itemList, bool rightNow) {
    return Send(request::GS_BUILDING_LEARN_REQ{
        .LearnKIND = learnKind, .LearnLV = learnLevel, .NeedItemIDs = itemList, .RightNow = rightNow});
}
bool SendHandle::SendGS_BUILDING_CASTLE_REPAIR_REQ() {
    return Send(request::GS_BUILDING_CASTLE_REPAIR_REQ{});
}
bool SendHandle::SendGS_BUILDING_CASTLE_FREEREPAIR_REQ() {
    return Send(request::GS_BUILDING_CASTLE_FREEREPAIR_REQ{});
}
bool SendHandle::SendGS_BUILDING_TREASURE_BUFF_USE_REQ(const ObjID& treasureID) {
    return Send(request::GS_BUILDING_TREASURE_BUFF_USE_REQ{.TreasureID = treasureID});
}
// The caller supplies the finished building ID, whereas the methods below derive it from a kind
// and a position.
bool SendHandle::SendGS_BUILDING_SUPPLY_REWARD_REQ(const ObjID& building) {
    return Send(request::GS_BUILDING_SUPPLY_REWARD_REQ{.BuildingID = building});
}
bool SendHandle::SendGS_BUILDING_ADVANCE_REQ(std::int64_t contentID, std::int64_t count) {
    return Send(request::GS_BUILDING_ADVANCE_REQ{.ContentID = contentID, .Count = count});
}

// IDOf turns the pair into the ID that the server gets. Upgrading, destroying, harvesting and the
// other positioned requests use the same call, so a building must be given with the same kind and
// position throughout.
bool SendHandle::SendGS_BUILDING_CONSTRUCT_REQ(eBuildingKind kind, std::int32_t position) {
    return Send(request::GS_BUILDING_CONSTRUCT_REQ{.BuildingID = BuildingContainer::IDOf(kind, position)});
}
// `rightNow` and `acceptToUseGold` are separate flags and neither implies the other here. A caller
// that wants both has to set both.
bool SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind kind, std::int32_t position,
                                             const std::vector<ObjID>& needItems, bool rightNow, bool acceptToUseGold) {
    return Send(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = BuildingContainer::IDOf(kind, position),
                                                 .NeedItemIDs = needItems,
                                                 .RightNow = rightNow,
                                                 .AcceptToUseGold = acceptToUseGold});
}
// There is no position, so IDOf gets the kind alone. This suits requests about a kind of building
// rather than one of several on the map.
bool SendHandle::SendGS_BUILDING_UNLOCK_REQ(eBuildingKind kind) {
    return Send(request::GS_BUILDING_UNLOCK_REQ{.BuildingID = BuildingContainer::IDOf(kind)});
}
bool SendHandle::SendGS_BUILDING_DESTROY_REQ(eBuildingKind kind, std::int32_t position) {
    return Send(request::GS_BUILDING_DESTROY_REQ{.BuildingID = BuildingContainer::IDOf(kind, position)});
}
// It must name the same kind and position as the destroy request it takes back, since no other
// reference to that request is sent.
bool SendHandle::SendGS_BUILDING_DESTROY_CANCEL_REQ(eBuildingKind kind, std::int32_t position) {
    return Send(request::GS_BUILDING_DESTROY_CANCEL_REQ{.BuildingID = BuildingContainer::IDOf(kind, position)});
}
bool SendHandle::SendGS_BUILDING_HARVEST_REQ(eBuildingKind kind, std::int32_t position, bool isADHarvest) {
    return Send(request::GS_BUILDING_HARVEST_REQ{.BuildingID = BuildingContainer::IDOf(kind, position),
                                                 .UseAdBonus = isADHarvest});
}
bool SendHandle::SendGS_BUILDING_ASSIGN_REQ(eBuildingKind kind, std::int32_t position) {
    return Send(request::GS_BUILDING_ASSIGN_REQ{.BuildingID = BuildingContainer::IDOf(kind, position)});
}
bool SendHandle::SendGS_BUILDING_REWARD_REQ(eBuildingKind kind) {
    return Send(request::GS_BUILDING_REWARD_REQ{.BuildingID = BuildingContainer::IDOf(kind)});
}
// Only the content ID is taken from `unit`. The amount comes from `count`, so a number carried
// inside the ObjID has no effect on the request.
bool SendHandle::SendGS_BUILDING_FIRE_REQ(const ObjID& unit, std::int32_t count) {
    return Send(
        request::GS_BUILDING_FIRE_REQ{.ContentID = static_cast<std::int64_t>(unit.ContentID()), .Count = count});
}
// The units to repair travel in the field named Goods, as whole ObjIDs and not as bare content
// IDs.
bool SendHandle::SendGS_BUILDING_REPAIR_UNIT_REQ(eBuildingKind kind, const std::vector<ObjID>& units, bool rightNow) {
    return Send(request::GS_BUILDING_REPAIR_UNIT_REQ{
        .BuildingID = BuildingContainer::IDOf(kind), .Goods = units, .RightNow = rightNow});
}
// This carries the wanted state and doesn't toggle, so sending the same value twice asks for the
// same thing twice.
bool SendHandle::SendGS_BUILDING_MISSILE_ENABLE_REQ(bool enable) {
    return Send(request::GS_BUILDING_MISSILE_ENABLE_REQ{.Enable = enable});
}

// A kind number alone doesn't name a product; the category is packed in with it. The production
// requests share this helper so that they encode products alike.
static std::int64_t ProductID(EnumCategory category, std::int32_t kind) {
    return static_cast<std::int64_t>(ObjID::MakeContentID(category, kind));
}
// `way` tells the kinds of production apart in the log: 2 for the ordinary request, 1 for the
// immediate one. Nothing is logged during the tutorial.
static void LogProduction(EnumCategory category, std::int32_t kind, std::int64_t way) {
    if (!GameFlow::IsInTutorial()) Util::SendFunnelLog(ObjID(category, kind), {way});
}
bool SendHandle::SendGS_BUILDING_PRODUCT_REQ(eBuildingKind kind, EnumCategory category, std::int32_t productKind,
                                             std::int32_t count, const std::vector<ObjID>& needItems) {
    // Logged before sending, so the entry is made even if Send then returns false.
    LogProduction(category, productKind, 2);
    return Send(request::GS_BUILDING_PRODUCT_REQ{.BuildingID = BuildingContainer::IDOf(kind),
                                                 .NeedItemIDs = needItems,
                                                 .ProductID = ProductID(category, productKind),
                                                 .ProductCount = count});
}
bool SendHandle::SendGS_BUILDING_PRODUCT_ASSIGN_REQ(eBuildingKind kind, EnumCategory category, std::int32_t productKind,
                                                    std::int32_t count) {
    LogProduction(category, productKind, 1);
    const bool sent = Send(request::GS_BUILDING_PRODUCT_ASSIGN_REQ{.BuildingID = BuildingContainer::IDOf(kind),
                                                                   .ProductID = ProductID(category, productKind),
                                                                   .ProductCount = count});
    // Recruiting is switched off locally as soon as the request is out, without waiting for an
    // answer. If Send fails, the flag keeps its value, and products of other categories never
    // touch it.
    if (sent && category == EnumCategory::Hero) User::HeroContainer().canRecruit = false;
    return sent;
}
// The two lists have different roles and the same type, so swapping them compiles: `accelItems`
// come first and shorten the time, `needItems` are what the product costs. Unlike the two methods
// above, this one writes no funnel log.
bool SendHandle::SendGS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_REQ(eBuildingKind kind, EnumCategory category,
                                                                    std::int32_t productKind, std::int32_t count,
                                                                    const std::vector<ObjID>& accelItems,
                                                                    const std::vector<ObjID>& needItems) {
    return Send(request::GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_REQ{.BuildingID = BuildingContainer::IDOf(kind),
                                                                        .ProductID = ProductID(category, productKind),
                                                                        .ProductCount = count,
                                                                        .AccelItem = accelItems,
                                                                        .NeedItemIDs = needItems});
}
// What is cancelled is given by kind and position only; no product ID or count is sent.
bool SendHandle::SendGS_BUILDING_PRODUCT_CANCEL_REQ(eBuildingKind kind, std::int32_t position) {
    return Send(request::GS_BUILDING_PRODUCT_CANCEL_REQ{.BuildingID = BuildingContainer::IDOf(kind, position)});
}

// The building is fixed to the market, so the caller gives just the slot.
bool SendHandle::SendGS_BUILDING_MARKET_PURCHASE_REQ(const ObjID& slot) {
    return Send(request::GS_BUILDING_MARKET_PURCHASE_REQ{.BuildingID = BuildingContainer::IDOf(eBuildingKind::MARKET),
                                                         .SlotItemID = slot});
}
bool SendHandle::SendGS_BUILDING_MARKET_REFRESH_REQ() {
    return Send(request::GS_BUILDING_MARKET_REFRESH_REQ{.BuildingID = BuildingContainer::IDOf(eBuildingKind::MARKET)});
}
// The position in the list and the content ID are both sent, and nothing here checks that they
// belong together. Take them from the same entry.
bool SendHandle::SendGS_BUILDING_GUILD_MARKET_PURCHASE_REQ(std::int32_t itemIndex, std::int64_t itemContentID) {
    return Send(request::GS_BUILDING_GUILD_MARKET_PURCHASE_REQ{
        .BuildingID = BuildingContainer::IDOf(eBuildingKind::GUILD_MARKET),
        .ItemIndex = itemIndex,
        .ItemContentID = itemContentID});
}
bool SendHandle::SendGS_BUILDING_GUILD_MARKET_REFRESH_REQ() {
    return Send(request::GS_BUILDING_GUILD_MARKET_REFRESH_REQ{
        .BuildingID = BuildingContainer::IDOf(eBuildingKind::GUILD_MARKET)});
}

bool SendHandle::SendGS_TIMEDTASK_ACCELERATION_REQ(std::int64_t taskID, std::uint64_t itemKIND, std::int32_t itemCount,
                                                   bool useComplete) {
    // A zero task, a zero kind or a count below 1 is refused before an ObjID is built from them.
    if (taskID == 0 || itemKIND == 0 || itemCount <= 0) return false;
    // With three arguments this picks the overload below, so it isn't recursion. For task 7, kind
    // 3 and count 5, the list holds one item of kind 3 with the count 5.
    return SendGS_TIMEDTASK_ACCELERATION_REQ(taskID, {ObjID(EnumCategory::Item, itemKIND, itemCount)}, useComplete);
}
bool SendHandle::SendGS_TIMEDTASK_ACCELERATION_REQ(std::int64_t taskID, const std::vector<ObjID>& items,
                                                   bool useComplete) {
    // Without items there is nothing to speed up. The task ID is tested only in the overload
    // above, so callers that come here directly must pass a real one.
    if (items.empty()) return false;
    return Send(
        request::GS_TIMEDTASK_ACCELERATION_REQ{.TaskUID = taskID, .AccelItem = items, .UseComplete = useComplete});
}
// For task 0 the && stops before Send, so no request is built.
bool SendHandle::SendGS_TIMEDTASK_FINISH_REQ(std::int64_t taskID) {
    return taskID != 0 && Send(request::GS_TIMEDTASK_FINISH_REQ{.TaskUID = taskID});
}
bool SendHandle::SendGS_TIMEDTASK_FINISH_HERO_HEAL_REQ(const std::vector<std::int64_t>& taskIDs,
                                                       bool setAutoRegistUnit) {
    if (taskIDs.empty()) return false;
    // `heals` gets an entry for each task found, while `heroes` holds each hero once, because it
    // is the input for filling the squads. If tasks 11 and 12 both treat one hero, there are two
    // heals and one hero.
    std::vector<ObjID> heroes;
    std::vector<request::INFO_HERO_HEAL> heals;
    for (const std::int64_t id : taskIDs) {
        const auto task = User::UserTimedTaskManager().GetData(id);
        const auto hero = task ? User::HeroContainer().GetData(task->TargetObjID) : nullptr;
        // A task that is no longer there, or whose hero isn't, is left out, and the rest of the
        // batch goes on.
        if (!hero) continue;
        heals.push_back({.TaskUID = id, .SquadID = hero->SquadID});
        if (std::ranges::find(heroes, hero->MyObjID) == heroes.end()) heroes.push_back(hero->MyObjID);
    }
    // Without the flag, the heals keep the default RegisterSquads and no squad is worked out.
    if (setAutoRegistUnit) {
        for (const Util::SquadChange& change : Util::CollectAutoAssignSquadLists(heroes)) {
            for (auto& heal : heals) {
                // Changes are matched by squad and not by position in the list, so heals that
                // share a squad all get the same units, and a heal without a matching change keeps
                // its default.
                if (heal.SquadID == change.squad) heal.RegisterSquads = change.regist;
            }
        }
    }
    return Send(request::GS_TIMEDTASK_FINISH_HERO_HEAL_REQ{.SetAutoRegistUnit = setAutoRegistUnit,
                                                           .HealInfos = std::move(heals)});
}

bool SendHandle::SendGS_PLUNDER_EXPLOIT_REQ() {
    return Send(request::GS_PLUNDER_EXPLOIT_REQ{});
}
// An empty ID gives false and nothing is sent. The other requests here that take a prisoner or a
// hero follow the same rule.
bool SendHandle::SendGS_PLUNDER_LABOR_REQ(const ObjID& plunder) {
    return !plunder.IsEmpty() && Send(request::GS_PLUNDER_LABOR_REQ{.PlunderID = plunder});
}
bool SendHandle::SendGS_PLUNDER_PAROLE_REQ(const ObjID& plunder) {
    return !plunder.IsEmpty() && Send(request::GS_PLUNDER_PAROLE_REQ{.PlunderID = plunder});
}
// This one takes the ID of a hero, while its neighbours take a plunder ID; both are ObjIDs, so the
// compiler won't notice a mix-up.
bool SendHandle::SendGS_PLUNDER_BAIL_REQ(const ObjID& hero) {
    return !hero.IsEmpty() && Send(request::GS_PLUNDER_BAIL_REQ{.HeroID = hero});
}
bool SendHandle::SendGS_PLUNDER_BAIL_REWARD_REQ(const ObjID& plunder) {
    return !plunder.IsEmpty() && Send(request::GS_PLUNDER_BAIL_REWARD_REQ{.PlunderID = plunder});
}

}  // namespace game
