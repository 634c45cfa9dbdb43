// Requests about heroes and the commander.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

// Declares the functions through which other code sends commander and hero requests without
// knowing the request types. A false result means the request was not sent, be it because Send
// failed or, for SendGS_HERO_UPGRADE_REQ, because the hero id was empty. True says nothing yet
// about the server's decision.
bool SendGS_COMMANDER_CHARGE_POINT_REQ(std::int64_t kind, std::int32_t count);
bool SendGS_COMMANDER_MODIFY_SHAPE_REQ(std::uint64_t imageID, std::int32_t currPreset, std::int32_t slotNumb,
                                       std::string_view slotName);
bool SendGS_COMMANDER_PRESET_LEARN_REQ(std::int32_t slotNumb, std::int32_t learnKIND, std::int32_t learnLV);
bool SendGS_COMMANDER_PRESET_INITIALIZE_REQ(std::int32_t slotNumb);
// The item to put on comes first, the one to take off second; the compiler can't catch a swap.
bool SendGS_COMMANDER_INVEN_EQUIP_REQ(const ObjID& attachEquipID, const ObjID& detachEquipID);
bool SendGS_COMMANDER_ATTENDANCE_REWARD_REQ(std::int32_t type, std::int32_t kind, std::int32_t curStep,
                                            std::int32_t rewardIndex);
bool SendGS_COMMANDER_POINT_UNLOCK_REQ(std::int64_t kind);
bool SendGS_COMMANDER_RANK_REWARD_REQ();
bool SendGS_COMMANDER_RANK_GET_REQ();
bool SendGS_COMMANDER_USE_CUSTOM_PORTRAIT_REQ(std::int32_t use);
bool SendGS_COMMANDER_SKIN_SELECT_REQ(std::int32_t kind);
bool SendGS_COMMANDER_EQUIP_UPGRADE_REQ(const ObjID& equipment, const std::vector<ObjID>& materials);
bool SendGS_COMMANDER_EQUIP_AWAKEN_REQ(const ObjID& equipment);
bool SendGS_COMMANDER_EQUIP_LOCK_REQ(const ObjID& equipment);  // or unlocks it
// An empty heroID returns false without sending. The other hero requests have no such check.
bool SendGS_HERO_UPGRADE_REQ(const ObjID& heroID, bool rightNow);
bool SendGS_HERO_GROWUP_REQ(const ObjID& heroID, bool useGem);
bool SendGS_HERO_INFO_REQ(std::int64_t targetUserDBID, const ObjID& heroID);
bool SendGS_HERO_SKILL_ENHANCE_REQ(const ObjID& heroID, const ObjID& skillID);
bool SendGS_HERO_SKILL_RANDOM_REQ(const ObjID& heroID, EnumOpenCondition openCondition);
bool SendGS_HERO_SKILL_CONFIRM_REQ(const ObjID& heroID);

}  // namespace game::SendHandle
