// Requests about chat rooms and their messages.
#pragma once
#include <cstdint>
#include <functional>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

bool SendChatAllReq();

// `param` is a JSON object that describes the sender.
bool SendChatToAll(std::string_view message, std::string_view param, eChatSystemType type);
bool SendChatToGuild(std::string_view message, std::string_view param, eChatSystemType type);
bool SendChatToGlobal(std::string_view message, std::string_view param, eChatSystemType type);
bool SendChatToGroup(std::string_view message, std::string_view param, eChatSystemType type, std::int64_t roomID);
// If `roomID` is 0, the server creates a room, and the callback gets its id. Until then, no other message is sent
// there.
bool SendChatToPersonal(std::string_view message, std::string_view param, eChatSystemType type, std::int64_t roomID,
                        std::int64_t receiverID, std::function<void(std::int64_t roomID)> onRecved);

// Ask for messages that are older than the loaded ones.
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
// These three do nothing for a room that the client doesn't know.
bool SendLeaveChatRoom(std::int64_t roomID);  // removes the room without waiting for the answer
bool SendDeleteChatRoom(std::int64_t roomID);
bool SendChatRoomTitleChange(std::int64_t roomID, std::string_view newTitle);
bool SendGetChatRoomNickname();  // the names that the player has given to rooms

bool SendBlockChat(std::int64_t userID, std::string_view name);
bool SendUnBlockChat(const std::vector<std::int64_t>& userIDs, std::string_view firstName);

// Give the server a translation of a message. Only Korean, English and Japanese are sent.
bool SendChatTrans_Server(std::int64_t chatID, std::string_view translated, std::string_view language);
bool SendChatTrans_Guild(std::int64_t chatID, std::string_view translated, std::string_view language);

}  // namespace game::SendHandle
