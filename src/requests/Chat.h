// Requests about rooms and their messages.
#pragma once
#include <cstdint>
#include <functional>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

bool SendChatAllReq();

// `param` is a JSON object that tells of the sender.
bool SendChatToAll(std::string_view message, std::string_view param, eChatSystemType type);
bool SendChatToGuild(std::string_view message, std::string_view param, eChatSystemType type);
bool SendChatToGlobal(std::string_view message, std::string_view param, eChatSystemType type);
bool SendChatToGroup(std::string_view message, std::string_view param, eChatSystemType type, std::int64_t roomID);
// Without a room the server makes one; the callback hears which.
bool SendChatToPersonal(std::string_view message, std::string_view param, eChatSystemType type, std::int64_t roomID,
                        std::int64_t receiverID, std::function<void(std::int64_t roomID)> onRecved);

// Older messages than those that are here.
bool GetPrevServerChat();
bool GetPrevGuildChat();
bool GetPrevGlobalChat();
bool GetPrevRoomChat(std::int64_t roomID);
bool SendGetGroupChatInfo(std::int64_t roomID, std::int64_t startChatID, std::int32_t readCount,
                          std::int64_t firstChatID);
bool SendGetPersonalChatInfo(std::int64_t roomID, std::int64_t startChatID, std::int32_t readCount,
                             std::int64_t firstChatID);
bool ReadChat(std::int64_t chatRoomID, std::int64_t chatId, std::uint8_t roomType);

bool SendCreateChatRoom(std::string_view title, std::string_view desc, std::uint8_t roomType);
bool SendChatRoomCreateJoinByUserName(std::string_view userName, std::string_view masterName);
bool SendGetChatRoomInfo(std::int64_t roomID);
bool SendInviteChatRoom(std::int64_t roomID, std::uint8_t roomType, std::int64_t userID, std::string_view guildName,
                        std::string_view userName, std::uint64_t portraitID, std::int16_t vipLevel);
bool SendKickUser(std::int64_t roomID, std::int64_t userID);
// These three do nothing for a room that isn't here.
bool SendLeaveChatRoom(std::int64_t roomID);  // it is gone at once
bool SendDeleteChatRoom(std::int64_t roomID);
bool SendChatRoomTitleChange(std::int64_t roomID, std::string_view newTitle);
bool SendGetChatRoomNickname();  // under which the player goes in each room

bool SendBlockChat(std::int64_t userID, std::string_view name);
bool SendUnBlockChat(const std::vector<std::int64_t>& userIDs, std::string_view firstName);

// Only into Korean, English and Japanese.
bool SendChatTrans_Server(std::int64_t chatID, std::string_view translated, std::string_view language);
bool SendChatTrans_Guild(std::int64_t chatID, std::string_view translated, std::string_view language);

}  // namespace game::SendHandle
