// Requests about buildings, production, the prison and the laboratory.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

// As with the other methods here, true means that Send reported success. It doesn't tell whether
// the server granted the request.
bool SendGS_ANIMAL_REWARD_REQ(const ObjID& id);
bool SendGS_ANIMAL_SHOT_REQ(const ObjID& id);
bool SendGS_BOMB_REMOVAL_RESULT_REQ(const ObjID& id);
// The kind must fit in 32 bits, although the parameter is wider.
bool SendGS_FORGOTTENLAB_FIRST_REWARD_REQ(std::int64_t stageKind);
bool SendGS_FORGOTTENLAB_DAILY_REWARD_REQ();
bool SendGS_FORGOTTENLAB_BUILDING_INFO_REQ();
bool SendGS_FORGOTTENLAB_POINT_REWARD_REQ(std::int64_t kind);
// An empty `itemList` is accepted and sent as it is.
bool SendGS_BUILDING_LEARN_REQ(std::int32_t learnKind, std::int32_t learnLevel, const std::vector<ObjID>& itemList,
                               bool rightNow);
bool SendGS_BUILDING_CASTLE_REPAIR_REQ();
bool SendGS_BUILDING_CASTLE_FREEREPAIR_REQ();
bool SendGS_BUILDING_TREASURE_BUFF_USE_REQ(const ObjID& treasureID);
// Expects a complete building ID, not a kind.
bool SendGS_BUILDING_SUPPLY_REWARD_REQ(const ObjID& building);
bool SendGS_BUILDING_ADVANCE_REQ(std::int64_t contentID, std::int64_t count);

// A building is identified by its kind, and by its position where several of a kind can stand.
bool SendGS_BUILDING_CONSTRUCT_REQ(eBuildingKind kind, std::int32_t position);
// `needItems` may be empty. Using gold has to be allowed explicitly, also when `rightNow` is set.
bool SendGS_BUILDING_UPGRADE_REQ(eBuildingKind kind, std::int32_t position, const std::vector<ObjID>& needItems,
                                 bool rightNow, bool acceptToUseGold);
// Takes no position, because the kind alone names the building.
bool SendGS_BUILDING_UNLOCK_REQ(eBuildingKind kind);
bool SendGS_BUILDING_DESTROY_REQ(eBuildingKind kind, std::int32_t position);
bool SendGS_BUILDING_DESTROY_CANCEL_REQ(eBuildingKind kind, std::int32_t position);
bool SendGS_BUILDING_HARVEST_REQ(eBuildingKind kind, std::int32_t position, bool isADHarvest);
bool SendGS_BUILDING_ASSIGN_REQ(eBuildingKind kind, std::int32_t position);
bool SendGS_BUILDING_REWARD_REQ(eBuildingKind kind);
// `count` decides how many; a count inside `unit` is ignored.
bool SendGS_BUILDING_FIRE_REQ(const ObjID& unit, std::int32_t count);
// `kind` is the building that does the repair, and `units` are what it repairs.
bool SendGS_BUILDING_REPAIR_UNIT_REQ(eBuildingKind kind, const std::vector<ObjID>& units, bool rightNow);
bool SendGS_BUILDING_MISSILE_ENABLE_REQ(bool enable);

// Production in the usual time, bought at once, or sped up with items.
bool SendGS_BUILDING_PRODUCT_REQ(eBuildingKind kind, EnumCategory category, std::int32_t productKind,
                                 std::int32_t count, const std::vector<ObjID>& needItems);
// After a successful send for the Hero category, the hero container's canRecruit is false.
bool SendGS_BUILDING_PRODUCT_ASSIGN_REQ(eBuildingKind kind, EnumCategory category, std::int32_t productKind,
                                        std::int32_t count);
// `accelItems` shorten the time and `needItems` pay for the product. Keep the order, as both have
// the same type.
bool SendGS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_REQ(eBuildingKind kind, EnumCategory category,
                                                        std::int32_t productKind, std::int32_t count,
                                                        const std::vector<ObjID>& accelItems,
                                                        const std::vector<ObjID>& needItems);
bool SendGS_BUILDING_PRODUCT_CANCEL_REQ(eBuildingKind kind, std::int32_t position);

bool SendGS_BUILDING_MARKET_PURCHASE_REQ(const ObjID& slot);
bool SendGS_BUILDING_MARKET_REFRESH_REQ();
// Index and content ID should describe the same entry of the guild market.
bool SendGS_BUILDING_GUILD_MARKET_PURCHASE_REQ(std::int32_t itemIndex, std::int64_t itemContentID);
bool SendGS_BUILDING_GUILD_MARKET_REFRESH_REQ();

// Timed tasks in progress: items shorten them, gold finishes them.
bool SendGS_TIMEDTASK_ACCELERATION_REQ(std::int64_t taskID, std::uint64_t itemKIND, std::int32_t itemCount,
                                       bool useComplete);
// Returns false for an empty list. Use this overload to spend several kinds of items in one
// request.
bool SendGS_TIMEDTASK_ACCELERATION_REQ(std::int64_t taskID, const std::vector<ObjID>& items, bool useComplete);
// Returns false without sending if the task ID is 0, so a caller without a running task needs no
// test of its own.
bool SendGS_TIMEDTASK_FINISH_REQ(std::int64_t taskID);
// Finishes the treatment of heroes. `setAutoRegistUnit` also fills their squads with units.
bool SendGS_TIMEDTASK_FINISH_HERO_HEAL_REQ(const std::vector<std::int64_t>& taskIDs, bool setAutoRegistUnit);

bool SendGS_PLUNDER_EXPLOIT_REQ();
// Here and in the requests below, an empty ID returns false and sends nothing.
bool SendGS_PLUNDER_LABOR_REQ(const ObjID& plunder);
bool SendGS_PLUNDER_PAROLE_REQ(const ObjID& plunder);
// Needs the hero's ID, not the plunder's.
bool SendGS_PLUNDER_BAIL_REQ(const ObjID& hero);
bool SendGS_PLUNDER_BAIL_REWARD_REQ(const ObjID& plunder);

}  // namespace game::SendHandle
