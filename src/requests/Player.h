// Requests about the player: his profile, settings, marks and roles.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

bool SendGS_ACCOUNT_LINK_INFO_REQ(std::string_view accountID);
bool SendGS_FIRST_TIME_RECORD_ADD_REQ(std::int64_t contentID);
bool SendGS_DEVELOP_GM_BOT_SEQUENCE_SET_REQ(std::uint64_t userID, std::string_view properties);
bool SendGS_DEVELOP_GM_BOT_SEQUENCE_GET_DATA_REQ();
bool SendGS_ROLE_INFO_LIST_REQ();
bool SendGS_ROLE_ASSIGN_REQ(std::uint64_t assignUID, std::uint64_t assignKIND);
bool SendGS_ROLE_DISCHARGE_REQ(std::uint64_t contentID);
bool GS_USER_SECONDARY_LIST_REQ();
bool SendGS_USER_BOOKMARK_CREATE_REQ(std::int32_t kind, std::string_view name, std::int32_t posX, std::int32_t posY,
                                     const ObjID& targetObjID);
bool SendGS_USER_BOOKMARK_MODIFY_REQ(const ObjID& id, std::string_view name, std::int32_t posX, std::int32_t posY);
bool SendGS_USER_LANGUAGE_UPDATE_REQ(eLANGUAGE_CODE language);
bool SendGS_USER_PACKAGE_LOCALIZATION_REQ();
bool SendGS_USER_CONFIRM_RECOMMEND_GUILD_REQ();
bool SendGS_TRANS_SERVER_DIRECT_REQ(std::int32_t serverID);
bool SendGS_TRANS_SERVER_VERIFY_REQ(std::int32_t serverID);
bool SendGS_USE_SHIELD_AFTER_PAROLE_REQ(std::int64_t shieldItemKind);
bool SendGS_VIP_DAILY_REWARD_REQ();

}  // namespace game::SendHandle
