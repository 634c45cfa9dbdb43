// Requests about the player: profile, settings, marks and roles.
#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

// Declares the calls that send the player's own changes and questions to the server, from profile
// and secondary users to bookmarks, settings and server transfer. A call returns false if its own
// check stops it or if Send does, and the result doesn't tell which. Some of these calls also show
// the player a message when the current server rules the action out.
bool SendGS_ACCOUNT_LINK_INFO_REQ(std::string_view accountID);
bool SendGS_FIRST_TIME_RECORD_ADD_REQ(std::int64_t contentID);
bool SendGS_DEVELOP_GM_BOT_SEQUENCE_SET_REQ(std::uint64_t userID, std::string_view properties);
bool SendGS_DEVELOP_GM_BOT_SEQUENCE_GET_DATA_REQ();
bool SendGS_ROLE_INFO_LIST_REQ();
bool SendGS_ROLE_ASSIGN_REQ(std::uint64_t assignUID, std::uint64_t assignKIND);
bool SendGS_ROLE_DISCHARGE_REQ(std::uint64_t contentID);

// An empty name, image, model or commander isn't sent. On another server, some that change the player fail, too.
bool SendGS_USER_FIND_NAME_REQ(std::string_view name);
bool SendGS_USER_FIND_NAME_NEW_REQ(std::string_view name);
// Fails with a message on an away server.
bool SendGS_USER_NAME_UPDATE_REQ(std::string_view name, std::int32_t ticketKind);
// Has the same server check as the name.
bool SendGS_USER_IMAGE_UPDATE_REQ(std::uint64_t imageID);
bool SendGS_USER_MODEL_UPDATE_REQ(std::uint64_t modelID);
bool SendGS_USER_COMMANDER_INFO_REQ(std::int64_t databaseID);
bool SendGS_USER_SECONDARY_LIST_REQ();
// Needs auth info, and fails with a message on an away server.
bool SendGS_USER_SECONDARY_CREATE_REQ();
// Needs auth info, and fails with a message on an invasion server.
bool SendGS_USER_SECONDARY_LOGIN_REQ(std::uint64_t userID);

// The same as the call below with a list of one mark.
bool SendGS_USER_NEWMARK_DELETE_REQ(const ObjID& mark);
bool SendGS_USER_NEWMARK_DELETE_REQ(std::span<const ObjID> marks);  // any number of marks
bool SendGS_USER_BOOKMARK_CREATE_REQ(std::int32_t kind, std::string_view name, std::int32_t posX, std::int32_t posY,
                                     const ObjID& targetObjID);
// Carries no kind, unlike the update below.
bool SendGS_USER_BOOKMARK_MODIFY_REQ(const ObjID& id, std::string_view name, std::int32_t posX, std::int32_t posY);
// Carries the kind along with name and position, as a list with one entry.
bool SendGS_USER_BOOKMARK_UPDATE_REQ(const ObjID& id, std::int32_t kind, std::string_view name, std::int32_t posX,
                                     std::int32_t posY);
bool SendGS_USER_BOOKMARK_DELETE_REQ(const ObjID& id);

bool SendGS_USER_ENVIRONMENT_UPDATE_REQ(const std::vector<std::int32_t>& activePushList);
bool SendGS_USER_OPINION_REQ(std::string_view title, std::string_view content);
bool SendGS_USER_DAILYASSET_REFRESH_REQ(EnumResourcePoint kind);
// The state is compared with the one in the player's base data.
bool SendGS_USER_PRESENTCONDITION_STATE_UPDATE_REQ(std::int32_t state);  // not sent if nothing changes
bool SendGS_USER_PURCHASE_EVENT_REWARD_REQ(std::int32_t packageKind, std::int32_t rewardKind, std::int32_t goalValue,
                                           std::uint8_t finalFlag, std::int32_t eventType, std::int32_t index,
                                           PurchaseEventType shopType);
bool SendGS_USER_LANGUAGE_UPDATE_REQ(eLANGUAGE_CODE language);
bool SendGS_USER_PACKAGE_LOCALIZATION_REQ();
bool SendGS_USER_CONFIRM_RECOMMEND_GUILD_REQ();
bool SendGS_TRANS_SERVER_DIRECT_REQ(std::int32_t serverID);
bool SendGS_TRANS_SERVER_VERIFY_REQ(std::int32_t serverID);
bool SendGS_USE_SHIELD_AFTER_PAROLE_REQ(std::int64_t shieldItemKind);
bool SendGS_VIP_DAILY_REWARD_REQ();
// The values are copied, so the span need only last for the call.
bool SendGS_BUFF_LIST_BY_CLIENT_REQ(std::span<const std::int64_t> buffKinds);  // not sent if empty

}  // namespace game::SendHandle
