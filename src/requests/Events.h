// Requests about events, passes, adverts and draws.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

// Takes no arguments, so a caller has nothing to prepare before asking for the refresh.
bool SendGS_ADVERTISE_REFRESH_REQ();

// The reward for watching an advert. `command` is 1 when the advert begins, 2 when it has ended, and 3 for the daily
// reward. The last request is saved until the server confirms it; after a restart, SendGS_ADVERTISE_REQ repeats it.
bool SendGS_ADVERTISE_REQ(std::int32_t command, EnumAdvertiseType type, std::int64_t kind, std::int64_t ownerContentID,
                          std::int64_t subContentID, enumAdViewType viewType);
// Carries neither an advert type nor an owner id, unlike the item and double reward requests
// below.
bool SendGS_ADVERTISE_REWARD_REQ(std::int32_t command, std::int64_t kind, enumAdViewType viewType);
// The parameters match those of the double reward request one for one, so a call to the wrong one
// of the two still compiles.
bool SendGS_ADVERTISE_ITEM_REWARD_REQ(std::int32_t command, EnumAdvertiseType type, std::int64_t kind,
                                      std::int64_t ownerContentID);
bool SendGS_ADVERTISE_DOUBLE_REWARD_REQ(std::int32_t command, EnumAdvertiseType type, std::int64_t kind,
                                        std::int64_t ownerContentID);
// `kind`, `ownerContentID` and `taskID` are 64-bit numbers in a row, so the compiler can't catch
// two of them in the wrong order.
bool SendGS_ADVERTISE_ACCEL_REWARD_REQ(std::int32_t command, std::int64_t kind, std::int64_t ownerContentID,
                                       std::int64_t taskID, enumAdViewType viewType);
bool SendGS_ADVERTISE_LIMITED_REWARD_REQ(std::int32_t command, std::int64_t kind, std::int64_t ownerContentID,
                                         bool adViewState, enumAdViewType viewType);
bool SendGS_ADVERTISE_MISSION_REWARD_REQ(std::int32_t command, std::int64_t ownerContentID, std::int64_t missionCID,
                                         enumAdViewType viewType);
bool SendGS_ADVERTISE_REWARD_NEWMARK_REQ(std::int64_t confirmDataID);
bool SendGS_EXCHANGE_REQ(std::int64_t eventDatabaseID, std::int32_t resourceKind, std::int32_t count);
// `groupId` comes before `serialID`, and both are 32-bit. The request for all rewards takes the
// same first two arguments and no `serialID`.
bool SendGS_POINT_REWARD_REQ(std::int32_t kind, std::int32_t groupId, std::int32_t serialID);
bool SendGS_POINT_REWARD_ALL_REQ(std::int32_t kind, std::int32_t groupId);
bool SendGS_POINT_BONUS_REWARD_REQ(std::int32_t kind, std::int32_t groupId, std::int32_t serialID,
                                   std::int32_t stepPoint);
bool SendGS_PASS_EXP_PURCHASE_REQ(std::int32_t missionKIND, std::int32_t purchaseEXP);
bool SendGS_PASS_REWARD_REQ(std::int64_t contentID, std::int32_t passTire, bool isPremium);
// Has the same signature as the battle pass request below, so the function chosen is what tells
// the two apart.
bool SendGS_PASS_REWARD_ALL_REQ(const ObjID& eventID);
bool SendGS_BATTLE_PASS_REWARD_ALL_REQ(const ObjID& eventID);
bool SendGS_SEASON_PASS_MISSION_REWARD_REQ(std::int32_t season, EnumSeasonPassMissionType type, std::int32_t historyNum,
                                           const std::vector<ObjID>& missions);
bool SendGS_SEASON_PASS_REWARD_ALL_REQ(const ObjID& eventID, std::int32_t season);
bool SendGS_SEASON_PASS_TIER_PURCHASE_REQ(std::int32_t tierCount);
// The flag stands between the two numbers, and C++ converts silently between bool and int. A call
// with (kind, 10, true) compiles, but sets `useCutScene` to true and `count` to 1 instead of 10.
bool SendGS_GACHA_PLAY_REQ(std::int64_t gachaKind, bool useCutScene, std::int32_t count);
bool SendGS_GACHA_TICKET_PURCHASE_REQ(std::int64_t gachaKind, std::int64_t productKind);
bool SendGS_TRIGGEREVENT_REWARD_REQ(const ObjID& id);

}  // namespace game::SendHandle
