// Requests about buildings, what they make, prison and laboratory.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

bool SendGS_ANIMAL_REWARD_REQ(const ObjID& id);
bool SendGS_ANIMAL_SHOT_REQ(const ObjID& id);
bool SendGS_BOMB_REMOVAL_RESULT_REQ(const ObjID& id);
bool SendGS_FORGOTTENLAB_DAILY_REWARD_REQ();
bool SendGS_FORGOTTENLAB_BUILDING_INFO_REQ();
bool SendGS_FORGOTTENLAB_POINT_REWARD_REQ(std::int64_t kind);
bool SendGS_BUILDING_LEARN_REQ(std::int32_t learnKind, std::int32_t learnLevel, const std::vector<ObjID>& itemList,
                               bool rightNow);
bool SendGS_BUILDING_CASTLE_REPAIR_REQ();
bool SendGS_BUILDING_CASTLE_FREEREPAIR_REQ();
bool SendGS_BUILDING_TREASURE_BUFF_USE_REQ(const ObjID& treasureID);
bool SendGS_BUILDING_SUPPLY_REWARD_REQ(const ObjID& building);
bool SendGS_BUILDING_ADVANCE_REQ(std::int64_t contentID, std::int64_t count);
bool SendGS_PLUNDER_EXPLOIT_REQ();

}  // namespace game::SendHandle
